using System.Globalization;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The map of a chapter. The player chooses difficulty and stage, sees rewards and requirements, and starts the flight.</summary>
public sealed partial class UICampaignWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIButton _formationBtn = null!;

    /// <summary>Replaces the start button for a story.</summary>
    [FromTemplate] private readonly UIButton _storyBtn = null!;

    [FromTemplate] private readonly UIButton _closeBtn = null!;

    /// <summary>Parent of the chapter's map, which is the lowest child.</summary>
    [FromTemplate] private readonly SceneObject _mapRoot = null!;

    /// <summary>Flashes in the colour of the chosen difficulty.</summary>
    [FromTemplate] private readonly UIImage _mapDifficultyEffect = null!;

    /// <summary>Normal, Hard, Expert.</summary>
    [FromTemplate] private readonly UIDifficultyItem[] _difficultyItems = null!;

    /// <summary>Locks of Hard and Expert.</summary>
    [FromTemplate] private readonly UISystemLocker[] _difficultyLockers = null!;

    private UIChapterMap? _chapterMap;
    private readonly List<UIStageItem> _stageItems = [];
    private int _selectedDifficulty = 1;
    private long _selectedStageID = -1;
    private bool _initSelectedInfo; // true when difficulties can be chosen
    private UIStageItem? _tapped; // the stage that the player has selected last since the map was loaded
    private bool _isReturn; // true when the last flight has led back here
    private int _setUp;
    private UIStageItem? _selectedStageItem;

    public UIStageItem? SelectedStageItem => _selectedStageItem;

    public override bool LeadsToFlight => !_isReturn || _tapped != null && _tapped == _selectedStageItem;

    private static int Chapter => SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_CHAPTER);

    private long StageID => _selectedStageItem?.GetCurrentStgaeID() ?? 0;

    /// <summary>The first stage that is open and not yet done.</summary>
    private UIStageItem? NextStop => _stageItems.Find(item => item is { IsUnlocked: true, IsCleared: false });

    public static string GetStageSaveKey() => $"{ZDefine.KEY_GAME_STAGE_ID} {Chapter}";

    public static string GetStageDifficultySaveKey() => $"{ZDefine.KEY_GAME_STAGE_DIFFICULTY} {Chapter}";

    /// <summary>The stage chosen last on this chapter's map; -1 for none.</summary>
    public static long GetStageSave() => GameData.GetData(GetStageSaveKey(), SaveManager.GetInt64(GetStageSaveKey(), -1));

    /// <summary>1 to 3.</summary>
    public static int GetStageDifficultySave() =>
        GameData.GetData(GetStageDifficultySaveKey(), SaveManager.GetInt(GetStageDifficultySaveKey(), 1));

    /// <summary>Fills the window for the chapter that was opened last. Await it before the window is shown.</summary>
    /// <param name="isReturn">True when the map opens by itself after a flight.</param>
    public async Task InitStageInfo(bool isReturn = false)
    {
        _isReturn = isReturn;
        _setUp++;
        _selectedDifficulty = Math.Clamp(GetStageDifficultySave(), 1, _difficultyItems.Length);
        _selectedStageID = GetStageSave();
        _selectedStageItem = null;
        _initSelectedInfo = false;
        _tapped = _opening = null;
        await Task.WhenAll(UpdateStageStatus(), LoadMap());

        ShowCinemaButton();
        CheckDifficulty();
        foreach (UIStageItem item in _stageItems)
            item.OnInit(_selectedDifficulty, OnStageTapped);
        RefreshDifficulty();
        PlayUnlockEffect(_selectedStageItem!, _setUp).Forget();
    }

    /// <summary>Goes back to the list of chapters.</summary>
    public override Task GoBack()
    {
        // Every close takes the data, also one while the map was still being filled.
        GetData<UILobbyMissionPage>(ZDefine.WINDOW_DATA_KEY_CAMPAIGN_MISSION_MENU)?.EnterMenu(UILobbyMissionPage.UISubPageType.Campaign);
        return Close();
    }

    public void OnCloseClicked() => GoBack().Forget();

    public void StageItemOnClick(UIStageItem? item)
    {
        if (item == null)
            return;
        PlayFadeEffect(isFadeIn: true);
        if (item != _selectedStageItem)
            _selectedStageItem?.Refresh(selected: false);
        _selectedStageItem = item;
        item.Refresh(selected: true);
        _selectedStageID = StageID;
        GameData.SetData(GetStageSaveKey(), _selectedStageID);
        Refresh();
    }

    /// <summary>
    /// Selects the first stage that is open and not yet done, unless the player has just selected another one. Called by guides.
    /// </summary>
    [BoundInTemplate]
    public void ChooseNext()
    {
        if (_tapped == null && NextStop is { } next && next != _selectedStageItem)
            StageItemOnClick(next);
    }

    /// <param name="difficulty">1 to 3.</param>
    public void DifficultItemOnClick(int difficulty)
    {
        if (!_initSelectedInfo || difficulty == _selectedDifficulty)
            return;
        _selectedDifficulty = difficulty;
        GameData.SetData(GetStageDifficultySaveKey(), difficulty);
        RefreshDifficulty();
    }

    /// <summary>Opens the formation for the selected stage.</summary>
    public async Task OnFormationClicked()
    {
        if (StageID == 0 || !CheckOpen() || !ZUtility.RequestUIInteractable()) // the map may still be loading
            return;
        if (_tapped == null && _opening != null)
            StageItemOnClick(_opening); // whoever can't wait for the way to open doesn't mean the flight just won
        if (_selectedStageItem is { IsStory: true })
            return; // it has another button, which is there now
        long stage = StageID;
        ZUtility.HandOverFlight(stage, fleetIndex: GetFleetIndex(stage));
        SaveManager.SetBool(ZDefine.KEY_SHORTCUT_MISSION_GO_NEXT_STAGE_CACHE,
            !ZUtility.GetStageStatus(stage).Pass && _selectedStageItem?.NextStage != null);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MISSION_PAGE_CACHE, (int)UILobbyMissionPage.UISubPageType.Campaign);
        await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_FORMATION);
    }

    /// <summary>Index of the fleet for the stages of a chapter.</summary>
    public static int GetFleetIndex(long stageDesignID)
    {
        if (!ZentorDocument.Instance!.Stages.TryGetValue(stageDesignID, out Stage? stage))
        {
            Log.Error($"Invalid stage ID {stageDesignID}");
            return 0;
        }

        if (stage.SubType is >= StageSubType.Tier1 and <= StageSubType.Tier4)
            return stage.SubType - StageSubType.Tier1;
        Log.Error($"Stage {stageDesignID} of the kind {stage.SubType} has no place in the campaign");
        return 0;
    }

    protected override void OnWindowAwake()
    {
        _formationBtn.Click.Add(OnFormationClicked);
        _storyBtn.Click.AddOnce(OnStoryClicked);
        _cinemaBtn.Click.AddOnce(OnCinemaClicked);
        _closeBtn.Click.Add(OnCloseClicked);
        for (int i = 0; i < _difficultyItems.Length; i++)
        {
            int difficulty = i + 1;
            _difficultyItems[i].AddOnValueChange(on =>
            {
                if (on)
                    DifficultItemOnClick(difficulty);
            });
        }

        this.Listen<ZentorSystemUnlockedEvent>(EGameEvent.SYSTEM_ITEM_UNLOCKED, _OnDifficultyUnlocked);
        this.Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, closed => _OnWindowClosed(closed).Forget());
        this.Listen(EGameEvent.DAY_CHANGED, OnDayChanged);
    }

    protected override void OnWindowDisable()
    {
        KillAllTween();
        if (_chapterMap.Exists())
            _chapterMap.Object.SetActive(false); // the next one may be another chapter's
    }

    /// <summary>Loads the state of the chapter's stages and of all stories.</summary>
    private static Task UpdateStageStatus() =>
        Task.WhenAll(ZUtility.UpdateStageStatus([], SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE)),
            ZUtility.UpdateStageStatus([], (int)StageSubType.Story));

    private async Task LoadMap()
    {
        string path = string.Format(CultureInfo.InvariantCulture, "zentor/chapter/UIChapterMap{0}", Chapter);
        Template template = await ResourceBundle.LoadAsync<Template>(path)
            ?? throw new AssetBundleLoaderException($"There is no map '{path}'");
        Destroyed.ThrowIfCancellationRequested();
        GameTools.Destroy(_chapterMap?.Object);
        SceneObject map = template.Instantiate(_mapRoot);
        map.SiblingIndex = 0;
        _chapterMap = map.Get<UIChapterMap>()!;
        _chapterMap.SetOnBeginDragAction(OnMapBeginDrag);
        _stageItems.Clear();
        for (UIStageItem? item = _chapterMap.EntryStageItem; item != null; item = item.NextStage)
            _stageItems.Add(item);
    }

    /// <summary>Replaces a difficulty that is still locked by the first one.</summary>
    private void CheckDifficulty()
    {
        IReadOnlyList<long> locks = _chapterMap!.DifficultySystemUnlockID;
        for (int i = 0; i < _difficultyLockers.Length; i++)
        {
            _difficultyLockers[i].Assign(locks[i]);
            _difficultyItems[i + 1].FirstStage = FirstStageOf(i + 2);
            bool locked = !ZUtility.SystemUnlockPlayed(locks[i], ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM);
            _difficultyItems[i + 1].SetLockedDisplay(locked);
            if (locked && _selectedDifficulty == i + 2)
                _selectedDifficulty = 1;
        }
    }

    private long FirstStageOf(int difficulty) =>
        difficulty == 2 ? _chapterMap!.EntryStageItem.StageID_Hard : _chapterMap!.EntryStageItem.StageID_Expert;

    private void RefreshDifficulty()
    {
        _difficultyItems[_selectedDifficulty - 1].Select();
        int chosen = 0, lastUnlocked = 0;
        for (int i = 0; i < _stageItems.Count; i++)
        {
            UIStageItem item = _stageItems[i];
            item.SetDifficulty(_selectedDifficulty);
            if (item.IsUnlocked)
                lastUnlocked = i;
            // The saved stage can be of any difficulty: the stop is the same.
            if (_selectedStageID >= 1
                && (_selectedStageID == item.StageID_Normal
                    || _selectedStageID == item.StageID_Hard || _selectedStageID == item.StageID_Expert))
            {
                chosen = i;
            }
        }

        chosen = Math.Min(chosen, lastUnlocked);
        for (int i = 0; i < _stageItems.Count; i++)
        {
            _stageItems[i].Refresh(selected: i == chosen);
            _stageItems[i].RefreshRoute();
        }

        _selectedStageItem = _stageItems[chosen];
        PlayFadeEffect(isFadeIn: true);
        _chapterMap!.SetDifficulty(_selectedDifficulty);
        _chapterMap.ShowPeace(ZUtility.GetStageStatus(_stageItems[^1].StageID_Normal).Pass);
        FlashDifficulty();
        Refresh();
    }

    private void ShowProgress()
    {
        foreach (UIStageItem item in _stageItems)
        {
            item.Refresh(selected: item == _selectedStageItem);
            item.RefreshRoute();
        }

        RefreshRewardInfo();
    }

    private void FlashDifficulty()
    {
        Tween.KillAll(_mapDifficultyEffect);
        _mapDifficultyEffect.Colour = GameTools.GetConfiguration<GameConfiguration>()!.difficultyColor[_selectedDifficulty - 1].SetAlpha(1);
        _mapDifficultyEffect.FadeTo(0, 0.3f).Unscaled();
    }

    private void OnStageTapped(UIStageItem item)
    {
        _tapped = item;
        StageItemOnClick(item);
    }

    private void _OnDifficultyUnlocked(ZentorSystemUnlockedEvent system)
    {
        for (int i = 0; i < _difficultyLockers.Length; i++)
            if (_difficultyLockers[i].ID == system.SystemID)
                _difficultyItems[i + 1].SetLockedDisplay(false);
    }

    /// <summary>Updates the window after the formation has changed the fleet or used flights by express.</summary>
    private async Task _OnWindowClosed(ZentorEventWindowClosedArgs closed)
    {
        if (closed.WindowName != ZDefine.WINDOW_FORMATION || _chapterMap == null)
            return;
        RefreshRecommendInfo();
        if (GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain) != EFleetType.EFleetType_FleetMain
            || !GameData.GetData(ZDefine.KEY_GAME_STAGE_EXPRESS_EXECUTE, false))
        {
            return;
        }

        GameData.SetData(ZDefine.KEY_GAME_STAGE_EXPRESS_EXECUTE, false);
        await UpdateStageStatus();
        RefreshDifficulty();
    }

    private async Task OnDayChanged()
    {
        if (!Object.ActiveInHierarchy || _chapterMap == null)
            return;
        await UpdateStageStatus();
        RefreshDifficulty();
    }
}
