using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using Zentor.Core;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>The game's window. It runs the frames, reads the player's hands and shows the picture.</summary>
public sealed unsafe class DesktopWindow : IDisposable
{
    /// <summary>
    /// Where the processor draws: seconds without input after which the game runs at <see cref="UnwatchedRate"/> to save power.
    /// </summary>
    private const double Unwatched = 60;

    /// <summary>Frames a second then. The next input is noticed at once.</summary>
    private const int UnwatchedRate = 10;

    /// <summary>Seconds between two drawn frames then.</summary>
    private const double UnwatchedPause = 0.5;

    /// <summary>Seconds without input after which nobody sits there any more.</summary>
    private const double Deserted = 300;

    /// <summary>Seconds between two drawn frames then.</summary>
    private const double DesertedPause = 2;

    private readonly InputReader _input;
    private readonly WindowPlace _place;
    private readonly DesktopWatch _watch;
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly bool _followsMonitor;
    private SDL_Window* _window;
    private SDL_GLContextState* _context;
    private double _touched;
    private double _drawn;
    private bool _awaitsPicture;
    private bool _hidesPointer;

    /// <param name="width">In pixels; 0 for as large as the monitor allows.</param>
    /// <param name="still">For single pictures: the highest quality also where the processor draws.</param>
    /// <exception cref="WindowException">There is no display, or it can't draw in three dimensions.</exception>
    public DesktopWindow(string title, int width = 0, int height = 0, bool hidden = false, bool still = false)
    {
        FreeBlocks.KeepFew();
        if (!FindDisplay())
        {
            string name = Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 } wayland ? wayland
                : Environment.GetEnvironmentVariable("DISPLAY") ?? "";
            throw new WindowException(!OperatingSystem.IsLinux() ? SDL_GetError() ?? ""
                : name == "" ? "there is no display to open a window on (DISPLAY is not set)"
                : $"the display {name} does not answer");
        }

        RefusedRequests.Outlive();
        SwallowedPresses.Report();
        _followsMonitor = width <= 0 || height <= 0;
        if (_followsMonitor)
            (width, height) = WindowPlace.SizeOn(SDL_GetPrimaryDisplay());
        Open(title, width, height, smooth: false);
        if (DesktopGraphics.IsSoftware)
        {
            Engine.Graphics.Quality = still ? Quality.High : Quality.Medium;
        }
        else
        {
            // Smooth edges cost a graphics card nothing. But only an open window tells whether there is a card, and they must be
            // asked for before opening: open it again, which takes a few milliseconds.
            Close();
            Open(title, width, height, smooth: true);
        }

        SDL_GL_SetSwapInterval(hidden ? 0 : 1); // no picture is torn
        _awaitsPicture = !hidden;
        Clipboard.Writer = static text => SDL_SetClipboardText(text);
        Clipboard.Reader = static () => SDL_GetClipboardText() ?? "";
        Graphics = new DesktopGraphics(_window);
        _input = new InputReader(_window, Graphics);
        _place = new WindowPlace(_window);
        _watch = new DesktopWatch();
        Engine.Graphics.Device = Graphics;
        GameLoop.Add(Phase.Show, Show);
    }

    public DesktopGraphics Graphics { get; }

    /// <summary>Tools that play faster than real time switch it off for frames of which they keep no picture.</summary>
    public bool Draws { get; set; } = true;

    /// <summary>Whether mouse and keyboard are read. Off while a script plays.</summary>
    public bool Listens { get; set; } = true;

    /// <summary>Sets the picture that the system shows for the window where it lists programs.</summary>
    public void SetIcon(Sprite picture)
    {
        int x = (int)picture.Source.Min.X, y = (int)picture.Source.Min.Y;
        int width = (int)picture.Source.Width, height = (int)picture.Source.Height;
        byte[] pixels = new byte[width * height * 4], all = picture.Texture.Pixels!;
        for (int row = 0; row < height; row++)
            all.AsSpan(((y + row) * picture.Texture.Width + x) * 4, width * 4).CopyTo(pixels.AsSpan(row * width * 4));
        for (int i = 0; i < pixels.Length; i++)
            if (i % 4 != 3 && pixels[i | 3] is > 0 and var opacity)
                pixels[i] = (byte)Math.Min(255, pixels[i] * 255 / opacity); // systems want the plain colour

        fixed (byte* first = pixels)
        {
            SDL_Surface* icon = SDL_CreateSurfaceFrom(width, height, SDL_PIXELFORMAT_RGBA32, (nint)first, width * 4);
            SDL_SetWindowIcon(_window, icon);
            SDL_DestroySurface(icon);
        }
    }

    /// <summary>Runs frames by the clock until the player closes the window, the game quits or there is nothing more to see.</summary>
    /// <param name="step">Runs one frame; gets the seconds since the last one.</param>
    public void Run(Action<double> step, Func<bool>? isOver = null)
    {
        _touched = _clock.Elapsed.TotalSeconds;
        double nextTidying = 0;
        var frames = new FrameClock(TimeProvider.System);
        Graphics.RunsByClock = true;
        while (!GameLoop.IsQuitting && isOver?.Invoke() != true)
        {
            double now = _clock.Elapsed.TotalSeconds;
            step(frames.Next());
            bool isWatched = IsWatched(now);
            if (!isWatched && now >= nextTidying)
            {
                nextTidying = now + Unwatched;
                TidyUp();
            }

            if (isWatched)
                WaitUntil(now + 1.0 / Engine.Graphics.FrameRate - Margin);
            else if (now + 1.0 / UnwatchedRate - _clock.Elapsed.TotalSeconds is > 0 and var left)
                SDL_WaitEventTimeout(null, (int)(left * 1000));
        }
    }

    /// <summary>Runs one frame: reads mouse and keyboard, then steps the loop.</summary>
    public void Step(GameLoop loop, double seconds)
    {
        SDL_Event what;
        while (SDL_PollEvent(&what))
        {
            Take(what);
            if (what.Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP && SDL_HasEvent(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN))
                break; // the next press waits for a frame, to meet what this click has changed
            if (what.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST)
                break; // a text field keeps its unfinished word in a frame without the focus, which may be back already
        }

        _input.EndFrame();
        loop.Step(seconds);
        if (_hidesPointer != Pointers.IsHidden)
        {
            _hidesPointer = Pointers.IsHidden;
            _ = _hidesPointer ? SDL_HideCursor() : SDL_ShowCursor();
        }

        if (Input.Events.Count > 0 || Pointers.IsAnyDown || Engine.Graphics.IsWatched)
            _touched = _clock.Elapsed.TotalSeconds;
        Engine.Graphics.IsWatched = false;
        if (Input.WentDown(Key.F11))
            _place.FillOrGiveBack();
        if (Listens)
            _input.FollowField();
    }

    public void Dispose()
    {
        GameLoop.Remove(Phase.Show, Show);
        Engine.Graphics.Device = null;
        DesktopGraphics.IsOpen = false;
        Close();
        _watch.Dispose();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Tells the library how the game likes to be treated, and whether there is a display.</summary>
    internal static bool FindDisplay()
    {
        SDL_SetAppMetadata("Zentor", Device.Version, "Zentor");
        SDL_SetLogPriorities(SDL_LogPriority.SDL_LOG_PRIORITY_CRITICAL); // the terminal is for the game's own messages
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8); // the program has its own
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8); // the desktop would flicker when the game comes and goes
        SDL_SetHint(SDL_HINT_VIDEO_X11_NODIRECTCOLOR, "1"u8); // the whole screen would get a colour table of the game's with each focus
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8); // with it a quick tap comes twice where the desktop looks at each click first
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8); // the click that turns to the game counts in it
        // Asked for nothing, the library would take the whole screen from a console without a display.
        // And on older Wayland desktops it would choose Xwayland: there the picture is blurred at scales like 1.5,
        // and nobody tells a flight that the desktop's overview lies over it.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")) ? "x11"u8
                : HasTitle() ? "wayland,x11"u8
                : "x11,wayland"u8);
        return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>On GNOME each program draws the title bar of its Wayland window, with the help of a library.</summary>
    internal static bool DrawsTitle => Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP")?.Contains("GNOME") == true;

    /// <summary>
    /// Whether a Wayland window has a title bar to move and close it by. The library's plugins draw it.
    /// They lie beside it, and may be missing.
    /// </summary>
    private static bool HasTitle() =>
        !DrawsTitle || NativeLibrary.TryLoad("libdecor-0.so.0", out _)
            && File.ReadLines("/proc/self/maps") // tells where each library lies
                .Any(static line => line.Contains("/libdecor-0.") && Directory.Exists(line[line.IndexOf('/')..line.LastIndexOf("-0.")]));

    private void Open(string title, int width, int height, bool smooth)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLEBUFFERS, smooth ? 1 : 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, smooth ? 4 : 0);
        SDL_WindowFlags kind = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_RESIZABLE;
        if (_followsMonitor)
            kind |= SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY; // tools want pictures of the size that they name
        _window = SDL_CreateWindow(title, width, height, kind);
        _context = _window == null ? null : SDL_GL_CreateContext(_window);
        if (_context == null)
        {
            string reason = SDL_GetError() ?? "";
            Close();
            if (smooth)
            {
                Open(title, width, height, smooth: false); // not every card has them
                return;
            }

            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new WindowException($"no window could be opened, the display offers no OpenGL 3.3: {reason}");
        }

        Gl.Load();
        string renderer = Marshal.PtrToStringUTF8((nint)Gl.GetString(Gl.Renderer)) ?? "";
        DesktopGraphics.IsSoftware = OperatingSystem.IsLinux()
            && (renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("Software"));
        WindowPlace.Centre(_window, SDL_GetPrimaryDisplay(), mayShrink: _followsMonitor);
    }

    private void Close()
    {
        if (_context != null)
            SDL_GL_DestroyContext(_context);
        if (_window != null)
            SDL_DestroyWindow(_window);
        _context = null;
        _window = null;
    }

    private void Take(in SDL_Event what)
    {
        if (Listens)
            _input.Take(what);
        switch (what.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                GameLoop.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Graphics.Resize();
                _input.Slip();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                Graphics.DrawAnew();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !what.adevice.recording:
                DesktopSound.TellLoss(what.adevice.which);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when Listens:
                Device.TellFocus(what.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                _touched = _clock.Elapsed.TotalSeconds;
                break;
            // Its former size is too large, if the monitor has changed meanwhile.
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_RESTORED when _followsMonitor:
                if (what.Type == SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN)
                    _place.GiveBack();
                _place.FollowMonitor(hasChanged: false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED
                or (>= SDL_EventType.SDL_EVENT_DISPLAY_FIRST and <= SDL_EventType.SDL_EVENT_DISPLAY_LAST) when _followsMonitor:
                _place.FollowMonitor();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_ENTER when _place.IsTooLarge:
                _place.FollowMonitor(); // window managers don't resize what is being dragged: now it was let go
                break;
        }
    }

    /// <summary>Frees memory while the player is away: it takes as long as a few frames.</summary>
    private static void TidyUp()
    {
        while (DeviceTexture.FreeUnseen()) { }

        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false); // a blocking one would interrupt the music
        FreeBlocks.GiveBack();
    }

    /// <summary>
    /// Seconds by which a frame starts early where the card waits for the
    /// monitor: a late one would miss the monitor's next picture.
    /// </summary>
    private static double Margin => DesktopGraphics.IsSoftware ? 0 : 0.0005;

    /// <summary>Nobody can see the window. Tools take its pictures all the same.</summary>
    private bool IsCovered =>
        Graphics.RunsByClock && !_awaitsPicture
        && (SDL_GetWindowFlags(_window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) != 0;

    /// <summary>Some Wayland desktops don't tell that a window is minimised or covered. They only leave its pictures lying.</summary>
    private bool IsForgotten =>
        Graphics.RunsByClock && Graphics.WaitedInVain > 1
        && (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0 && SDL_GetCurrentVideoDriver() == "wayland";

    private bool IsWatched(double now) =>
        !IsCovered && !IsForgotten && (!DesktopGraphics.IsSoftware || !Graphics.RunsByClock || now - _touched < Unwatched);

    private void Show()
    {
        double now = _clock.Elapsed.TotalSeconds;
        if (!Draws || IsCovered || !IsWatched(now) && now - _drawn < (now - _touched < Deserted ? UnwatchedPause : DesertedPause))
            return;
        _drawn = now;
        if (_awaitsPicture)
        {
            int width, height;
            SDL_GetWindowSize(_window, &width, &height);
            SDL_ShowWindow(_window); // only now, so that the player never sees an empty window
            if (!_followsMonitor)
            {
                // Desktops cut it to the monitor, but tools want pictures of the size that they name.
                SDL_SetWindowSize(_window, width, height);
                SDL_SyncWindow(_window);
            }

            Graphics.Resize(); // some desktops give it another size
        }

        Graphics.Draw(Engine.Graphics.Views, Engine.Graphics.Ui);
        if (_awaitsPicture)
            Log.Info("[Window] first picture");
        _awaitsPicture = false;
    }

    /// <summary>
    /// Sleeps, but is awake for the last bit: where other programs are busy, too, the system wakes a sleeper milliseconds late.
    /// </summary>
    private void WaitUntil(double time)
    {
        if (time - _clock.Elapsed.TotalSeconds is > 0 and var left)
            SDL_DelayPrecise((ulong)(left * 1e9));
    }
}
