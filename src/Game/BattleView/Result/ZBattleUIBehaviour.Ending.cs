using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.BattleView;

// The end of a battle: continue, victory or defeat, the report to the server, and the way to the lobby.
public sealed partial class ZBattleUIBehaviour
{
    private const int ContinueSeconds = 10;
    private const int FirstFlightDone = 10;
    private const long Won = 810005016, JourneysEnd = ZDefine.LOCALIZATION_BATTLE_RESULT_UNLIMITED_VICTORY, OnlyPractice = 810005110;
    private const long
        TurnBackTitle = ZDefine.LOCALIZATION_BATTLE_TITLE_LEAVE_BATTLE,
        TurnBackMessage = ZDefine.LOCALIZATION_BATTLE_MESSAGE_LEAVE_BATTLE,
        CountsWhenShotDown = 810005241;
    private const long
        Defeat = ZDefine.LOCALIZATION_BATTLE_DEFEAT_TITLE,
        DefeatInRace = ZDefine.LOCALIZATION_BATTLE_DEFEAT_TITLE_PVP,
        TooLate = 810005240,
        WillBeMended = 810005107,
        ClockWasFaster = 810005245;
    private const long JudgesCount = 801101092;

    [FromTemplate] private readonly ZBattleUIContinue m_Continue = null!;
    [FromTemplate] private readonly UIVictory _victoryRoot = null!;
    [FromTemplate] private readonly UIDefeat _defeatRoot = null!;
    [FromTemplate] private readonly UIText _defeatTitle = null!;
    [FromTemplate] private readonly UIText _defeatWords = null!;
    [FromTemplate] private readonly UIBattleResult2G _battleResult = null!;

    private AudioSource? _endSound;
    private long _stageId;
    private Task _firstFlight = Task.CompletedTask;
    private Task<bool>? _report;
    private bool _isReported;
    private bool _isUnknown;
    private bool _isOpeningResult;
    private bool _failureTold;

    /// <summary>Pages of the lobby that the defeat panel's buttons lead to.</summary>
    public enum JumpPage
    {
        Hanger = 0,
        WingmanTraining = 1,
        TechCenter = 2,
    }

    /// <summary>True when the battle is being left. Taps change nothing any more.</summary>
    public bool IsLeaving { get; private set; }

    private ZStage Stage => m_WorldBehaviour.World!.Stage!;

    private bool IsFirstFlight => _stageId == ZentorDocument.Instance!.BattleConfigs.TrainingStage;

    /// <summary>True when there is no result to report.</summary>
    private bool IsPractice => IsFirstFlight || GameData.GetData(ZDefine.KEY_TRYOUT_TEST_MODE, false) || ZClient.Account == null;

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
        else if (Stage.MileageMode == ZMileageMode.Unlimited)
            ShowVictory(); // the run counts all the same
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
        UpdateHPEffect(1); // ends the warning of low hit points
        m_Mileage.ShowEnemiesLeft(0);
        if (Stage is { PVP: false, MileageMode: ZMileageMode.Limited })
            m_Mileage.AssignLimited(1, 0); // who has beaten everybody has arrived, as the result counts it, too
        if (m_WorldBehaviour.IsFreezed)
            m_WorldBehaviour.Unfreeze();
        if (m_WorldBehaviour.World!.Flags.Any(ZWorldFlags.TeamDefeated)) // as an endless run ends
            ReportLost(counts: true).Forget();
        // Lets the last explosions be seen first.
        Tween.After(4, () => ShowVictoryBanner().Forget(), this).Unscaled();
    }

    private async Task ShowVictoryBanner()
    {
        await m_WorldBehaviour.ShowVictoryAndWait();
        ShowUI(false);
        m_WorldBehaviour.UploadResult();
        // Before the film: whoever closes the game on the way home has won all the same.
        (IsPractice ? KeepFirstFlight() : Report()).Forget();
        bool isEvening = await m_WorldBehaviour.ShowVictoryCinema();
        if (Stage.MileageMode == ZMileageMode.Unlimited)
            _victoryRoot.Show(Texts.Get(JourneysEnd), "");
        else if (IsFirstFlight)
            _victoryRoot.Show(Texts.Get(Won), Texts.Get(OnlyPractice));
        else if (Stage.PVP) // the ranking is known only when the server has counted all racers
            _victoryRoot.Show(Texts.Get(ZDefine.LOCALIZATION_BATTLE_RESULT_RACE_FLOWN), Texts.Get(JudgesCount));
        else if (ZentorDocument.Instance!.Stages[_stageId].GameMode == Design.GameMode.TryOut) // a lent aircraft carries no mail
            _victoryRoot.Show(Texts.Get(Won), Texts.Get(ZDefine.LOCALIZATION_BATTLE_RESULT_BROUGHT_BACK));
        else if (ZentorDocument.Instance.Stages[_stageId].SubType == Design.StageSubType.Activity) // nor do most events
            _victoryRoot.Show(Texts.Get(Won), Texts.Get(ZDefine.LOCALIZATION_BATTLE_RESULT_EVENT_FLOWN));
        else
            _victoryRoot.Show();
        if (!isEvening)
            _victoryRoot.FadeEveningIn();
        EndMusic(() => _endSound = AudioManager.PlaySound(_clipNames[2]));
    }

    public void ShowDefeat()
    {
        IsResultShown = true;
        GameData.SetData(ZDefine.KEY_GAME_LAST_FLIGHT_WON, false);
        ZWorld world = m_WorldBehaviour.World!;
        bool late = !Stage.PVP && Stage.GetState(world) == ZStageState.TimesUp;
        if (late)
            m_WorldBehaviour.Freeze(true); // the team is still there, and would go on firing behind the banner
        _defeatTitle.Text = Texts.Get(Stage.PVP ? DefeatInRace : late ? TooLate : Defeat);
        _defeatWords.Text = Texts.Get(late ? ClockWasFaster : WillBeMended); // nothing is broken when only the time was short
        ZEntity? boss = world.Entities.Find(entity => entity.Tags.Any(ZTags.BOSS) && !entity.IsDeadOrWillDispose);
        _defeatRoot.Show(Stage.PVP ? null : Math.Clamp((float)(world.Mileage.CurrentMileage / Stage.TotalMileage), 0, 1),
            boss?.Attributes is { } attributes ? 1 - (float)(attributes.HP.Value / attributes.HP.Max) : null);
        EndMusic(() => _endSound = AudioManager.PlaySound(_clipNames[3]));
        ReportLost(counts: Stage.PVP).Forget();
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

    /// <summary>Leaves for the lobby's page that the button names.</summary>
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

    /// <summary>Does the same as a tap on the banner, for Escape. An open message box takes the key first.</summary>
    private void LeaveBanner()
    {
        if (MessageBox.Instance is { Object.ActiveInHierarchy: true })
            return;
        if (_victoryRoot.Object.ActiveInHierarchy)
            ShowBattleResult().Forget();
        else if (_defeatRoot.Object.ActiveInHierarchy)
            OnDefeatPointerDown();
    }

    /// <summary>
    /// After a tap on the victory banner: shows the reward as soon as the server knows the result. If it can't be reached or refuses, the
    /// banner stays and the next tap tries again, unless the server knows of no such flight: then the lobby follows.
    /// </summary>
    [BoundInTemplate]
    public async Task ShowBattleResult()
    {
        if (IsLeaving || _isOpeningResult || _battleResult.Object.ActiveSelf)
            return;
        IsResultShown = true;
        if (IsPractice)
        {
            OnDirectExit();
            return;
        }

        _isOpeningResult = true;
        try
        {
            if (!await Report())
            {
                if (_isUnknown)
                    OnDirectExit();
                return;
            }
        }
        finally
        {
            _isOpeningResult = false;
        }

        _victoryRoot.Hide();
        _defeatRoot.Hide();
        FadeEndSound();
        AudioManager.PlaySound("BattleUI_pop");
        _battleResult.Show();
    }

    [BoundInTemplate]
    public async Task OnExit()
    {
        string message = Texts.Get(TurnBackMessage);
        if (Stage.MileageMode == ZMileageMode.Unlimited)
            message += '\n' + Texts.Get(CountsWhenShotDown);
        MessageBox.UserSelection answer = await MessageBox.Instance!.Show(
            Texts.Get(TurnBackTitle), message, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning);
        if (answer == MessageBox.UserSelection.Yes)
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
        FadeEndSound();
        AudioManager.FadeOutMusic(null, false);
        AudioManager.FadeOutMusic(null, true);
        try
        {
            await KeepFirstFlight();
        }
        finally
        {
            ModuleManager.Instance?.LoadModule(ZDefine.MODULE_LOBBY);
        }
    }

    /// <summary>Marks the training flight as done, won or lost: it is never repeated.</summary>
    private Task KeepFirstFlight()
    {
        if (_firstFlight.IsCompleted && IsFirstFlight && ZClient.Account is { Tutorial_Steps: < FirstFlightDone })
            _firstFlight = ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, FirstFlightDone, 0);
        return _firstFlight;
    }

    /// <summary>Reports at once: nothing more can be won, and whoever was shot down may close the game at any moment.</summary>
    /// <param name="counts">True for races and endless runs. Other flights have to be won.</param>
    private async Task ReportLost(bool counts)
    {
        await Wait.NextFrame(Destroyed); // the score may only be written after this
        await (counts && !IsPractice ? Report() : KeepFirstFlight());
    }

    /// <returns>True once the server has taken the result. A report that failed is sent anew, unless the flight is unknown.</returns>
    private Task<bool> Report()
    {
        if (_report == null || _report.IsCompleted && !_isReported && !_isUnknown)
            _report = SendResult();
        return _report;
    }

    private async Task<bool> SendResult()
    {
        if (!ZentorDocument.Instance!.Stages.TryGetValue(_stageId, out Design.Stage? stage))
            throw new InvalidOperationException($"missing Stage reference #{_stageId}");
        bool race = stage.SubType == Design.StageSubType.Pvp;
        UIBattleResult_Utility.SetupPreResultData(race);
        IZentorNetworkResult ack = race ? await SyncPVPBattleResult() : await SyncBattleResult();
        _isReported = ack.Succeed();
        _isUnknown = ack.Result.ResponseCode == RESULT.ERROR_PROCEDURE; // another computer has flown with the same account meanwhile
        if (!_isReported)
            return false;
        GameData.SetData(ZDefine.KEY_GAME_BATTLE_RESULT, ack);
        if (stage.SubType == Design.StageSubType.Unlimited)
            UIBattleResult_Utility.KeepFarthest((int)(long)Score.Mileage);
        return true;
    }

    private void FadeEndSound()
    {
        if (_endSound.OrNone() is { } sound)
            AudioManager.FadeOutMusic(sound, null);
    }

    private static Task<NetStageResultAck> SyncBattleResult()
    {
        ZCalcuateScore score = Score;
        return ZClient.Instance!.StageResult(
            GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L),
            GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain), GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0),
            score.StageTotalReputation, score.StageGrade1, score.StageGrade2, score.StageGrade3,
            score.KillEnemy, (int)(long)score.Mileage, Header);
    }

    private static Task<NetPVPStageResultAck> SyncPVPBattleResult()
    {
        ZCalcuateScore score = Score;
        return ZClient.Instance!.PVPStageResult(
            GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L), GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0),
            score.StageTotalReputation, score.StageGrade1, score.StageGrade2, score.StageGrade3, score.KillEnemy, (int)(long)score.Mileage,
            score.PVPRank, GameData.GetData(ZDefine.KEY_GAME_STAGE_REPLAY, "")!, Header);
    }

    private static ZCalcuateScore Score => GameData.GetData<ZCalcuateScore>(ZDefine.KEY_GAME_STAGE_SCORE, null)
        ?? throw new InvalidOperationException("the battle has left no score");

    private static object? Header => GameData.GetData(ZDefine.KEY_GAME_BATTLE_RESULT_HEADER, null);

    /// <returns>False when the player or the countdown has already decided.</returns>
    private bool HideContinue()
    {
        if (!m_Continue.IsOpen)
            return false;
        m_Continue.Close();
        return true;
    }

    private static void EndMusic(Action then)
    {
        AudioManager.FadeOutMusic(null, true);
        AudioManager.FadeOutMusic(null, false).OnComplete(then);
    }
}
