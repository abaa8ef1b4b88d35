/*
 * Runs the window of a single event, from choosing a difficulty to handing the stage over to the
 * formation window. Init loads the stage status, picks a difficulty and then lets the derived
 * class fill its own parts through OnInit. Each choice goes through SetSelectedStage, which sets
 * SelectedStageID for ShowFormation and saves the index for the next visit. Closing the formation
 * window or a change of day refreshes the shown data, and the window leaves by itself when its
 * event is no longer listed.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Base of the windows for one event: difficulties, rewards, costs, and the start.</summary>
public abstract class UIActivityDetailWindow : UIGenericWindow
{
    private const float FlashSeconds = 0.3f;

    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIText _windowTitle = null!;
    [FromTemplate(Optional = true)] private readonly UIImage? _image = null;

    /// <summary>Flashes in the difficulty's colour.</summary>
    [FromTemplate] private readonly UIImage _difficultyEffect = null!;

    [FromTemplate] private readonly SceneObject _difficultyItemRoot = null!;
    [FromTemplate] private readonly UIDifficultyItem[] _difficultyItems = null!;
    [FromTemplate] private readonly UIMightInfo _recommendMight = null!;
    [FromTemplate] private readonly UIMightInfo _recommendSpeed = null!;

    /// <summary>Rewards of each flight, and those that only some stages give.</summary>
    [FromTemplate] private readonly UIStageReward[] _rewards = null!;

    [FromTemplate] private readonly UIStageBonusReward _bonusReward = null!;
    [FromTemplate] private readonly SceneObject _bonus = null!;
    [FromTemplate] private readonly UIHighlight _bonusHighlight = null!;

    private ZActivityData _activityData = null!;
    private int _selections; // counts the selections: of two quick ones only the later is shown

    protected ZActivityData ActivityData => _activityData;

    protected long SelectedStageID { get; private set; }

    /// <summary>
    /// The position in this list is the difficulty: the same index picks the item, the colour and
    /// the saved choice. Empty when a part of the design is missing.
    /// </summary>
    private IReadOnlyList<long> Stages => _activityData.Design?.ActivityType?.StageEnable?.ID ?? (IReadOnlyList<long>)[];

    /// <summary>
    /// One key for each event. The value is an index into Stages, not a stage ID.
    /// </summary>
    private string DifficultySaveKey => $"{ZDefine.KEY_GAME_STAGE_DIFFICULTY}{_activityData.DesignID}";

    /// <summary>Fills the window. Await it before the window is shown.</summary>
    public async Task Init(ZActivityData data)
    {
        // RefreshDay calls Init again on the open window, so each step here must bear being
        // repeated.
        _activityData = data;
        ZActivityContent content = ZContentManager.Assets.GetActivity(data.DesignID);
        _windowTitle.Text = content.Name;
        if (_image != null)
            await ZUtility.SetImageAsync(_image, content.detailImageAddr);
        // Must come before InitDifficulty, which reads the locks from this status.
        await UpdateStageStatus();
        InitDifficulty();
        _bonusHighlight.Assign($"Mission.Activity.{data.DesignID}.Bonus");
        // Comes last because an override may need the chosen stage; the leaderboard window reads
        // SelectedStageID here.
        await OnInit(content);
    }

    public override Task GoBack()
    {
        UILobbyMissionPage.Return(this);
        return Close();
    }

    [BoundInTemplate]
    public void ShowFormation()
    {
        if (ZentorDocument.Instance!.Stages.GetValueOrDefault(SelectedStageID) is not { } stage)
        {
            Log.Error($"[ActivityDetail] Invalid stage ID {SelectedStageID}");
            return;
        }

        bool isEndless = stage.SubType == StageSubType.Unlimited;
        ZUtility.HandOverFlight(SelectedStageID, isEndless ? EFleetType.EFleetType_FleetInfinity : EFleetType.EFleetType_FleetActivity,
            activity: _activityData.DesignID);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE_CACHE,
            (int)(isEndless ? UILobbyMissionPage.UISubPageType.Endless : UILobbyMissionPage.UISubPageType.Activity));
        UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_FORMATION).Forget();
    }

    /// <summary>Fills the parts for one kind of event.</summary>
    protected virtual Task OnInit(ZActivityContent content) => Task.CompletedTask;

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(GoBack);
        for (int i = 0; i < _difficultyItems.Length; i++)
        {
            // A copy for each turn of the loop. The handler would otherwise capture the shared i
            // and see its final value, the length of the array.
            int index = i;
            _difficultyItems[i].AddOnValueChange(on =>
            {
                if (on)
                    SetSelectedStage(index, isShown: true).Forget();
            });
        }

        // Registered with this window as owner, by which OnWindowDestroy removes it again.
        GameEventManager.RegisterEvent(EGameEvent.WINDOW_CLOSED, args =>
        {
            if (args is ZentorEventWindowClosedArgs { WindowName: ZDefine.WINDOW_FORMATION } && IsRunning)
                RefreshAfterSweep().Forget();
        }, this);
        this.Listen(EGameEvent.DAY_CHANGED, () =>
        {
            if (IsRunning)
                RefreshDay().Forget();
        });
    }

    protected override void OnWindowDestroy() => GameEventManager.UnregisterEvent(this);

    private Task UpdateStageStatus() => ZUtility.UpdateStageStatus([.. Stages], 0);

    private void InitDifficulty()
    {
        int saved = SaveManager.GetInt(DifficultySaveKey);
        _difficultyItemRoot.SetActive(Stages.Count > 1);
        for (int i = 0; i < _difficultyItems.Length; i++)
        {
            _difficultyItems[i].Object.SetActive(i < Stages.Count);
            if (i >= Stages.Count)
                continue;
            bool unlocked = ZUtility.Unlocked(ZUtility.GetStageStatus(Stages[i]));
            string seenKey = $"Game.Difficulty.Cache{Stages[i]}{i}";
            // Animates only a change since the last visit: a remembered "locked" that is now
            // unlocked does, while a first visit, with nothing remembered, doesn't.
            _difficultyItems[i].SetLocked(!unlocked, animate: GameData.TryGetData(seenKey, out bool before) && before != unlocked);
            GameData.SetData(seenKey, unlocked);
        }

        // The saved index may no longer fit. With three stages and 2 saved, a locked third stage
        // leads back to 0, as does a list that has become shorter. Index 0 is taken without a
        // check of its lock.
        int chosen = saved < Stages.Count && ZUtility.Unlocked(ZUtility.GetStageStatus(Stages[saved])) ? saved : 0;
        // Select relies on the handler from OnWindowAwake to call SetSelectedStage. An item that
        // is already selected has no change to report, and with fewer than two stages the row is
        // hidden, so these cases call it directly.
        if (Stages.Count < 2 || _difficultyItems[chosen].Selected)
            SetSelectedStage(chosen, isShown: true).Forget();
        else
            _difficultyItems[chosen].Select();
    }

    /// <param name="isShown">True to let the difficulty flash.</param>
    private async Task SetSelectedStage(int index, bool isShown)
    {
        // Also ends the call for an event without stages, where InitDifficulty passes 0 and the
        // count is 0.
        if (index >= Stages.Count)
        {
            Log.Error("[ActivityDetail]: Trying to switch a level index out of range");
            return;
        }

        // Compared again after the first await. If selection 5 is still waiting when 6 begins, the
        // counter is 6 and 5 leaves the second reward list alone.
        int selection = ++_selections;
        SaveManager.SetInt(DifficultySaveKey, index);
        SelectedStageID = Stages[index];
        if (ZentorDocument.Instance!.Stages.GetValueOrDefault(SelectedStageID) is not { } stage)
        {
            Log.Error($"[ActivityDetail]: stageID not found: {SelectedStageID}");
            return;
        }

        _recommendMight.Assign((float)stage.DefaultPower, 0, 0);
        _recommendSpeed.Assign((float)stage.DefaultThrust, 0, 0);
        (int total, int left) = ZUtility.ChestsOf(stage);
        _bonus.SetActive(total > 0);
        _bonusReward.Assign(total, left);
        if (isShown)
        {
            _difficultyEffect.Colour = GameTools.GetConfiguration<GameConfiguration>()!.difficultyColor[index];
            // A fade still running from the previous choice would go on lowering the alpha of the
            // new flash.
            Tween.KillAll(_difficultyEffect);
            _difficultyEffect.Alpha = 1;
            _difficultyEffect.FadeTo(0, FlashSeconds).Unscaled();
        }

        await _rewards[0].Assign(stage.StageReward, false);
        // The flag is true only when the stage has chests and all are used up: total 3 and left 0
        // give true, total 0 gives false.
        if (selection == _selections)
            await _rewards[1].Assign(stage.ExtraReward, total > 0 && left == 0);
    }

    private async Task RefreshAfterSweep()
    {
        // Goes on only for the activity fleet and only if the express flag was set. The flag is
        // cleared before the first await, so that one run isn't handled twice.
        if (GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain) != EFleetType.EFleetType_FleetActivity
            || !GameData.GetData(ZDefine.KEY_GAME_STAGE_EXPRESS_EXECUTE, false))
        {
            return;
        }

        GameData.SetData(ZDefine.KEY_GAME_STAGE_EXPRESS_EXECUTE, false);
        await UpdateStageStatus();
        // Selects the saved difficulty again to show the chests that are left now, without a flash
        // since the choice is the same.
        await SetSelectedStage(SaveManager.GetInt(DifficultySaveKey), isShown: false);
    }

    /// <summary>Shows the new day's chests and time, or leaves an event that is over.</summary>
    private async Task RefreshDay()
    {
        StageSubType type = ZentorDocument.Instance!.Stages[Stages[0]].SubType; // none may be selected yet
        // The fresh entry replaces the stored one, because it carries the new remaining time.
        if ((await ZUtility.GetActivities(type)).Find(activity => activity.DesignID == _activityData.DesignID) is { } open)
        {
            await Init(open);
            return;
        }

        // Waits only while the formation window is open beneath another window. If it isn't open,
        // or is itself on top, the condition is false at once.
        UIWindowManager windows = UIWindowManager.Instance!;
        // A choice above the fleet is made first.
        await Wait.While(() => windows.IsWindowOpened(ZDefine.WINDOW_FORMATION) && windows.TopWindow is not UIFormationWindow, Disabled);
        if (windows.TopWindow is UIFormationWindow fleet) // its flight would be refused
            await fleet.Close();
        await GoBack();
    }
}
