/*
 * Builds the list of story cards for the chapter that was selected last. Refresh first updates the
 * stage states, then replaces the old cards with copies of a hidden prefab, from the last story to
 * the first. A tap comes back through ItemClicked, which explains a locked story or plays an open
 * one, then marks the card as seen and reveals its successor. That last step relies on the order
 * in which the cards were created.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The stories of the current chapter, the newest first. Later ones are hidden.</summary>
public sealed class UICinemaWindow : UIGenericWindow
{
    /// <summary>
    /// One key for all cards, so a tap on a second card is ignored while a story is running.
    /// </summary>
    private const string Playing = "UICinemaWindow Play";

    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _scrollContent = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIText _chapter = null!;
    [FromTemplate] private readonly UICinemaItem _itemPrefab = null!;

    /// <summary>
    /// In order of creation: a later story stands before an earlier one.
    /// </summary>
    private readonly List<UICinemaItem> _createdItems = [];

    private Action? _told;

    /// <summary>Fills the window. Await it before the window is shown.</summary>
    /// <param name="told">Called when the player has seen one of the stories for the first time.</param>
    public async Task Refresh(Action told)
    {
        _told = told;
        _scrollRect.VerticalPosition = 1;
        ZChapterContent chapter = ZContentManager.Assets.GetChapter(SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_CHAPTER));
        _chapter.Text = chapter.Name;
        // Awaited before any card is built, because both the reach and the state of each card come
        // from these results.
        await ZUtility.UpdateStageStatus([], (int)Design.StageSubType.Story);
        foreach (UICinemaItem item in _createdItems)
            GameTools.Destroy(item.Object);
        _createdItems.Clear();
        // Index of the story after the last passed one. With stories 0 and 1 of five passed, reach
        // is 2, so 3 and 4 are created hidden. With none passed, FindLastIndex gives -1 and reach
        // is 0, which still shows the first story.
        int reach = Array.FindLastIndex(chapter.CinemaIds, id => ZUtility.GetStageStatus(id).Pass) + 1;
        for (int i = chapter.CinemaIds.Length - 1; i >= 0; i--)
            AddCinemaItem(chapter.CinemaIds[i], show: i <= reach);
    }

    protected override void OnWindowAwake()
    {
        _itemPrefab.Object.SetActive(false);
        _btnClose.Click.Add(Close);
    }

    private void AddCinemaItem(long id, bool show)
    {
        StageStatus status = ZUtility.GetStageStatus(id);
        // A story without a status gets no card, so positions in the card list can differ from
        // those in the chapter's IDs.
        if (status.Stage_id < 1)
        {
            Log.Error($"[UICinemaWindow] Status is not exist: {id}");
            return;
        }

        SceneObject copy = _itemPrefab.Object.Copy(_scrollContent);
        UICinemaItem item = copy.Get<UICinemaItem>()!;
        copy.SetActive(true);
        _createdItems.Add(item);
        copy.Name = $"Item_{_createdItems.Count}";
        // The lock is tested first, so a passed story whose conditions aren't met still appears as
        // locked.
        UICinemaItem.State state = !ZUtility.Unlocked(status) ? UICinemaItem.State.Locked
            : status.Pass ? UICinemaItem.State.Clear
            : UICinemaItem.State.Unlocked;
        item.Assign(id, state, show, ItemClicked);
    }

    private async Task ItemClicked(UICinemaItem item)
    {
        if (item.Status == UICinemaItem.State.Locked)
        {
            ZUtility.ShowFloatingWindow(item.UnlockString, showIcon: true);
            return;
        }

        using ZMonitor.Lockable entry = ZMonitor.TryEnter(Playing);
        if (!entry || !await Storyteller.Tell(item.ID))
            return;
        _told?.Invoke();
        // The card can be gone by now: a Refresh during the story or from the callback destroys
        // all cards.
        if (!item.Exists())
            return;
        item.SetClear();
        // The list is sorted downwards, so the card before this one is the next story.
        if (_createdItems.IndexOf(item) is > 0 and var index)
            _createdItems[index - 1].Show().Forget();
    }
}
