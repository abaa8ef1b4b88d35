using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The noticeboard: all events of today. Closing it leads back to the war room.</summary>
public sealed class UIActivityWindow : UIGenericWindow
{
    private const long NothingTitle = 800400250, NothingMessage = 800400251;

    [FromTemplate] private readonly UIActivityTesselGridAdapter _gridAdapter = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;

    /// <summary>As high as two posters, or as one with a word of what comes next.</summary>
    [FromTemplate] private readonly SceneObject _board = null!;

    [FromTemplate] private readonly SceneObject _next = null!;
    [FromTemplate] private readonly float _heightOfOne = 0;

    private float _height;
    private int _refreshes; // a slower answer must not replace a newer one

    /// <summary>Opens the details of an event, with its board if it has one.</summary>
    public static Task<UIActivityDetailWindow?> OpenDetails(ZActivityData data) => UIWindowManager.Instance!.OpenWindow<UIActivityDetailWindow>(
        ZContentManager.Assets.GetActivity(data.DesignID).type == ZActivityContent.DetailType.Simple_LeaderBoard ? ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE_LEADERBOARD : ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE,
        window => window.Init(data));

    /// <summary>Asks what is on. To be awaited before the window is seen.</summary>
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
        _gridAdapter.SetNewData([.. open.Select(activity => new ZActivityGridItemData { ActivityData = activity, OnClick = item => OpenDetails(item.ActivityData).Forget() })]);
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
            if (args is ZentorEventWindowClosedArgs { WindowName: ZDefine.WINDOW_ACTIVITY_WINDOW_SIMPLE }) // a sweep may have emptied its chests
                RefreshIfSeen();
        }, this);
    }

    protected override void OnWindowDestroy() => GameEventManager.UnregisterEvent(this);

    /// <summary>Somebody may have sent the player to one of them.</summary>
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
