using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

public sealed partial class ZLobbyModule
{
    /// <summary>Keys in the game data that tell a page what to open. They are removed when another page opens.</summary>
    private static readonly (LobbyPage Page, string Key)[] _shortcuts =
    [
        (LobbyPage.Base, ZDefine.KEY_SHORTCUT_BASE_PAGE),
        (LobbyPage.Mission, ZDefine.KEY_SHORTCUT_MISSION_PAGE),
        (LobbyPage.Mission, ZDefine.KEY_SHORTCUT_MISSION_PAGE_CACHE),
        (LobbyPage.Mission, ZDefine.KEY_SHORTCUT_ACTIVITY_DETAIL_ID),
        (LobbyPage.Shop, ZDefine.KEY_SHORTCUT_MALL_PAGE),
        (LobbyPage.Shop, ZDefine.KEY_SHORTCUT_MALL_GACHA_ID),
        (LobbyPage.Shop, ZDefine.KEY_SHORTCUT_MALL_SHOP_SETTING_ID),
    ];

    /// <summary>Seconds of game time between two updates of the player's state.</summary>
    private const double UpdatePeriod = 60;

    /// <summary>Step of the tutorial in which the player chooses a name.</summary>
    private const int SignedOn = 20;

    /// <summary>
    /// Seconds after which the lobby is shown even if the guide hasn't started, or the next window isn't there. If slow servers are the
    /// reason, the sign of <see cref="Services.NetworkConnecting"/> must lie over it by then: an empty page would look broken.
    /// </summary>
    private const double LongestUnseen = 5;

    /// <summary>Seconds of rest between the last lesson and the lobby's news.</summary>
    private const float AfterLessons = 0.3f;

    [FromTemplate(Optional = true)] private readonly SoundClip? _music = null;

    /// <summary>Guide of the tutorial. It starts each time that the lobby opens, until the player has finished it.</summary>
    [FromTemplate] private readonly string _tutorialGuideUnitName = "";

    /// <summary>Hides the lobby from new players who have no name yet.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _unseen = null;

    /// <summary>Darkens the lobby between two windows with news.</summary>
    [FromTemplate(Optional = true)] private readonly UIImage? _betweenNews = null;

    private bool _isLeftForContent;

    public override Task OnLoad => LoadPipeline();

    public override Task OnUnload => UnloadPipeline();

    public override void OnLoaded()
    {
        if (!_isLeftForContent)
            Enter().Forget();
    }

    /// <summary>Index of the page to open; -1 for none.</summary>
    public static int GetShortcutPage() => GameData.GetData(ZDefine.KEY_SHORTCUT_PAGE, -1);

    public int GetInitPageIndex() => GetShortcutPage() is >= 0 and var page ? page : (int)_defaultInitPageIndex;

    public static void ClearShortCutSettings()
    {
        var page = (LobbyPage)GameData.GetAndRemoveData(ZDefine.KEY_SHORTCUT_PAGE, -1);
        foreach ((LobbyPage owner, string key) in _shortcuts)
            if (owner != page)
                GameData.RemoveData(key);
    }

    private async Task LoadPipeline()
    {
        _isLeftForContent = await HasToDownload();
        if (_isLeftForContent)
            return;
        if (!GameData.HasData(ZDefine.KEY_NOTIFICATION_CHECK_ONCE_DONE))
        {
            GameData.SetData(ZDefine.KEY_NOTIFICATION_CHECK_ONCE_DONE, true);
            UIOptionNoticeWindow.RegisterAll().Forget();
        }

        await _lobbyPageController.LoadPage(GetInitPageIndex());
        AutoPlayerUpdate().Forget();
    }

    /// <summary>Checks for new content. If the content server doesn't answer, the lobby opens all the same.</summary>
    private static async Task<bool> HasToDownload()
    {
        try
        {
            return await ZUtility.WillDownloadContent();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "check for new content");
            return false;
        }
    }

    private async Task AutoPlayerUpdate()
    {
        while (true)
        {
            await Wait.Seconds(UpdatePeriod, Destroyed);
            await Wait.While(() => NetworkConnecting.Instance is { TakesClicks: true }, Destroyed);
            ZClient.Instance?.GetPlayerUpdate().Forget();
        }
    }

    private async Task Enter()
    {
        ZDayChangedNotifier.Instance.StartAlarm();
        AudioManager.PlayMusic(_music);
        int page = GetInitPageIndex();
        ClearShortCutSettings();
        GameData.RemoveData(ZDefine.KEY_GAME_STAGE_TRYOUT_ID);
        GameData.RemoveData(ZDefine.KEY_TRYOUT_TEST_MODE);
        bool isNew = ZClient.Account?.Tutorial_Steps < SignedOn;
        _unseen?.SetActive(isNew);
        if (LeadsToWindow(page))
            ShowWithWindow(page).Forget();
        UIZoomIn();
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT);
        // A tap just before may still hold the lock. Without waiting, the change of pages would be refused and the lobby would stay empty.
        await Wait.While(() => ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE), Destroyed);
        await UIPageButtonBar.Instance!.GoPage(page, preload: false, showFadeEffect: false);
        await Wait.Frames(2, Destroyed);
        if (!GameTools.IsGuideFinished())
        {
            await CheckSystemUnlocked();
            entry.Dispose(); // windows wait for this lock
            if (isNew)
                ShowAfterSigningOn().Forget();
            if (_tutorialGuideUnitName.Length > 0)
                await GuideManager.Instance!.Run(_tutorialGuideUnitName);
            if (!GameTools.IsGuideFinished())
                return;
            using ZMonitor.Lockable again = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_LOBBY_INIT, Destroyed);
            // A tap on the last letter may open a window, which would cover the news.
            await GuideLobby.WaitAtRest(() => false, AfterLessons, Destroyed);
            await ShowNews();
            return;
        }

        await ShowNews();
    }

    private async Task ShowNews()
    {
        await Wait.While(() => IsBusy || IsCovered, Destroyed); // the way back opens its window first, and an early tab its page
        Task news = TellNews();
        DarkenBetween(news).Forget();
        await news;
    }

    private async Task TellNews()
    {
        GameData.SetData(ZDefine.KEY_GAME_SKIP_RESOURCE_CHECK, true); // the resource bar counts all gains together at the end
        try
        {
            if (await UIDailyWindow.Do_ShowLoginRewardWindow(0) is { } calendar)
            {
                await calendar.WaitFinish();
                calendar.Destroyed.ThrowIfCancellationRequested(); // the lobby was closed meanwhile, and the next one goes on
            }

            await ShowADRewardReceived();
            await ShowAsOne(async () =>
            {
                // What is only asked for is on its way together: a server far away takes long for each answer.
                UIActivityADWindow.AskAhead();
                Task<NetPVPInfoAck> arena = ZClient.Instance!.GetPVPInfo();
                try
                {
                    await ShowLeaderBoardReward();
                }
                finally
                {
                    await ReceivePVPReward(arena); // its answer may have paid chests, which the player must see
                }
            });
        }
        finally
        {
            GameData.RemoveData(ZDefine.KEY_GAME_SKIP_RESOURCE_CHECK);
            if (GameEventManager.HasInstance()) // the manager may be gone when the program ends
                new ZentorEventArgs(EGameEvent.UI_CHECK_PLAYER_RESOURCE_CHANGE).SendEvent();
        }

        await CheckSystemUnlocked();
        await UIActivityADWindow.TryShow(checkCondition: true);
    }

    /// <summary>
    /// Keeps the lobby dark from the first window to the last. Otherwise it would look as if there were no more, and take taps.
    /// </summary>
    private async Task DarkenBetween(Task news)
    {
        const float Seconds = 0.2f;
        bool IsQuiet() =>
            !news.IsCompleted && UIWindowManager.Instance?.TopWindow is not (UIDailyWindow or UIRewardWindow or UISystemUnlockedWindow);
        await Wait.While(IsQuiet, Destroyed);
        if (news.IsCompleted || _betweenNews == null)
            return;
        float dark = _betweenNews.Alpha;
        _betweenNews.Alpha = 0;
        _betweenNews.Object.SetActive(true);
        while (!news.IsCompleted)
        {
            _betweenNews.FadeTo(dark, Seconds);
            await Wait.While(() => !news.IsCompleted && !ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT), Destroyed);
            await _betweenNews.FadeTo(0, Seconds).Task;
            await Wait.While(IsQuiet, Destroyed); // a lock breaks in the light, which stays until more comes: often nothing does
        }

        _betweenNews.Object.SetActive(false);
        _betweenNews.Alpha = dark;
    }

    private async Task ShowAfterSigningOn()
    {
        double end = Time.RealNow + LongestUnseen;
        await Wait.Until(
            () => Time.RealNow > end || UIWindowManager.Instance?.IsWindowOpened(ZDefine.WINDOW_CREATE_ROLE) == true, Destroyed);
        _unseen?.SetActive(false);
    }

    /// <summary>
    /// True until the window is there to which a shortcut or the way home from a flight leads: the one from which the flight began, or
    /// after a defeat the one where the player wants to get stronger.
    /// </summary>
    private static bool LeadsToWindow(int page) => (LobbyPage)page switch
    {
        LobbyPage.Mission => UILobbyMissionPage.LeadsBack,
        LobbyPage.Base => GameData.HasData(ZDefine.KEY_SHORTCUT_BASE_PAGE) || UIWindowManager.Instance is { Opening: > 0 },
        _ => false,
    };

    /// <summary>Leaves the loading picture over the lobby until that window is there. Otherwise the page would flash up.</summary>
    private async Task ShowWithWindow(int page)
    {
        if (ModuleManager.Instance is not { } modules)
            return;
        modules.Loading = true; // it ended in this frame, so the picture hasn't begun to fade
        await WaitForWindow(page);
        modules.Loading = false;
    }

    private Task WaitForWindow(int page)
    {
        double end = Time.RealNow + LongestUnseen;
        return Wait.While(() => LeadsToWindow(page) && Time.RealNow < end, Destroyed);
    }

    /// <summary>Offers to change the name, once on each device.</summary>
    public static async Task ShowRenameWindow()
    {
        if (SaveManager.GetBool(ZDefine.KEY_FIRST_LOGIN))
            return;
        await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_PLAYER_RENAME);
        SaveManager.SetBool(ZDefine.KEY_FIRST_LOGIN, true);
    }

    /// <summary>Shows the systems that were unlocked since the last visit.</summary>
    public static async Task CheckSystemUnlocked()
    {
        foreach (CoreID system in ZClient.Account?.SystemUnlocks?.ToArray() ?? [])
            if (Instance is { } lobby && !ZUtility.SystemUnlockPlayed(system.ID, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW))
            {
                await Wait.While(() => lobby.IsBusy, lobby.Destroyed); // a page that is just opening would hide it
                await ZUtility.TryPlaySystemUnlockWindow(system.ID, waitFinish: true);
                // The next window would cover the lock that breaks now.
                await Wait.While(() => ZMonitor.Exist(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT), lobby.Destroyed);
            }
    }

    private static Task UnloadPipeline()
    {
        AudioManager.StopMusic();
        AudioManager.StopMusic(isSubChannel: true);
        GuideManager.Instance?.StopAll();
        return GameTools.TryUnloadScene();
    }
}
