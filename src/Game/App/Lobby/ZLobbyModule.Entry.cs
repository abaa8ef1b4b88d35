using Zentor.Core;
using Zentor.Engine;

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

    public override Task OnLoad => _lobbyPageController.LoadPage(GetInitPageIndex());

    public override Task OnUnload => GameTools.TryUnloadScene();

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

    private async Task Enter()
    {
        int page = GetInitPageIndex();
        ClearShortCutSettings();
        UIZoomIn();
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT);
        await MoveToPage(page, preload: false, showFadeEffect: false);
    }
}
