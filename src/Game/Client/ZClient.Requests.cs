using System.Net.Sockets;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Sending of requests. The first lost connection is restored without a message. After that the player is asked before each attempt.
public sealed partial class ZClient
{
    /// <summary>Number of losses in a row at which the game restarts instead of asking again.</summary>
    private const int LastRetry = 6;

    /// <summary>Seconds for which a cached answer is used.</summary>
    private const double CacheLifetime = 60;

    private static readonly AsyncLocal<bool> _isQuiet = new();

    private readonly Dictionary<string, (double Expiry, IZentorNetworkResult Ack)> _cachedAck = [];

    /// <summary>Cached requests that are still waiting for their answer.</summary>
    private readonly Dictionary<string, Task> _underWay = [];

    // Keys of answers that are kept for a while: see TryAndCache and SetCacheDirty.
    public const string ShopsCache = "GetShops";
    public const string AllShopsCache = "GetAllShops";
    public const string GachaCache = "GachaInfo";
    public const string PassCache = "GetAllPassInfo";
    public const string SeasonCache = "SeasonInfo";
    public const string ActivitiesCache = "OpenActivities";
    public const string PostersCache = "OpenADs";
    public const string DispatchCache = "GetDispatchMission";
    public const string MailCache = "MailCount";

    /// <summary>Number of lost connections since the last answer.</summary>
    private int _retry;

    private Task? _recovery;

    /// <summary>Null before the first answer.</summary>
    private double? _timeStampDiff;

    /// <summary>Number of requests that are waiting for an answer, including quiet ones.</summary>
    public int Unanswered { get; private set; }

    /// <summary>Key of the answer about one shop.</summary>
    public static string ShopCache(long shop) => $"GetShop_{shop}";

    /// <summary>Drops the cached answer, so that the next request with this key goes to the server.</summary>
    public void SetCacheDirty(string key)
    {
        _cachedAck.Remove(key);
        _underWay.Remove(key); // its answer would be from before the change
    }

    /// <summary>Drops all cached answers. Called on a new day, when the lists are new.</summary>
    public void ForgetAnswers()
    {
        PVPDay = 0; // the arena has another course
        _cachedAck.Clear();
        _underWay.Clear();
    }

    /// <summary>
    /// Sends requests in the background, for badges for example: without blocking the screen, without messages, and without restoring a
    /// lost connection. One that gets no answer throws a <see cref="NoAnswerException"/>. The next request of the player restores the
    /// connection.
    /// </summary>
    public static async Task<T> Quietly<T>(Func<Task<T>> ask)
    {
        _isQuiet.Value = true; // holds for all requests that are sent from here, until this method ends
        return await ask();
    }

    /// <inheritdoc cref="Quietly{T}"/>
    public static async Task Quietly(Func<Task> ask)
    {
        _isQuiet.Value = true;
        await ask();
    }

    /// <summary>
    /// Sends a request, again over a new connection if the old one is lost, and returns the answer. A refusal is shown to the player and
    /// returned, too.
    /// </summary>
    /// <param name="act">Creates the message and sends it. Called once for each attempt.</param>
    /// <param name="explained">Codes for which the caller shows a text of its own.</param>
    private Task<T> Try<T>(Func<Task<T>> act, params RESULT[] explained) where T : struct, IZentorNetworkResult =>
        WhilePlayerWaits(() => Send(act, _restarted.Token), explained);

    private async Task<T> WhilePlayerWaits<T>(Func<Task<T>> ask, params RESULT[] explained) where T : struct, IZentorNetworkResult
    {
        if (_isQuiet.Value)
            return await ask();
        CancellationToken restarted = _restarted.Token;
        using var waiting = new NetworkConnecting.Waiting();
        T ack = await ask();
        if (!explained.Contains(ack.Result.ResponseCode))
            await Judge(ack, restarted);
        return ack;
    }

    private async Task<T> Send<T>(Func<Task<T>> act, CancellationToken restarted) where T : struct, IZentorNetworkResult
    {
        bool quiet = _isQuiet.Value;
        if (_login == null)
        {
            // A timer or page that still runs must not sign the player in again.
            throw new OperationCanceledException("nobody is signed in");
        }

        while (true)
        {
            if (_login is { IsCompleted: false } login)
                await login.WaitAsync(restarted);
            double start = Time.RealNow;
            ZentorClient? used = _lobbyClient;
            bool sent = false;
            try
            {
                Task<T> call = act();
                sent = true;
                T ack = await Answer(call, restarted);
                _retry = 0;
                // Set before a message box is shown: after it the time would be old, and all countdowns late.
                CompareClocks(ack.Result.ServerTS, Time.RealNow - start);
                LogOutcome(ack, Time.RealNow - start);
                return ack;
            }
            catch (Exception error) when (quiet && !restarted.IsCancellationRequested)
            {
                throw new NoAnswerException(typeof(T).Name, error);
            }
            catch (Exception error) when (!sent && error is ArgumentException or InvalidDataException)
            {
                // The request is too large for a message, so a new connection wouldn't help.
                Log(LogLevel.Error, $"{typeof(T).FullName} :: can't be asked for: {error}");
                await ShowError(GetErrorContent(KindOf(error), null), restarted);
                throw;
            }
            catch (Exception error) when (!restarted.IsCancellationRequested)
            {
                Log(LogLevel.Error, $"{typeof(T).FullName} :: Exception: {error}");
                await Recover(used, KindOf(error)).WaitAsync(restarted);
            }
        }
    }

    private async Task<T> Answer<T>(Task<T> call, CancellationToken restarted)
    {
        Unanswered++;
        try
        {
            await Wait.Until(() => call.IsCompleted, restarted);
            return await call;
        }
        finally
        {
            Unanswered--;
        }
    }

    private static void LogOutcome<T>(T ack, double used) where T : struct, IZentorNetworkResult
    {
        string outcome = ack.Succeed() ? "SUCCEED" : ack.WaitForMore() ? "WAIT FOR MORE" : $"Error: {ack.Result.ResponseCode}";
        // Codes below SUCCEED are states, such as a closed arena.
        LogLevel level = ack.Result.ResponseCode > RESULT.SUCCEED ? LogLevel.Error : LogLevel.Warning;
        Log(level, $"{typeof(T).FullName} :: used:{used:0.00000}, {outcome}");
    }

    private Task Judge<T>(T ack, CancellationToken restarted) where T : struct, IZentorNetworkResult =>
        ack.Succeed() || ack.WaitForMore() ? Task.CompletedTask : ParseError(ack.Result.ResponseCode, restarted);

    /// <summary>
    /// Restores the connection. Requests that have lost the same one share the recovery, and the player is asked only once.
    /// </summary>
    /// <param name="used">The connection that the request was sent over.</param>
    private Task Recover(ZentorClient? used, string errorString)
    {
        if (_recovery is { IsCompleted: false } running)
            return running;
        if (_connected && _lobbyClient != used)
            return Task.CompletedTask; // another request has restored it
        if (_retry > 0)
            return _recovery = _Retry(errorString);
        _retry = 1;
        return _recovery = Reconnect();
    }

    private async Task _Retry(string errorString)
    {
        CancellationToken restarted = _restarted.Token;
        string title = LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE);
        if (++_retry < LastRetry)
        {
            string question = GetErrorContent(errorString, LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_RETRY));
            while (true)
            {
                switch (await Ask(title, question, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning, restarted))
                {
                    case MessageBox.UserSelection.Yes:
                        await Reconnect();
                        return;
                    case MessageBox.UserSelection.Cancel:
                        // Another box has replaced the question. It is asked again when that box is closed.
                        await Wait.While(() => MessageBox.Instance!.Object.ActiveSelf, restarted);
                        continue;
                }

                break;
            }
        }
        else
        {
            await ShowError(
                GetErrorContent(errorString, LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_CAN_NOT_RECONNECT)), restarted);
        }

        _retry = 0;
        ZUtility.RestartGame();
        throw new ArgumentException($"[ZClient] Stopped by Error: {errorString}");
    }

    /// <summary>
    /// Sends a request whose answer is cached for a minute, for lists that windows and badges ask for often. Only the key counts, not the
    /// arguments.
    /// </summary>
    private async Task<T> TryAndCache<T>(string key, Func<Task<T>> act, bool forceRefresh) where T : struct, IZentorNetworkResult
    {
        if (!forceRefresh && _cachedAck.TryGetValue(key, out (double Expiry, IZentorNetworkResult Ack) cached))
        {
            if (cached.Expiry > Time.RealNow && cached.Ack.Succeed())
            {
                Log(LogLevel.Warning, $"{typeof(T).FullName} :: SUCCEED from Cache");
                return (T)cached.Ack;
            }

            Log(LogLevel.Warning, $"{typeof(T).FullName} :: Refresh");
        }

        return await WhilePlayerWaits(() => Share(key, act, forceRefresh));
    }

    /// <summary>Returns the answer of the same request if one is already waiting, instead of sending another.</summary>
    private async Task<T> Share<T>(string key, Func<Task<T>> act, bool forceRefresh) where T : struct, IZentorNetworkResult
    {
        if (!forceRefresh && _underWay.GetValueOrDefault(key) is Task<T> running)
        {
            try
            {
                return await running;
            }
            catch (NoAnswerException) when (!_isQuiet.Value)
            {
                // The shared request ran in the background and got no answer. The player waits for this one, so it is sent again.
            }
        }

        Task<T> own = Send(act, _restarted.Token);
        _underWay[key] = own;
        try
        {
            T ack = await own;
            if (_underWay.GetValueOrDefault(key) == own)
                _cachedAck[key] = (Time.RealNow + CacheLifetime, ack);
            return ack;
        }
        finally
        {
            if (_underWay.GetValueOrDefault(key) == own)
                _underWay.Remove(key);
        }
    }

    /// <summary>Short name of the error that the player can pass on to support. It is the same in every language.</summary>
    private static string KindOf(Exception error) => error switch
    {
        OperationCanceledException or InvalidOperationException or SocketException => "LINK",
        IOException or FormatException or InvalidDataException or ArgumentException => "DATA",
        _ => error.GetType().Name,
    };
}
