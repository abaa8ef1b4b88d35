using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Platform;

/// <summary>
/// Short films that players watch for a reward. They come from no advertising service: they are templates of the game and last five
/// seconds. A player who skips the film gets no reward. The film pauses while the player uses another program.
/// </summary>
public sealed class OrreryAdsHelper : IMonoSingleton<OrreryAdsHelper>
{
    /// <summary>The only placement that has films.</summary>
    private const string RewardedVideo = "rewardedVideo";

    private static Action? _handleFinished, _handleSkipped, _handleFailed, _onContinue;

    [FromTemplate] private readonly TimelineDirector _film = null!;
    [FromTemplate] private readonly UIButton _skip = null!;
    [FromTemplate] private readonly UIImage _progress = null!;
    [FromTemplate] private readonly UIText _line = null!;

    /// <summary>Texts of the films, of which one is shown each time.</summary>
    [FromTemplate] private readonly long[] _lines = null!;

    private bool _isOver;

    /// <summary>The films are the game's own, so every computer has them.</summary>
    public static bool isSupported => true;

    public static bool isInitialized => HasInstance();

    public static bool isShowing => HasInstance() && Instance!._film.Object.ActiveSelf;

    /// <param name="placement">Empty for any.</param>
    public static bool IsReady(string placement = "") => isInitialized && !isShowing && placement is "" or RewardedVideo;

    public static bool IsAdAvailable(string placement) => placement.Length > 0 && IsReady(placement);

    public static bool IsRewardedVideoAdAvailable() => IsAdAvailable(RewardedVideo);

    /// <inheritdoc cref="ShowAd"/>
    public static void ShowRewardedVideoAd(
        Action? finished = null, Action? skipped = null, Action? failed = null, Action? onContinue = null) =>
        ShowAd(RewardedVideo, finished, skipped, failed, onContinue);

    /// <summary>
    /// Shows a film. Calls one of the first three actions, then <paramref name="onContinue"/>. When there is no film, it calls only
    /// <paramref name="failed"/>.
    /// </summary>
    /// <param name="placement">Empty for any.</param>
    public static void ShowAd(
        string placement, Action? finished = null, Action? skipped = null, Action? failed = null, Action? onContinue = null)
    {
        if (!IsReady(placement))
        {
            Log.Warning(
                $"[OrreryAds] Unable to show ad. The ad placement zone {(placement.Length > 0 ? placement : "default")} is not ready.");
            QVAnalytics.LogADImpression(QVAnalytics.ADStatusType.NotAvailable);
            failed?.Invoke();
            return;
        }

        _handleFinished = finished;
        _handleSkipped = skipped;
        _handleFailed = failed;
        _onContinue = onContinue;
        Instance!.Play().Forget();
    }

    /// <summary>Shows a film and waits for its end. True when it was watched to the end.</summary>
    public static Task<bool> Watch(QVAnalytics.ADPlacementType placement)
    {
        QVAnalytics.AdvertisingPlacementType = placement;
        var watched = new TaskCompletionSource<bool>();
        bool isFinished = false;
        ShowRewardedVideoAd(() => isFinished = true, null, () => watched.TrySetResult(false), () => watched.TrySetResult(isFinished));
        return watched.Task;
    }

    /// <summary>Drops the actions, when the object that has started the film no longer needs them.</summary>
    public static void ResetAllCallbacks() => _handleFinished = _handleSkipped = _handleFailed = _onContinue = null;

    protected override void Init()
    {
        _skip.Click.Add(() => _isOver = true);
        Device.FocusChanged += OnFocusChanged;
        this.Listen(EGameEvent.GAME_RESTART, () =>
        {
            ResetAllCallbacks(); // whoever has started the film is gone
            _isOver = true;
        });
    }

    protected override void OnUpdate()
    {
        if (isShowing && Input.WentDown(Key.Escape))
            _isOver = true;
    }

    protected override void Finish() => Device.FocusChanged -= OnFocusChanged;

    private void OnFocusChanged(bool isFocused)
    {
        if (!isShowing)
            return;
        if (isFocused)
            _film.Play();
        else
            _film.Pause();
    }

    private async Task Play()
    {
        Log.Info("[OrreryAds] Showing ad now...");
        QVAnalytics.LogADImpression(QVAnalytics.ADStatusType.Started);
        _isOver = false;
        _line.Text = LocalizationManager.Get(_lines[Random.Shared.Next(_lines.Length)]);
        _film.Object.SetActive(true);
        bool isWatched;
        try
        {
            while (_film.Time < _film.Duration && !_isOver)
            {
                _progress.FillAmount = (float)(_film.Time / _film.Duration);
                await Wait.NextFrame(Destroyed);
            }
        }
        finally
        {
            isWatched = !_isOver;
            if (_film.Exists())
                _film.Object.SetActive(false);
        }

        if (isWatched)
            Log.Info("[OrreryAds] The ad was successfully shown.");
        else
            Log.Warning("[OrreryAds] The ad was skipped before reaching the end.");
        QVAnalytics.LogADImpression(isWatched ? QVAnalytics.ADStatusType.Complete : QVAnalytics.ADStatusType.Partial);
        Action? outcome = isWatched ? _handleFinished : _handleSkipped;
        Action? goOn = _onContinue;
        ResetAllCallbacks();
        outcome?.Invoke();
        goOn?.Invoke();
    }
}
