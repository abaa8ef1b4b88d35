using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>From the last hit to the lobby.</summary>
public sealed partial class ZBattleUIBehaviour
{
    private const int ContinueSeconds = 10;
    private const long JourneysEnd = 809000025;
    private const long TurnBackTitle = 809000029, TurnBackMessage = 809000030;
    private const long Defeat = 809000035, DefeatInRace = 801101090;

    private const string LobbyPageKey = "Shortcut.Page", BasePageKey = "Shortcut.Base.Page";

    [FromTemplate] private readonly ZBattleUIContinue m_Continue = null!;
    [FromTemplate] private readonly UIVictory _victoryRoot = null!;
    [FromTemplate] private readonly UIDefeat _defeatRoot = null!;
    [FromTemplate] private readonly UIText _defeatTitle = null!;

    private AudioSource? _victorySound;

    /// <summary>Where the defeat panel leads.</summary>
    public enum JumpPage
    {
        Hanger = 0,
        WingmanTraining = 1,
        TechCenter = 2,
    }

    /// <summary>The player is on the way out; whatever is tapped now changes nothing.</summary>
    public bool IsLeaving { get; private set; }

    private ZStage Stage => m_WorldBehaviour.World!.Stage!;

    public void ShowContinue()
    {
        IsResultShown = true;
        m_Continue.Object.SetActive(true);
        if (m_WorldBehaviour.World!.Config.FreeContinue)
            m_Continue.Assign(ContinueSeconds, 0, -1, 0);
        else
            m_Continue.Assign(ContinueSeconds, Stage.CurrentContinueInfo.Cost, Stage.ContinuesRemaining, 0);
    }

    [BoundInTemplate]
    public void OnContinue()
    {
        if (!HideContinue())
            return;
        IsResultShown = false;
        m_WorldBehaviour.Continue();
    }

    [BoundInTemplate]
    public void OnContinueCancelled()
    {
        if (!HideContinue())
            return;
        if (Stage.MileageMode == ZMileageMode.Unlimited)
            ShowVictory().Forget(nameof(ShowVictory));
        else
            ShowDefeat();
    }

    public async Task ShowVictory()
    {
        IsResultShown = true;
        if (m_WorldBehaviour.IsFreezed)
            m_WorldBehaviour.Unfreeze();
        await Wait.RealSeconds(4, Destroyed); // the last explosions are worth it
        await m_WorldBehaviour.ShowVictoryAndWait();
        ShowUI(false);
        m_WorldBehaviour.UploadResult();
        if (Stage.MileageMode == ZMileageMode.Unlimited)
            _victoryRoot.Show(Texts.Get(JourneysEnd), "");
        else
            _victoryRoot.Show();
        EndMusic(() => _victorySound = AudioManager.PlaySound(_clipNames[2]));
    }

    public void ShowDefeat()
    {
        IsResultShown = true;
        _defeatTitle.Text = Texts.Get(Stage.PVP ? DefeatInRace : Defeat);
        _defeatRoot.Show();
        EndMusic(() => AudioManager.PlaySound(_clipNames[3]));
    }

    [BoundInTemplate]
    public void OnDefeatPointerDown()
    {
        if (IsLeaving)
            return;
        new ZentorEventStageFailedArgs(Stage.PVP, Stage.ID).SendEvent();
        OnDirectExit();
    }

    /// <summary>To the page of the lobby where one gets stronger.</summary>
    [BoundInTemplate]
    public void OnDefeatPointerDownWithJump(int page)
    {
        if (IsLeaving)
            return;
        switch ((JumpPage)page)
        {
            case JumpPage.Hanger:
                GameData.SetData(LobbyPageKey, (int)ZLobbyModule.LobbyPage.Hangar);
                break;
            case JumpPage.WingmanTraining:
                GameData.SetData(LobbyPageKey, (int)ZLobbyModule.LobbyPage.Base);
                GameData.SetData(BasePageKey, 2);
                break;
            case JumpPage.TechCenter:
                GameData.SetData(LobbyPageKey, (int)ZLobbyModule.LobbyPage.Base);
                GameData.SetData(BasePageKey, 1);
                break;
        }

        OnDefeatPointerDown();
    }

    /// <summary>A tap on the victory banner.</summary>
    [BoundInTemplate]
    public void ShowBattleResult() => OnDirectExit();

    [BoundInTemplate]
    public async Task OnExit()
    {
        if (await MessageBox.Instance!.Show(TurnBackTitle, TurnBackMessage, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning) == MessageBox.UserSelection.Yes)
            OnDirectExit();
    }

    public void OnDirectExit()
    {
        if (IsLeaving)
            return;
        IsLeaving = true;
        if (_victorySound.OrNone() is { } sound)
            AudioManager.FadeOutMusic(sound, null);
        AudioManager.FadeOutMusic(null, false);
        AudioManager.FadeOutMusic(null, true);
        ModuleManager.Instance?.LoadModule("Lobby");
    }

    /// <returns>False when the player or the clock has decided already.</returns>
    private bool HideContinue()
    {
        if (!m_Continue.Object.ActiveSelf)
            return false;
        m_Continue.StopCountdown();
        m_Continue.Object.SetActive(false);
        return true;
    }

    private static void EndMusic(Action then)
    {
        AudioManager.FadeOutMusic(null, true);
        AudioManager.FadeOutMusic(null, false).OnComplete(then);
    }
}
