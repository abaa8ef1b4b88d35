using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.BattleView;

/// <summary>From the last hit to the lobby.</summary>
public sealed partial class ZBattleUIBehaviour
{
    private const int ContinueSeconds = 10;
    private const int FirstFlightDone = 10;
    private const long Won = 810005016, JourneysEnd = 809000025, OnlyPractice = 810005110;
    private const long TurnBackTitle = 809000029, TurnBackMessage = 809000030;
    private const long Defeat = 809000035, DefeatInRace = 801101090, TooLate = 810005240;
    private const long RaceFlown = 801101091, JudgesCount = 801101092;

    [FromTemplate] private readonly ZBattleUIContinue m_Continue = null!;
    [FromTemplate] private readonly UIVictory _victoryRoot = null!;
    [FromTemplate] private readonly UIDefeat _defeatRoot = null!;
    [FromTemplate] private readonly UIText _defeatTitle = null!;
    [FromTemplate] private readonly UIBattleResult2G _battleResult = null!;

    private AudioSource? _victorySound;
    private long _stageId;
    private bool _reporting;
    private bool _failureTold;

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
            m_Continue.Assign(ContinueSeconds, 0, -1);
        else
            m_Continue.Assign(ContinueSeconds, Stage.CurrentContinueInfo.Cost, Stage.ContinuesRemaining);
    }

    [BoundInTemplate]
    public async Task OnContinue()
    {
        if (!HideContinue())
            return;
        IsResultShown = false;
        if (m_WorldBehaviour.World!.Config.FreeContinue || (await ZClient.Instance!.StageContinue(Stage.ID)).Succeed())
            m_WorldBehaviour.Continue();
        else
            OnDirectExit();
    }

    [BoundInTemplate]
    public void OnContinueCancelled()
    {
        if (!HideContinue())
            return;
        if (Stage.MileageMode == ZMileageMode.Unlimited)
            ShowVictory();
        else
            ShowDefeat();
    }

    public void ShowVictory()
    {
        IsResultShown = true;
        GameData.SetData(ZDefine.KEY_GAME_LAST_FLIGHT_WON, true);
        UpdateHPEffect(1); // nobody is in danger any more
        m_Mileage.ShowEnemiesLeft(0);
        if (m_WorldBehaviour.IsFreezed)
            m_WorldBehaviour.Unfreeze();
        // The last explosions are worth it.
        Tween.After(4, () => ShowVictoryBanner().Forget(), this).Unscaled();
    }

    private async Task ShowVictoryBanner()
    {
        await m_WorldBehaviour.ShowVictoryAndWait();
        ShowUI(false);
        m_WorldBehaviour.UploadResult();
        await m_WorldBehaviour.ShowVictoryCinema();
        if (Stage.MileageMode == ZMileageMode.Unlimited)
            _victoryRoot.Show(Texts.Get(JourneysEnd), "");
        else if (_stageId == ZentorDocument.Instance!.BattleConfigs.TrainingStage)
            _victoryRoot.Show(Texts.Get(Won), Texts.Get(OnlyPractice));
        else if (Stage.PVP)
            _victoryRoot.Show(Texts.Get(RaceFlown), Texts.Get(JudgesCount)); // who has won is known when all places are
        else
            _victoryRoot.Show();
        EndMusic(() => _victorySound = AudioManager.PlaySound(_clipNames[2]));
    }

    public void ShowDefeat()
    {
        IsResultShown = true;
        GameData.SetData(ZDefine.KEY_GAME_LAST_FLIGHT_WON, false);
        ZWorld world = m_WorldBehaviour.World!;
        _defeatTitle.Text = Texts.Get(Stage.PVP ? DefeatInRace : Stage.GetState(world) == ZStageState.TimesUp ? TooLate : Defeat);
        ZEntity? boss = world.Entities.Find(entity => entity.Tags.Any(ZTags.BOSS) && !entity.IsDeadOrWillDispose);
        _defeatRoot.Show(Stage.PVP ? null : Math.Clamp((float)(world.Mileage.CurrentMileage / Stage.TotalMileage), 0, 1),
            boss?.Attributes is { } attributes ? 1 - (float)(attributes.HP.Value / attributes.HP.Max) : null);
        EndMusic(() => AudioManager.PlaySound(_clipNames[3]));
    }

    [BoundInTemplate]
    public void OnDefeatPointerDown()
    {
        if (IsLeaving)
            return;
        if (!_failureTold)
            new ZentorEventStageFailedArgs(Stage.PVP, Stage.ID).SendEvent();
        _failureTold = true;
        if (!Stage.PVP)
        {
            OnDirectExit();
            return;
        }

        ShowUI(false);
        ShowBattleResult().Forget();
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
                GameData.SetData(ZDefine.KEY_SHORTCUT_PAGE, (int)ZLobbyModule.LobbyPage.Hangar);
                break;
            case JumpPage.WingmanTraining:
                GameData.SetData(ZDefine.KEY_SHORTCUT_PAGE, (int)ZLobbyModule.LobbyPage.Base);
                GameData.SetData(ZDefine.KEY_SHORTCUT_BASE_PAGE, 2);
                break;
            case JumpPage.TechCenter:
                GameData.SetData(ZDefine.KEY_SHORTCUT_PAGE, (int)ZLobbyModule.LobbyPage.Base);
                GameData.SetData(ZDefine.KEY_SHORTCUT_BASE_PAGE, 1);
                break;
        }

        OnDefeatPointerDown();
    }

    /// <summary>
    /// After a tap on the victory banner: tells the server, then shows what came of it. When the server doesn't take it the
    /// banner stays, and the next tap tries again.
    /// </summary>
    [BoundInTemplate]
    public async Task ShowBattleResult()
    {
        if (IsLeaving || _reporting || _battleResult.Object.ActiveSelf)
            return;
        IsResultShown = true;
        Design.AllDataSheet document = ZentorDocument.Instance!;
        long stageId = GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L);
        if (stageId == document.BattleConfigs.TrainingStage || GameData.GetData(ZDefine.KEY_TRYOUT_TEST_MODE, false) || ZClient.Account == null)
        {
            OnDirectExit(); // nothing that counts
            return;
        }

        if (!document.Stages.TryGetValue(stageId, out Design.Stage? stage))
            throw new InvalidOperationException($"missing Stage reference #{stageId}");
        _reporting = true;
        try
        {
            bool race = stage.SubType == Design.StageSubType.Pvp;
            UIBattleResult_Utility.SetupPreResultData(race);
            IZentorNetworkResult ack = race ? await SyncPVPBattleResult() : await SyncBattleResult();
            if (!ack.Succeed())
                return;
            GameData.SetData(ZDefine.KEY_GAME_BATTLE_RESULT, ack);
        }
        finally
        {
            _reporting = false;
        }

        _victoryRoot.Hide();
        _defeatRoot.Object.SetActive(false);
        FadeVictorySound();
        AudioManager.PlaySound("BattleUI_pop");
        _battleResult.Show();
    }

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
        Leave().Forget();
    }

    private async Task Leave()
    {
        FadeVictorySound();
        AudioManager.FadeOutMusic(null, false);
        AudioManager.FadeOutMusic(null, true);
        try
        {
            // Won or lost, who has flown the first flight is no beginner any more.
            if (_stageId == ZentorDocument.Instance!.BattleConfigs.TrainingStage && ZClient.Account != null)
                await ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, FirstFlightDone, 0);
        }
        finally
        {
            ModuleManager.Instance?.LoadModule("Lobby");
        }
    }

    private void FadeVictorySound()
    {
        if (_victorySound.OrNone() is { } sound)
            AudioManager.FadeOutMusic(sound, null);
    }

    private static Task<NetStageResultAck> SyncBattleResult()
    {
        ZCalcuateScore score = Score;
        return ZClient.Instance!.StageResult(
            GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L), GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain), GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0),
            score.StageTotalReputation, score.StageGrade1, score.StageGrade2, score.StageGrade3, score.KillEnemy, (int)(long)score.Mileage, Header);
    }

    private static Task<NetPVPStageResultAck> SyncPVPBattleResult()
    {
        ZCalcuateScore score = Score;
        return ZClient.Instance!.PVPStageResult(
            GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L), GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0),
            score.StageTotalReputation, score.StageGrade1, score.StageGrade2, score.StageGrade3, score.KillEnemy, (int)(long)score.Mileage,
            score.PVPRank, GameData.GetData(ZDefine.KEY_GAME_STAGE_REPLAY, "")!, Header);
    }

    private static ZCalcuateScore Score => GameData.GetData<ZCalcuateScore>(ZDefine.KEY_GAME_STAGE_SCORE, null) ?? throw new InvalidOperationException("the battle has left no score");

    private static object? Header => GameData.GetData(ZDefine.KEY_GAME_BATTLE_RESULT_HEADER, null);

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
