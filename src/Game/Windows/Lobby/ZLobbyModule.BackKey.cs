using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Escape goes one step back. The top window decides what that is; without a window the game asks whether to quit. During the tutorial the
// key only presses the window's own button to close it, so that a step can't be skipped by it.
public sealed partial class ZLobbyModule : IUpdateHandler
{
    /// <summary>Title of the question whether to quit.</summary>
    public const long QuitTitle = ZDefine.LOCALIZATION_MESSAGE_WINDOW_DEFAULT_TITLE;

    private const long QuitMessage = ZDefine.LOCALIZATION_QUIT_GAME_MESSAGE;

    /// <summary>Seconds for which the key press is remembered while a window opens or a request runs.</summary>
    private const double BackKeyKept = 2;

    /// <summary>
    /// Seconds in which a further press still belongs to the one before. It closes windows, but never asks whether to quit.
    /// </summary>
    private const double QuickPress = 1;

    /// <summary>
    /// Locks that are held while news is on its way, the day's or what was bought. It would cover the question whether to quit.
    /// </summary>
    private static readonly string[] _news = [ZDefine.LOCKER_KEY_LOBBY_INIT, ZDefine.LOCKER_KEY_MALL_PURCHASE];

    private static readonly string[] _windowsWithNews =
    [
        nameof(UIDailyWindow), ZDefine.WINDOW_REWARD, ZDefine.WINDOW_CAMPAIGN_REWARD,
        nameof(UISystemUnlockedWindow), nameof(UIActivityADWindow),
    ];

    /// <summary>
    /// The page whose shortcut has led to the current one, and the part of it that was shown. Every change of pages clears it.
    /// </summary>
    internal (LobbyPage Page, UIHangarMainMenuWindow.UIPageType Part)? CameFrom { get; set; }

    /// <summary>True from the end of one piece of news until the next is there. What lies behind takes no taps then, either.</summary>
    internal bool IsBetweenNews =>
        _betweenNews is { Object.ActiveSelf: true } && UIWindowManager.Instance is { } windows
        && !Array.Exists(_windowsWithNews, windows.IsWindowOpened);

    private double _backKeyUntil;
    private double _pressedAt = double.MinValue;
    private bool _onlyCloses; // the last press doesn't ask whether to quit
    private UIGenericWindow? _backKeyFor; // null when a window is opening or closing

    public void OnUpdateManaged()
    {
        if (UIChat.Instance is { Object.ActiveSelf: true })
            return; // a conversation takes the key itself
        if (IsCovered || IsBetweenNews)
        {
            _backKeyUntil = 0; // the key would close a window that nobody has seen yet
            return;
        }

        bool pressed = Input.WentDown(Key.Escape);
        if (pressed)
        {
            _onlyCloses = Time.RealNow < _pressedAt + QuickPress;
            _pressedAt = Time.RealNow;
        }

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
            // Remembers the key when the lobby is only covered for a moment. Questions and films handle it themselves.
            if (pressed && (HoldsPointer || leaves))
            {
                _backKeyUntil = Time.RealNow + BackKeyKept;
                _backKeyFor = leaves || _blockMask.ActiveSelf || _maskOuter.ActiveSelf ? null : UIWindowManager.Instance?.TopWindow;
            }

            return;
        }

        // Not for a window that has opened meanwhile: the player didn't mean that one.
        bool kept = Time.RealNow < _backKeyUntil && UIWindowManager.Instance?.TopWindow is { } top && (_backKeyFor ?? top) == top;
        _backKeyUntil = 0;
        if (pressed || kept)
        {
            _onlyCloses |= !pressed && _backKeyFor == null; // the player hadn't seen yet what has come meanwhile
            AndroidBack().Forget();
        }
    }

    private async Task AndroidBack()
    {
        if (UIWindowManager.Instance?.TopWindow is UIFloatingWindow message)
            await message.Close(); // it would have gone by itself: the key was meant for what lies below
        if (ClickableMask.IsShown)
        {
            ClickableMask.Instance!.Leave();
        }
        else if (TooltipManager.Instance is { IsWindowShown: true } explanation)
        {
            await explanation.HideWindowTooltip();
        }
        else if (OpenMenu.GoBack())
        {
            AudioManager.PlaySound("panel-close");
        }
        else if (UIWindowManager.Instance?.TopWindow is { } window)
        {
            await window.PressEscape();
        }
        else if (CurrentPageIndex == (int)LobbyPage.Mission && !_lobbyPageController.IsLobbyMissionPageMenuActive((int)LobbyPage.Mission))
        {
            AudioManager.PlaySound("panel-close"); // the question itself has led back from the chapters to the menu
        }
        else if (CurrentPageIndex >= 0) // the first page would come in over the question, which no key could close then
        {
            LeavePage();
        }
    }

    /// <summary>
    /// One step back from a page of the lobby: to the page whose shortcut has led here.
    /// Who came by the tab has nothing to go back to, and is asked whether to quit.
    /// </summary>
    public static void LeavePage()
    {
        if (Instance is { CameFrom: { } before })
        {
            if (before.Page == LobbyPage.Hangar)
                GameData.SetData(UIHangarMainMenuWindow.FirstPageKey, (int)before.Part);
            AudioManager.PlaySound("panel-close");
            UIPageButtonBar.Instance!.GoPage((int)before.Page, preload: true, showFadeEffect: true).Forget();
        }
        else if (Instance is not { _onlyCloses: true } && !Array.Exists(_news, ZMonitor.Exist))
        {
            AndroidQuitConfirmWindow();
        }
    }

    /// <summary>Asks whether to quit.</summary>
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
