using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows.Lobby;

namespace Zentor.Game.App;

public sealed partial class ZLobbyModule
{
    private const string PageKey = "Shortcut.Page";

    /// <summary>What each page finds when somebody sent the player there; for any other page it must go.</summary>
    private static readonly (LobbyPage Page, string Key)[] _shortcuts =
    [
        (LobbyPage.Base, "Shortcut.Base.Page"),
        (LobbyPage.Mission, "Shortcut.Mission.Page"),
        (LobbyPage.Mission, "Shortcut.Mission.Page.Cache"),
        (LobbyPage.Mission, "Shortcut.Activity.Detail.ID"),
        (LobbyPage.Shop, "Shortcut.Mall.Page"),
        (LobbyPage.Shop, "Shortcut.Mall.Gacha.ID"),
        (LobbyPage.Shop, "Shortcut.Mall.Shop.Setting.ID"),
    ];

    /// <summary>Seconds of game time between two looks at what time has changed.</summary>
    private const double UpdatePeriod = 60;

    [FromTemplate(Optional = true)] private readonly SoundClip? _music = null;

    public override Task OnLoad => LoadPipeline();

    public override Task OnUnload => UnloadPipeline();

    public override void OnLoaded() => Enter().Forget(nameof(ZLobbyModule));

    /// <summary>-1 when nobody asks for a page.</summary>
    public static int GetShortcutPage() => GameData.GetData(PageKey, -1);

    public int GetInitPageIndex() => GetShortcutPage() is >= 0 and var page ? page : (int)_defaultInitPageIndex;

    public static void ClearShortCutSettings()
    {
        var page = (LobbyPage)GameData.GetAndRemoveData(PageKey, -1);
        foreach ((LobbyPage owner, string key) in _shortcuts)
            if (owner != page)
                GameData.RemoveData(key);
    }

    private async Task LoadPipeline()
    {
        if (await HasToDownload())
            return; // the game is on its way elsewhere
        await _lobbyPageController.LoadPage(GetInitPageIndex());
        AutoPlayerUpdate().Forget(nameof(AutoPlayerUpdate));
    }

    /// <summary>A player who has just flown must not lose the lobby to a content server that doesn't answer.</summary>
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
            ZClient.Instance?.GetPlayerUpdate().Forget(nameof(ZClient.GetPlayerUpdate));
        }
    }

    private async Task Enter()
    {
        ZDayChangedNotifier.Instance.StartAlarm();
        AudioManager.PlayMusic(_music);
        int page = GetInitPageIndex();
        ClearShortCutSettings();
        UIZoomIn();
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT);
        await UIPageButtonBar.Instance!.GoPage(page, preload: false, showFadeEffect: false);
    }

    private static Task UnloadPipeline()
    {
        AudioManager.StopMusic();
        AudioManager.StopMusic(isSubChannel: true);
        return GameTools.TryUnloadScene();
    }
}
