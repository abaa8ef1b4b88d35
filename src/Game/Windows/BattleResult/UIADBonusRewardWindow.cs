using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Game.Platform;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// Offers more rewards for a short film after a flight. Without an answer it closes after some time. The rewards are claimed in the lobby.
/// </summary>
public sealed class UIADBonusRewardWindow : ADBonusRewards
{
    private const long HomeIn = 810021080;

    [FromTemplate] private readonly SceneObject _offer = null!;
    [FromTemplate] private readonly UIText CountdownText = null!;
    [FromTemplate] private readonly UIButton PassBtn = null!;
    [FromTemplate] private readonly UIButton WatchBtn = null!;
    [FromTemplate] private readonly string CoundownSound = "";
    [FromTemplate] private float AutoCloseSeconds = 10;

    private CancellationTokenSource? _countdown;
    private bool _isAnswered;

    /// <param name="autoCloseSecs">Seconds until it closes by itself; 0 for the same as the last time.</param>
    public void Setup(RewardItem[] rewardItems, float autoCloseSecs)
    {
        if (autoCloseSecs > 0)
            AutoCloseSeconds = autoCloseSecs;
        ShowRewards(rewardItems);
        _offer.SetActive(true);
        _isAnswered = false;
        _countdown?.Cancel();
        _countdown = new CancellationTokenSource();
        CountDown(_countdown.Token).Forget();
    }

    /// <summary>Escape declines the offer.</summary>
    public override Task GoBack()
    {
        Answer(OnComplete);
        return Task.CompletedTask;
    }

    protected override void OnWindowAwake()
    {
        PassBtn.Click.Add(() => Answer(OnComplete));
        WatchBtn.Click.Add(() => Answer(() => Watch().Forget()));
    }

    protected override void OnWindowDestroy() => _countdown?.Cancel();

    /// <summary>Takes the first answer and ignores further ones.</summary>
    private void Answer(Action act)
    {
        if (_isAnswered)
            return;
        _isAnswered = true;
        _countdown?.Cancel();
        act();
    }

    private async Task CountDown(CancellationToken token)
    {
        for (int left = (int)AutoCloseSeconds; left > 0; left--)
        {
            CountdownText.Text = LocalizationManager.Format(HomeIn, left);
            AudioManager.PlaySound(CoundownSound);
            await Wait.Seconds(1, token);
            await Wait.Until(() => Device.HasFocus, token); // the offer waits while the player uses another program
        }

        Answer(OnComplete);
    }

    private async Task Watch()
    {
        _offer.SetActive(false); // it isn't made again when the film is over
        bool isWatched = await OrreryAdsHelper.Watch(QVAnalytics.ADPlacementType.MissionReward);
        Log.Info($"UIADBonusRewardWindow.HandleRewardedVideoPlaybackResult(): Successful playback? {isWatched}");
        if (isWatched)
        {
            SaveManager.SetBool(ZDefine.KEY_WATCH_AD_SUCCESS, true); // claimed in the lobby, even if the game ends before
            SaveManager.Flush();
            UIFormationWindow.watchingADSuccess = true;
        }

        OnComplete();
    }

    private void OnComplete()
    {
        if (ZBattleUIBehaviour.HasInstance())
        {
            ZBattleUIBehaviour.Instance!.OnDirectExit();
            return;
        }

        Close().Forget();
        if (SaveManager.GetBool(ZDefine.KEY_WATCH_AD_SUCCESS) && ZLobbyModule.Instance is { } lobby)
            lobby.ShowADRewardReceived().Forget();
    }
}
