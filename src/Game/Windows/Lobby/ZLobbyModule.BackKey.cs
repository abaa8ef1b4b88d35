using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Escape goes one step back: it closes the top window, leaves a part of the Mission page, and at last asks whether to quit.
public sealed partial class ZLobbyModule : IUpdateHandler
{
    private const long QuitTitle = 800000077, QuitMessage = 800000086;

    /// <summary>Windows that belong to a page: there is nothing to go back to.</summary>
    private static readonly HashSet<string> _pageWindows = [ZDefine.WINDOW_HANGAR_MAIN_MENU, ZDefine.WINDOW_MALL];

    /// <summary>Windows that end by themselves.</summary>
    private static readonly HashSet<string> _lastingWindows = [ZDefine.WINDOW_ANNOUNCE, ZDefine.WINDOW_PVP_GROUPING];

    public void OnUpdateManaged()
    {
        // What holds the pointer holds this key too.
        if (Input.WentDown(Key.Escape) && !IsBusy && GameTools.IsGuideFinished())
            AndroidBack().Forget(nameof(AndroidBack));
    }

    private async Task AndroidBack()
    {
        if (TooltipManager.Instance is { IsWindowShown: true } explanation)
        {
            await explanation.HideWindowTooltip();
        }
        else if (UIWindowManager.Instance?.TopWindow is not { } window)
        {
            if (_lobbyPageController.CurrentPageIndex != (int)LobbyPage.Mission || _lobbyPageController.IsLobbyMissionPageMenuActive((int)LobbyPage.Mission))
                AndroidQuitConfirmWindow();
        }
        else if (_pageWindows.Contains(window.WindowName))
        {
            AndroidQuitConfirmWindow();
        }
        else if (window.WindowName == ZDefine.WINDOW_TRYOUT)
        {
            await UIPageButtonBar.Instance!.GoPage((int)LobbyPage.Mission, preload: true, showFadeEffect: true); // it lies over another scene
        }
        else if (window is UIMessageWindow question)
        {
            await question.GoBack(); // whoever has asked may wait for an answer
        }
        else if (!_lastingWindows.Contains(window.WindowName))
        {
            window.InvokeOnFocus = true;
            TooltipManager.Instance?.HideWindowTooltip();
            await window.DoClose();
        }
    }

    private static void AndroidQuitConfirmWindow() => ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
    {
        DisplayStyle = UIMessageWindow.DisplayStyle.Warning,
        ButtonMode = UIMessageWindow.ButtonMode.YesNo,
        Title = LocalizationManager.Get(QuitTitle),
        Msg = LocalizationManager.Get(QuitMessage),
        ActionConfirm = AndroidQuit,
    });

    private static void AndroidQuit()
    {
        AudioManager.CleanUp();
        AudioManager.StopMusic();
        AudioManager.StopMusic(isSubChannel: true);
        GameLoop.Quit();
    }
}
