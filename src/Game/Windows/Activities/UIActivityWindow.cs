using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Lists all current events. Closing it leads back to the Mission page.</summary>
public sealed class UIActivityWindow : UIGenericWindow
{
    private const long
        NothingTitle = ZDefine.LOCALIZATION_ACTIVITY_NO_ACTIVITY_TITLE,
        NothingMessage = ZDefine.LOCALIZATION_ACTIVITY_NO_ACTIVITY_MESSAGE;

    [FromTemplate] private readonly UIActivityTesselGridAdapter _gridAdapter = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;

    /// <summary>
    /// The window's frame. The template gives its height for two events; with one event it is <see cref="_heightOfOne"/>.
    /// </summary>
    [FromTemplate] private readonly SceneObject _board = null!;

    [FromTemplate] private readonly float _heightOfOne = 0;

    /// <summary>The line below a single event.</summary>
    [FromTemplate] private readonly SceneObject _next = null!;

    private float _height;
    private int _refreshes; // counts the requests, so that a slow answer doesn't replace a newer one

    /// <summary>Opens the window of an event, with its leaderboard if it has one.</summary>
    public static Task<UIActivityDetailWindow?> OpenDetails(ZActivityData data) =>
        UIWindowManager.Instance!.OpenWindow<UIActivityDetailWindow>(
            ZContentManager.Assets.GetActivity(data.DesignID).type == ZActivityContent.DetailType.Simple_LeaderBoard
                ? ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE_LEADERBOARD
                : ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE,
            window => window.Init(data));

    /// <summary>Loads the events. Await it before the window is shown.</summary>
    public async Task Refresh()
    {
        int refresh = ++_refreshes;
        List<ZActivityData> open = await ZUtility.GetActivities(StageSubType.Activity);
        if (open.Count > 0)
            await ZUtility.UpdateStageStatus([.. open.SelectMany(activity => activity.Design!.ActivityType.StageEnable.ID)], 0);
        await Wait.Until(() => _gridAdapter.IsInitialized, Destroyed);
        if (refresh != _refreshes)
            return;
        if (open.Count == 0)
        {
            ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
            {
                DisplayStyle = UIMessageWindow.DisplayStyle.Warning,
                ButtonMode = UIMessageWindow.ButtonMode.Confirm,
                Title = LocalizationManager.Get(NothingTitle),
                Msg = LocalizationManager.Get(NothingMessage),
                ActionConfirm = () => GoBack().Forget(),
            });
            return;
        }

        _next.SetActive(open.Count == 1);
        _board.Rect.Height = open.Count == 1 ? _heightOfOne : _height;
        _gridAdapter.SetNewData([.. open.Select(activity => new ZActivityGridItemData
        {
            ActivityData = activity,
            IsUnlocked = true,
            OnClick = item => OpenDetails(item.ActivityData).Forget(),
        })]);
        _gridAdapter.ResetItems();
    }

    public override Task GoBack()
    {
        UILobbyMissionPage.Return(this);
        return Close();
    }

    protected override void OnWindowAwake()
    {
        _height = _board.Rect.Height;
        _btnClose.Click.Add(GoBack);
        this.Listen(EGameEvent.DAY_CHANGED, RefreshIfSeen);
        GameEventManager.RegisterEvent(EGameEvent.WINDOW_CLOSED, args =>
        {
            // The player may have used up the event's chests there.
            if (args is ZentorEventWindowClosedArgs { WindowName: ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE })
                RefreshIfSeen();
        }, this);
    }

    protected override void OnWindowDestroy() => GameEventManager.UnregisterEvent(this);

    /// <summary>Opens an event's window at once if the player was sent to it.</summary>
    protected override void OnOpened()
    {
        if (GameData.GetAndRemoveData<ZActivityData>(ZDefine.KEY_SHORTCUT_ACTIVITY_DETAIL_ID, null) is { } wanted)
            OpenDetails(wanted).Forget();
    }

    private void RefreshIfSeen()
    {
        if (IsRunning)
            Refresh().Forget();
    }
}
