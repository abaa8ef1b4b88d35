using System.Net.Sockets;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Client;

// How a request travels. A lost connection is mended without a word the first time, then the player is asked each time.
public sealed partial class ZClient
{
    /// <summary>After that many losses in a row there are no more questions: the game restarts.</summary>
    private const int LastRetry = 6;

    /// <summary>Seconds for which lists are answered without asking the server again.</summary>
    private const double CacheLifetime = 60;

    private static readonly AsyncLocal<bool> _isQuiet = new();

    private readonly Dictionary<string, (double Expiry, IZentorNetworkResult Ack)> _cachedAck = [];

    /// <summary>Cached requests whose answer is still on its way.</summary>
    private readonly Dictionary<string, Task> _underWay = [];

    /// <summary>Losses since the last answer to any request.</summary>
    private int _retry;

    private Task? _recovery;
    private long _timeStampDiff;

    /// <summary>Requests whose answer hasn't come yet, also those that the player didn't ask for.</summary>
    public int Unanswered { get; private set; }

    /// <summary>Makes the next request under this key go to the server.</summary>
    public void SetCacheDirty(string key)
    {
        _cachedAck.Remove(key);
        _underWay.Remove(key); // it was asked before whatever changed
    }

    /// <summary>For another day: lists are new then.</summary>
    public void ForgetAnswers()
    {
        PVPDay = 0; // the arena has another course
        _cachedAck.Clear();
        _underWay.Clear();
    }

    /// <summary>
    /// For questions that the player didn't ask: they cover nothing, say nothing and mend no connection. One without an answer
    /// ends with a <see cref="NoAnswerException"/>; the player's next request mends what is broken.
    /// </summary>
    public static async Task<T> Quietly<T>(Func<Task<T>> ask)
    {
        _isQuiet.Value = true; // for all that is called from here, until this method ends
        return await ask();
    }

    /// <inheritdoc cref="Quietly{T}"/>
    public static async Task Quietly(Func<Task> ask)
    {
        _isQuiet.Value = true;
        await ask();
    }

    /// <summary>
    /// Sends a request, if need be again over a new connection, and ends with its answer, whatever the code: the player has been
    /// told then, but what follows from it is up to the caller.
    /// </summary>
    /// <param name="act">Builds the message anew and sends it. Called once for each attempt.</param>
    /// <param name="explained">Refusals that the caller tells the player about: it knows more than the code says.</param>
    private Task<T> Try<T>(Func<Task<T>> act, params RESULT[] explained) where T : struct, IZentorNetworkResult =>
        WhilePlayerWaits(() => Send(act, _restarted.Token), explained);

    private async Task<T> WhilePlayerWaits<T>(Func<Task<T>> ask, params RESULT[] explained) where T : struct, IZentorNetworkResult
    {
        if (_isQuiet.Value)
            return await ask();
        CancellationToken restarted = _restarted.Token;
        NetworkConnecting? cover = _ShowConnecting();
        try
        {
            T ack = await ask();
            if (!explained.Contains(ack.Result.ResponseCode))
                await Judge(ack, restarted);
            return ack;
        }
        finally
        {
            _HideConnecting(cover);
        }
    }

    private async Task<T> Send<T>(Func<Task<T>> act, CancellationToken restarted) where T : struct, IZentorNetworkResult
    {
        bool quiet = _isQuiet.Value;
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
                // Now, not when the player has closed a box about the code: all countdowns would be late by that time.
                _timeStampDiff = ack.Result.ServerTS - Now();
                LogOutcome(ack, Time.RealNow - start);
                return ack;
            }
            catch (Exception error) when (quiet && !restarted.IsCancellationRequested)
            {
                throw new NoAnswerException(typeof(T).Name, error);
            }
            catch (Exception error) when (!sent && error is ArgumentException or InvalidDataException)
            {
                // It holds more than fits into a message: no new connection helps.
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
        Log(ack.Result.ResponseCode > RESULT.SUCCEED ? LogLevel.Error : LogLevel.Warning, // below are states, like an arena that is closed
            $"{typeof(T).FullName} :: used:{used:0.00000}, {outcome}");
    }

    private Task Judge<T>(T ack, CancellationToken restarted) where T : struct, IZentorNetworkResult =>
        ack.Succeed() || ack.WaitForMore() ? Task.CompletedTask : ParseError(ack.Result.ResponseCode, restarted);

    /// <summary>Requests that lose the same connection share one recovery, and the player one question.</summary>
    /// <param name="used">The connection that the request was sent over.</param>
    private Task Recover(ZentorClient? used, string errorString)
    {
        if (_recovery is { IsCompleted: false } running)
            return running;
        if (_connected && _lobbyClient != used)
            return Task.CompletedTask; // mended meanwhile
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
                        // Another box took this one's place. The question still stands when that one is closed.
                        await Wait.While(() => MessageBox.Instance!.Object.ActiveSelf, restarted);
                        continue;
                }

                break;
            }
        }
        else
        {
            await ShowError(GetErrorContent(errorString, LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_CAN_NOT_RECONNECT)), restarted);
        }

        _retry = 0;
        ZUtility.RestartGame();
        throw new ArgumentException($"[ZClient] Stopped by Error: {errorString}");
    }

    /// <summary>Answers lists that windows and badges ask for again and again. Arguments play no part: the key stands for the request.</summary>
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

    /// <summary>Whoever asks for what is under way gets the same answer.</summary>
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
                // Nobody had told the player, who waits for it now.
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

    private static NetworkConnecting? _ShowConnecting()
    {
        NetworkConnecting? cover = NetworkConnecting.Instance;
        cover?.Show();
        return cover;
    }

    /// <summary>Takes what the same request has shown: it may end with the program, or after a restart.</summary>
    private static void _HideConnecting(NetworkConnecting? cover) => cover.OrNone()?.Hide();

    /// <summary>What the player can tell somebody who helps: short, and the same in every language.</summary>
    private static string KindOf(Exception error) => error switch
    {
        OperationCanceledException or InvalidOperationException or SocketException => "LINK",
        IOException or FormatException or InvalidDataException or ArgumentException => "DATA",
        _ => error.GetType().Name,
    };
}
