using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The lobby's Base page: six buildings, each of which opens a window for pilots and crew.</summary>
public sealed class UILobbyBarPage : IUILobbyPageBase
{
    public enum UISubPageType
    {
        LeaderTraining,
        TechCenter,
        WingmanTraining,
        Bar,
        Expedition,
        LegendaryBar,
    }

    [FromTemplate] private readonly UIButton _btnLeaderTraining = null!;
    [FromTemplate] private readonly UIButton _btnTechCenter = null!;
    [FromTemplate] private readonly UIButton _btnWingmanTraining = null!;
    [FromTemplate] private readonly UIButton _btnBar = null!;
    [FromTemplate] private readonly UIButton _btnExpedition = null!;
    [FromTemplate] private readonly UIButton _btnLegendaryBar = null!;
    [FromTemplate] private readonly UIText _textNews = null!;
    [FromTemplate] private readonly TimelineController _effectController = null!;

    /// <summary>Locks of the buildings that open later.</summary>
    [FromTemplate] private readonly UISystemLocker[] _lockers = null!;

    protected override void OnAwake()
    {
        Bind(_btnLeaderTraining, UISubPageType.LeaderTraining);
        Bind(_btnTechCenter, UISubPageType.TechCenter);
        Bind(_btnWingmanTraining, UISubPageType.WingmanTraining);
        Bind(_btnBar, UISubPageType.Bar);
        Bind(_btnExpedition, UISubPageType.Expedition, "Button Expedition On Click");
        Bind(_btnLegendaryBar, UISubPageType.LegendaryBar, "Button LegendaryBar On Click");
        this.Listen(EGameEvent.WINDOW_CLOSED, ShowNews); // the window may have used up what the text is about
    }

    protected override Task OnPreload()
    {
        Log.Info("UILobbyBarPage, OnPreload");
        return Task.WhenAll(GameTools.TryUnloadScene(), _effectController.Init()); // on the first visit the houses wait unseen, too
    }

    protected override void OnShow()
    {
        ShowNews();
        ShowPage().Forget();
    }

    private void ShowNews() => _textNews.TextID = GetNews();

    /// <summary>Text for the most important thing that the player can do here.</summary>
    private static long GetNews()
    {
        const long Nothing = 810012001, CrewIsBack = 810012010, DrinkWaits = 810012011, NewFaces = 810012012;
        if (ZClient.Account is not { } account)
            return Nothing;
        long now = ZClient.Instance!.ServerTime;
        return ZUtility.GetUnitsOnErrands(onlyBack: true).Count > 0 ? CrewIsBack
            : !ZUtility.HasTutorialPilot() ? NewFaces // the first pilot joins before there are any free drinks
            : account.AffectionLeft(ZentorDocument.Instance!) == 0 ? Nothing // all guests have their last star
            : account.BarFreeShotRefreshDate <= now && account.BarFreeShot < ZentorDocument.Instance!.GameConfigs.MaxWineTicket ? DrinkWaits
            : account.BarWingmanRefreshDate <= now ? NewFaces
            : Nothing;
    }

    private async Task ShowPage()
    {
        // After a defeat the player may have chosen to go straight to one of the windows.
        var asked = (UISubPageType)GameData.GetAndRemoveData(ZDefine.KEY_SHORTCUT_BASE_PAGE, -1);
        if (Enum.IsDefined(asked))
            await Open(asked);
        await _effectController.SetAsFirstFrame("show"); // or the houses would flash up
        await _effectController.Play("show");
        foreach (UISystemLocker locker in _lockers)
            locker.TryPlayUnlock().Forget();
    }

    private static void Bind(UIButton button, UISubPageType page, string? log = null) => button.Click.Add(async () =>
    {
        if (log != null)
            Log.Info(log);
        if (ZLobbyModule.Instance is { } lobby)
            await lobby.InTheDark(() => Open(page));
    });

    private static async Task Open(UISubPageType page)
    {
        string name = page switch
        {
            UISubPageType.LeaderTraining => ZDefine.WINDOW_LEADER_TRAINING,
            UISubPageType.TechCenter => ZDefine.WINDOW_TECH,
            UISubPageType.WingmanTraining => ZDefine.WINDOW_PILOT_TRAINING,
            UISubPageType.Bar => ZDefine.WINDOW_BAR,
            UISubPageType.Expedition => ZDefine.WINDOW_DEPLOYMENT,
            _ => ZDefine.WINDOW_BAR_LEGENDARY,
        };
        if (UIWindowManager.Instance is not { } manager)
            return;
        if (await manager.OpenWindow<UIGenericWindow>(name, FillAhead) is UIBarWindow bar)
            await Wait.While(() => bar.IsInitializing, bar.Destroyed);
    }

    /// <summary>Fills the window's lists before it is shown.</summary>
    private static Task FillAhead(UIGenericWindow window) => window switch
    {
        UIPilotTraining training => training.Init(),
        UIBarLegendaryWindow legends => legends.InitBarLegendary(),
        UIDeploymentWindow dispatch => dispatch.InitDeploymentInfo(),
        _ => Task.CompletedTask,
    };
}
