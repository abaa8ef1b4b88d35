using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Escape goes one step back: the top window knows where that is; where there is none the player is asked whether to quit.
public sealed partial class ZLobbyModule : IUpdateHandler
{
    private const long QuitTitle = 800000077, QuitMessage = 800000086;

    /// <summary>Whose Escape came while it opened, or while a request held everything. It counts afterwards, if that window is still the one.</summary>
    private UIGenericWindow? _left;

    public void OnUpdateManaged()
    {
        bool isPressed = Input.WentDown(Key.Escape);
        if (!isPressed && _left == null)
            return;
        if (HoldsPointer)
        {
            _left = isPressed ? UIWindowManager.Instance?.NextTopWindow : _left;
            return;
        }

        bool isMeant = isPressed || _left == UIWindowManager.Instance?.TopWindow;
        _left = null;
        if (isMeant && !IsBusy && GameTools.IsGuideFinished())
            AndroidBack().Forget(nameof(AndroidBack));
    }

    private async Task AndroidBack()
    {
        if (TooltipManager.Instance is { IsWindowShown: true } explanation)
        {
            await explanation.HideWindowTooltip();
        }
        else if (UIWindowManager.Instance?.TopWindow is { } window)
        {
            await window.GoBack();
        }
        else if (_lobbyPageController.CurrentPageIndex != (int)LobbyPage.Mission || _lobbyPageController.IsLobbyMissionPageMenuActive((int)LobbyPage.Mission))
        {
            AndroidQuitConfirmWindow();
        }
    }

    /// <summary>For windows that belong to a page, too: there is nothing else to go back to.</summary>
    public static void AndroidQuitConfirmWindow() => ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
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
