using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Escape goes one step back: the top window knows where that is; where there is none the player is asked whether to quit.
// Until the tutorial is done it only stands for a tap on the window's own way out, so that it can't leave a lesson that the mouse can't.
public sealed partial class ZLobbyModule : IUpdateHandler
{
    /// <summary>Asks whether to end the game.</summary>
    public const long QuitTitle = 800000077;

    private const long QuitMessage = 800000086;

    /// <summary>For so many seconds the key is remembered while a window comes or a request runs.</summary>
    private const double BackKeyKept = 2;

    private double _backKeyUntil;
    private UIGenericWindow? _backKeyFor; // null for whatever is just coming or going

    public void OnUpdateManaged()
    {
        bool pressed = Input.WentDown(Key.Escape);
        if (pressed && !GameTools.IsGuideFinished())
        {
            if (TooltipManager.Instance is { IsWindowShown: true } explanation)
                explanation.HideWindowTooltip().Forget();
            else
                GuideWayBack.Take();
            return;
        }

        bool leaves = UIWindowManager.Instance?.TopWindow is { Closing: true };
        if (IsBusy || leaves)
        {
            // What covers the lobby for a moment doesn't swallow the key; what asks or shows something has its own use for it.
            if (pressed && (HoldsPointer || leaves))
                (_backKeyUntil, _backKeyFor) = (Time.RealNow + BackKeyKept, leaves || _blockMask.ActiveSelf || _maskOuter.ActiveSelf ? null : UIWindowManager.Instance?.TopWindow);
            return;
        }

        // A window that has come with the answer was not meant.
        bool kept = Time.RealNow < _backKeyUntil && UIWindowManager.Instance?.TopWindow is { } top && (_backKeyFor ?? top) == top;
        _backKeyUntil = 0;
        if (pressed || kept)
            AndroidBack().Forget();
    }

    private async Task AndroidBack()
    {
        if (ClickableMask.IsShown)
        {
            ClickableMask.Instance!.Leave();
        }
        else if (TooltipManager.Instance is { IsWindowShown: true } explanation)
        {
            await explanation.HideWindowTooltip();
        }
        else if (UIWindowManager.Instance?.TopWindow is { } window)
        {
            Task back = window.GoBack();
            if (!back.IsCompleted)
                AudioManager.PlaySound("panel-close"); // as its own button does
            await back;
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
