using SDL;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>Where the window lies on the desktop, and how large it is.</summary>
internal sealed unsafe class WindowPlace(SDL_Window* window)
{
    private SDL_Rect _beforeFilling;
    private bool _mayNotFit;

    /// <summary>For its monitor, when it was last looked at.</summary>
    public bool IsTooLarge { get; private set; }

    private bool FillsScreen => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;

    /// <summary>Without its frame.</summary>
    private SDL_Rect Now
    {
        get
        {
            SDL_Rect now;
            SDL_GetWindowPosition(window, &now.x, &now.y);
            SDL_GetWindowSize(window, &now.w, &now.h);
            return now;
        }
    }

    /// <summary>As large as the monitor allows. Title bar and panels need some of the height.</summary>
    public static (int Width, int Height) SizeOn(SDL_DisplayID display)
    {
        SDL_Rect monitor;
        float scale = SDL_GetDisplayBounds(display, &monitor)
            ? MathF.Min(1, MathF.Min(monitor.w / Screen.Width, monitor.h * 0.9f / Screen.Height)) : 0.5f;
        return ((int)(Screen.Width * scale), (int)(Screen.Height * scale));
    }

    /// <param name="mayShrink">Whether the window may give some of its height to the title bar.</param>
    public static void Centre(SDL_Window* window, SDL_DisplayID display, bool mayShrink = true)
    {
        int middle = (int)SDL_WINDOWPOS_CENTERED_DISPLAY(display);
        SDL_SetWindowPosition(window, middle, middle);
        if (mayShrink && OperatingSystem.IsWindows())
            CentreWithTitle(window, display);
    }

    /// <summary>Lets the window fill the screen, or not any more.</summary>
    public void FillOrGiveBack()
    {
        SDL_SyncWindow(window); // the desktop may still be busy with the last press
        bool fills = !FillsScreen;
        if (fills)
            _beforeFilling = Now;
        SDL_SetWindowFullscreen(window, fills);
    }

    /// <summary>Call it when the window no longer fills the screen: not every desktop gives it back its size and place.</summary>
    public void GiveBack()
    {
        SDL_Rect now = Now, before = _beforeFilling;
        _beforeFilling = default;
        if (before.w == 0)
            return; // the window manager's own key had filled the screen
        // The library that draws the title bar forgets it when a maximised or half-screen window comes back.
        // The window then reaches below the screen by the bar's height, each time further.
        // Where the desktop draws it, a larger window is right: a neighbour may have gone meanwhile.
        bool lacksTitle = DesktopWindow.DrawsTitle && SDL_GetCurrentVideoDriver() == "wayland" && now.w == before.w && now.h > before.h;
        // On X11 a half-screen window comes back as it was before it was one, and IceWM leaves the window as large as the screen.
        bool isOther = SDL_GetCurrentVideoDriver() == "x11" && !now.Equals(before)
            && (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) == 0;
        if (!lacksTitle && !isOther)
            return;
        SDL_SetWindowSize(window, before.w, before.h);
        SDL_SetWindowPosition(window, before.x, before.y);
        SDL_SyncWindow(window); // whether it still fits its monitor is looked at next
    }

    /// <summary>
    /// A monitor that got smaller, or a smaller one in its place, would show only a part of the window; one that has gone, nothing.
    /// </summary>
    /// <param name="hasChanged">
    /// False when only the window has: it fits, unless the monitor changed while it was maximised, minimised or filled the screen. On X11
    /// the library doesn't notice a monitor that gets larger, and the window would shrink each time.
    /// </param>
    public void FollowMonitor(bool hasChanged = true)
    {
        _mayNotFit |= hasChanged;
        if (!_mayNotFit || FillsScreen)
            return; // the system sees to a window that fills the screen
        _mayNotFit = (SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0;
        SDL_DisplayID display = SDL_GetDisplayForWindow(window);
        SDL_Rect monitor;
        if (SDL_GetDisplayUsableBounds(display, &monitor) && monitor.w == 0)
            display = SDL_GetPrimaryDisplay(); // the library still lists a monitor that was only switched off, but without room for windows
        if (!SDL_GetDisplayBounds(display, &monitor))
            return;
        SDL_Rect now = Now;
        int middleX = now.x + now.w / 2 - monitor.x, middleY = now.y + now.h / 2 - monitor.y;
        IsTooLarge = now.w > monitor.w || now.h > monitor.h;
        if (IsTooLarge)
        {
            (int width, int height) = SizeOn(display);
            SDL_SetWindowSize(window, width, height);
            Centre(window, display);
        }
        else if (middleX < 0 || middleY < 0 || middleX > monitor.w || middleY > monitor.h)
        {
            Centre(window, display);
        }
    }

    /// <summary>
    /// The library centres only what lies below the title bar. Between taskbar and upper edge of a laptop's screen that leaves too little
    /// room for the bar, and of all systems only Windows lets it lie above the screen.
    /// </summary>
    private static void CentreWithTitle(SDL_Window* window, SDL_DisplayID display)
    {
        SDL_Rect room;
        int top, left, bottom, right, width, height;
        if (!SDL_GetDisplayUsableBounds(display, &room) || !SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right))
            return;
        SDL_GetWindowSize(window, &width, &height);
        room.h -= top + bottom;
        if (height > room.h)
            SDL_SetWindowSize(window, width = (int)(room.h * Screen.Width / Screen.Height), height = room.h);
        SDL_SetWindowPosition(window, room.x + (room.w - width) / 2, room.y + top + (room.h - height) / 2);
    }
}
