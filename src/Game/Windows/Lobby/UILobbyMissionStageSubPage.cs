/*
 * Loads the player's campaign progress, shows one item for each chapter, and opens the map of the
 * chosen chapter. RefreshPage starts the whole path: the stage states are requested, the chapter
 * items are filled from them, and then either the list is shown or the map is opened.
 * KEY_SHORTCUT_MISSION_GO_CAMPAIGN decides between the two, and it is dropped when a newly opened
 * chapter has to be presented. Tapping a chapter and coming back from a flight both store the
 * choice first and then open the map through _OpenCampaignWindow, which hides the list.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The list of the campaign's chapters. An open one leads to its map.</summary>
public sealed class UILobbyMissionStageSubPage : IUIMissionPage
{
    public sealed class ChapterProgressData
    {
        public int TotalPoint { get; set; }

        /// <summary>
        /// One point for a passed stage and one more where RankS is 0, so at most two for each
        /// stage.
        /// </summary>
        public int GainedPoint { get; set; }

        /// <summary>
        /// Begins as true because CountProgress combines the stages with AND; one Normal stage that
        /// isn't passed turns it false for good.
        /// </summary>
        public bool IsNormalDone { get; set; } = true;
    }

    private static readonly StageSubType[] _campaign = [StageSubType.Tier1, StageSubType.Tier2, StageSubType.Tier3, StageSubType.Tier4];

    /// <summary>The training flight belongs to no chapter.</summary>
    private static readonly long[] _STAGES_IGNORE_CHECKING = [20000000];

    [FromTemplate] private readonly UIChapterTesselGridAdapter _chapterGridAdapter = null!;

    /// <summary>Arrow that is shown when there are more chapters below.</summary>
    [FromTemplate] private readonly SceneObject _goArrowRoot = null!;

    [FromTemplate] private readonly UIButton _btnClose = null!;

    /// <summary>
    /// Kept between refreshes. The item at index i has the ChapterID i + 1, and later refreshes
    /// update the same objects.
    /// </summary>
    private readonly List<ZChapterGridItemData> _stageItemData = [];
    private UILobbyMissionPage _uiLobbyMission = null!;
    /// <summary>
    /// The last successful answer. It stays in use when a later request fails.
    /// </summary>
    private StageStatus[] _chapterStates = [];

    public override void RefreshPage() => Refresh().Forget();

    public void ButtonCloseOnClick() => _uiLobbyMission.EnterMenu(UILobbyMissionPage.UISubPageType.Menu);

    public void ChapterItemOnClick(ZChapterGridItemData data)
    {
        // The lock is tested first, so tapping a locked chapter doesn't request the interface at
        // all.
        if (!data.IsUnlocked || !ZUtility.RequestUIInteractable())
            return;
        Choose(data);
        _OpenCampaignWindow(isReturn: false).Forget();
    }

    /// <summary>
    /// False as well for a stage that the last answer doesn't contain, and for all stages before
    /// the first answer.
    /// </summary>
    public bool CheckStageUnlocked(long stageDesignID) =>
        _chapterStates.Any(state => state.Stage_id == stageDesignID && ZUtility.Unlocked(state));

    protected override void OnCreated()
    {
        _uiLobbyMission = Object.GetInParents<UILobbyMissionPage>()!;
        _btnClose.Click.Add(ButtonCloseOnClick);
        _chapterGridAdapter.Changed.Add(_ => CheckItemAndShowArrow());
    }

    /// <summary>
    /// Takes back what Refresh has set, however the list came to be hidden.
    /// </summary>
    protected override void OnDisabled() => ZLobbyModule.Instance?.SetMoveToPageForcibly(this, false);

    private async Task Refresh()
    {
        // The states must come first: they fill the chapters from which the map is chosen, and may
        // remove the key that asks for the map.
        await CheckStageStatus();
        await CheckToOpenCampaignWindow();
        // Opening the map hides the list during the waits. OnDisabled has then run already, and
        // nothing would take the setting back.
        if (IsRunning)
            ZLobbyModule.Instance?.SetMoveToPageForcibly(this, true);
    }

    private async Task CheckStageStatus()
    {
        long[] stages =
        [
            .. from type in _campaign
               from stage in ZentorDocument.Instance!.Stages
               where stage.Value.SubType == type && !_STAGES_IGNORE_CHECKING.Contains(stage.Key)
               select stage.Key,
        ];
        NetStageStatusAck ack = await ZClient.Instance!.StageStatus(stages, 0);
        if (!ack.Succeed())
            return;
        _chapterStates = ack.StageStatusList;
        FillChapters();
        if (_stageItemData.Exists(chapter => chapter.IsUnlocked && HasJustOpened(chapter)))
        {
            // After the last stage of a chapter the player sees the next one open, not the old map again.
            GameData.RemoveData(ZDefine.KEY_SHORTCUT_MISSION_GO_CAMPAIGN);
        }

        // With the key still set, the list isn't filled, because Refresh opens the map next.
        if (!GameData.GetData(ZDefine.KEY_SHORTCUT_MISSION_GO_CAMPAIGN, false))
            await ShowChapters();
    }

    private void FillChapters()
    {
        Dictionary<StageSubType, ChapterProgressData> progress = CountProgress();
        long[] first = GameTools.GetConfiguration<GameConfiguration>()!.chapterFirstStageID;
        for (int i = 0; i < first.Length; i++)
        {
            // True only while the list is still growing, which is during the first successful
            // refresh unless the configuration gains chapters.
            if (i == _stageItemData.Count)
                _stageItemData.Add(MakeChapter(i + 1, first[i]));
            ZChapterGridItemData chapter = _stageItemData[i];
            ChapterProgressData? points = progress.GetValueOrDefault((StageSubType)chapter.SubType);
            chapter.IsUnlocked = CheckStageUnlocked(chapter.FirstStageID);
            chapter.TotalPoint = points?.TotalPoint ?? 0;
            chapter.GainedPoint = points?.GainedPoint ?? 0;
            // A chapter without any counted stage isn't done, although a new ChapterProgressData
            // begins as true.
            chapter.IsNormalDone = points?.IsNormalDone == true;
        }
    }

    private ZChapterGridItemData MakeChapter(int number, long firstStage)
    {
        // The chapter is added even without its stage, with SubType 0, so that the positions still
        // match the configuration.
        if (!ZentorDocument.Instance!.Stages.TryGetValue(firstStage, out Stage? stage))
            Log.Error($"First stage (ID:{firstStage}) of chapter {number} is not found");
        return new ZChapterGridItemData
        {
            ChapterID = number,
            FirstStageID = firstStage,
            SubType = (int)(stage?.SubType ?? 0),
            OnClick = ChapterItemOnClick,
        };
    }

    private Dictionary<StageSubType, ChapterProgressData> CountProgress()
    {
        Dictionary<StageSubType, ChapterProgressData> progress = [];
        foreach (StageStatus state in _chapterStates)
        {
            if (!ZentorDocument.Instance!.Stages.TryGetValue(state.Stage_id, out Stage? stage))
            {
                Log.Error($"Invalid stage ID {state.Stage_id} detected, abort");
                break;
            }

            if (!progress.TryGetValue(stage.SubType, out ChapterProgressData? points))
                progress[stage.SubType] = points = new ChapterProgressData();
            // Stages of other difficulties can't make this false, whether passed or not.
            points.IsNormalDone &= state.Pass || stage.Difficulty != Difficulty.Normal;
            points.TotalPoint += 2;
            // Example: a pass with RankS 0, a pass with RankS 1 and a failure with RankS 1 give 2
            // + 1 + 0 = 3 of 6 points.
            points.GainedPoint += (state.Pass ? 1 : 0) + (state.RankS == 0 ? 1 : 0);
        }

        return progress;
    }

    private async Task ShowChapters()
    {
        Task images = Task.WhenAll(_stageItemData.Select(chapter => UIChapterTesselGridItem.LoadImages(chapter.ChapterID)));
        // A failed image load also counts as completed, so it can't hold back the list.
        await Wait.Until(() => _chapterGridAdapter.IsInitialized && images.IsCompleted, Disabled);
        _chapterGridAdapter.SetNewData(_stageItemData);
        if (_chapterGridAdapter.ItemsCount == _stageItemData.Count)
            _chapterGridAdapter.RefreshItems();
        else
            _chapterGridAdapter.ResetItems();
        // Each animation is awaited, so several new chapters are presented one after another, from
        // the first to the last.
        for (int i = 0; i < _stageItemData.Count; i++)
            if (HasJustOpened(_stageItemData[i]))
                await PlayUnlock(i);
        await Wait.Frames(5, Disabled);
        CheckItemAndShowArrow();
        new ZentorEventUIMissionChapterPageEnteredArgs().SendEvent();
    }

    /// <summary>
    /// Doesn't look at IsUnlocked; CheckStageStatus tests that separately before it gives up the
    /// map.
    /// </summary>
    private static bool HasJustOpened(ZChapterGridItemData chapter) =>
        UISystemLocker.CanPlayUnlock(ZContentManager.Assets.GetChapter(chapter.ChapterID).SystemUnlockID);

    private async Task PlayUnlock(int item)
    {
        _chapterGridAdapter.SmoothScrollTo(item, 0.3f);
        // As long as the scrolling takes, because only a visible item has a cell that can play the
        // animation.
        await Wait.Seconds(0.3, Disabled);
        if (_chapterGridAdapter.FindVisible(item) is ZTesselGridItemViewsHolder<UIChapterTesselGridItem> cell)
            await cell.Item.TryPlayUnlock();
    }

    /// <summary>
    /// Hidden once no more than half a group step remains below. With a content height of 1000, a
    /// view of 600 and a step of 200, the arrow shows at offset 0 (1000 &gt; 700) and disappears at
    /// 300 (700 &gt; 700 is false).
    /// </summary>
    private void CheckItemAndShowArrow() =>
        _goArrowRoot.SetActive(_chapterGridAdapter.IsInitialized
            && _chapterGridAdapter.Content.Height - _chapterGridAdapter.Offset
                > _chapterGridAdapter.Rect.Height + _chapterGridAdapter.GroupStep / 2);

    private async Task CheckToOpenCampaignWindow()
    {
        // Reading removes the key, so one request opens the map at most once.
        if (!GameData.GetAndRemoveData(ZDefine.KEY_SHORTCUT_MISSION_GO_CAMPAIGN, false))
            return;
        // The saved choice may be another player's, or missing.
        int last = SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_CHAPTER);
        // Example: if chapter 3 is saved but only 1 and 2 are unlocked, chapter 2 opens.
        ZChapterGridItemData? open = _stageItemData.Find(chapter => chapter.ChapterID == last && chapter.IsUnlocked)
            ?? _stageItemData.FindLast(chapter => chapter.IsUnlocked);
        if (open == null)
            return;
        Choose(open);
        await _OpenCampaignWindow(isReturn: true);
    }

    /// <summary>
    /// Both callers store the choice before the window opens. CheckToOpenCampaignWindow reads the
    /// chapter back after a flight.
    /// </summary>
    private static void Choose(ZChapterGridItemData chapter)
    {
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_CHAPTER, chapter.ChapterID);
        SaveManager.SetInt(ZDefine.KEY_LAST_SELECT_STAGE_SUBTYPE, chapter.SubType);
    }

    private async Task _OpenCampaignWindow(bool isReturn)
    {
        Task opened = UIWindowManager.Instance!.OpenWindow<UICampaignWindow>(async window =>
        {
            window.SetData(ZDefine.WINDOW_DATA_KEY_CAMPAIGN_MISSION_MENU, _uiLobbyMission);
            await window.InitStageInfo(isReturn);
            Object.SetActive(false); // not before, or the war room would flash up between the list and the map
        });
        if (isReturn)
            Object.SetActive(false); // the list is empty
        try
        {
            await opened;
        }
        catch (Exception error) when (error is not OperationCanceledException && Object.Exists())
        {
            // This refreshes the list anew. The key has been consumed by now, so the list appears
            // instead of another attempt at the map.
            _uiLobbyMission.EnterMenu(UILobbyMissionPage.UISubPageType.Campaign); // so that the page is never empty
            throw;
        }
    }
}
