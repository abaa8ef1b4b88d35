using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Zentor.Core;

namespace Zentor.Engine.Desktop;

/// <summary>The game's window. It runs the frames, reads the player's hands and shows the picture.</summary>
public sealed class DesktopWindow : IDisposable
{
    /// <summary>
    /// Where the processor draws: seconds without input after which the game runs at <see cref="UnwatchedRate"/> to save power.
    /// </summary>
    private const double Unwatched = 60;

    /// <summary>Frames a second then: enough to notice the next input.</summary>
    private const int UnwatchedRate = 10;

    /// <summary>Seconds between two drawn frames then.</summary>
    private const double UnwatchedPause = 0.5;

    /// <summary>Seconds without input after which nobody sits there any more.</summary>
    private const double Deserted = 300;

    /// <summary>Seconds between two drawn frames then.</summary>
    private const double DesertedPause = 2;

    private readonly InputReader _input;
    private readonly bool _isSoftware;
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly bool _followsMonitor;
    private Vector2 _monitor;
    private int _monitors;
    private double _nextLook;
    private double _touched;
    private double _drawn;
    private bool _focused;
    private bool _awaitsPicture;
    private bool _hidesPointer;

    /// <param name="width">In pixels; 0 for as large as the monitor allows.</param>
    /// <param name="still">For single pictures: smooth edges also where they are slow.</param>
    /// <exception cref="WindowException">There is no display, or it can't draw in three dimensions.</exception>
    public DesktopWindow(string title, int width = 0, int height = 0, bool hidden = false, bool still = false)
    {
        FreeBlocks.KeepFew();
        using var display = new DisplayCheck();
        Rl.SetTraceLogLevel(TraceLogLevel.None);
        Rl.SetConfigFlags(ConfigFlags.HiddenWindow | ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow);
        if (!hidden)
            Rl.SetConfigFlags(ConfigFlags.VSyncHint); // no picture is torn
        Open(title, width, height, smooth: still);
        if (_isSoftware = DisplayCheck.IsSoftware())
        {
            Engine.Graphics.Quality = still ? Quality.High : Quality.Medium;
        }
        else if (!still)
        {
            // Smooth edges cost a graphics card nothing. But only an open window tells whether there is a card, and they must be
            // asked for before opening: open it again.
            Rl.CloseWindow();
            Open(title, width, height, smooth: true);
        }

        Rl.SetExitKey(KeyboardKey.Null); // Escape is the game's way back
        _followsMonitor = width <= 0 || height <= 0;
        if (_followsMonitor)
        {
            FitMonitor();
            Rl.SwapScreenBuffer(); // software drawing learns the new size only here, and the first picture would have the old one
        }

        _awaitsPicture = !hidden;
        Graphics = new DesktopGraphics();
        Graphics.Resize();
        _input = new InputReader();
        Engine.Graphics.Device = Graphics;
        GameLoop.Add(Phase.Show, Show);
    }

    public DesktopGraphics Graphics { get; }

    /// <summary>Tools that play faster than real time switch it off for frames of which they keep no picture.</summary>
    public bool Draws { get; set; } = true;

    /// <summary>Whether mouse and keyboard are read. Off while a script plays.</summary>
    public bool Listens { get; set; } = true;

    /// <summary>Sets the picture that the system shows for the window where it lists programs.</summary>
    public static unsafe void SetIcon(Sprite picture)
    {
        (int x, int y, int width, int height) = ((int)picture.Source.Min.X, (int)picture.Source.Min.Y, (int)picture.Source.Width, (int)picture.Source.Height);
        byte[] pixels = new byte[width * height * 4], all = picture.Texture.Pixels!;
        for (int row = 0; row < height; row++)
            all.AsSpan(((y + row) * picture.Texture.Width + x) * 4, width * 4).CopyTo(pixels.AsSpan(row * width * 4));
        for (int i = 0; i < pixels.Length; i++)
            if (i % 4 != 3 && pixels[i | 3] is > 0 and var opacity)
                pixels[i] = (byte)Math.Min(255, pixels[i] * 255 / opacity); // systems want the plain colour

        fixed (byte* first = pixels)
            Rl.SetWindowIcon(new Image { Data = first, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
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

            WaitUntil(now + 1.0 / (isWatched ? Engine.Graphics.FrameRate : UnwatchedRate) - Margin);
        }
    }

    /// <summary>Runs one frame: reads mouse and keyboard, then steps the loop.</summary>
    public void Step(GameLoop loop, double seconds)
    {
        WheelTurns.Count();
        Rl.PollInputEvents();
        if (Rl.WindowShouldClose())
            GameLoop.Quit();
        if (_followsMonitor && _clock.Elapsed.TotalSeconds >= _nextLook)
            FollowMonitor();
        if (Rl.IsWindowResized())
            Graphics.Resize();
        if (Listens)
        {
            if (_focused != (_focused = Rl.IsWindowFocused()))
            {
                Device.TellFocus(_focused);
                _touched = _clock.Elapsed.TotalSeconds;
            }

            _input.Read(Graphics.Fit);
        }

        loop.Step(seconds);
        if (_hidesPointer != (_hidesPointer = Pointers.IsHidden))
            MouseArrow.Show(!_hidesPointer);
        if (Input.Events.Count > 0 || Rl.IsMouseButtonDown(MouseButton.Left))
            _touched = _clock.Elapsed.TotalSeconds;
        if (Input.WentDown(Key.F11))
        {
            Rl.ToggleBorderlessWindowed();
            _monitor = default; // by now the window's old size may be too large, and its old monitor gone
            _nextLook = _clock.Elapsed.TotalSeconds + 1; // the system takes a while to put it there
        }
    }

    public void Dispose()
    {
        GameLoop.Remove(Phase.Show, Show);
        Engine.Graphics.Device = null;
        DesktopGraphics.IsOpen = false;
        Rl.CloseWindow();
    }

    private static void Open(string title, int width, int height, bool smooth)
    {
        if (smooth)
            Rl.SetConfigFlags(ConfigFlags.Msaa4xHint);
        Rl.InitWindow(Math.Max(width, 90), Math.Max(height, 160), title);
        if (!Rl.IsWindowReady())
            throw new WindowException("no window could be opened: the display offers no OpenGL 3.3");
        Clipboard.Writer = Rl.SetClipboardText;
        Clipboard.Reader = static () => Rl.GetClipboardText_() ?? ""; // null when it holds no text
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
    private double Margin => _isSoftware ? 0 : 0.0005;

    private bool IsWatched(double now) => !Rl.IsWindowMinimized() && (!_isSoftware || !Graphics.RunsByClock || now - _touched < Unwatched);

    private void Show()
    {
        double now = _clock.Elapsed.TotalSeconds;
        if (!Draws || Rl.IsWindowMinimized() || !IsWatched(now) && now - _drawn < (now - _touched < Deserted ? UnwatchedPause : DesertedPause))
            return;
        _drawn = now;
        if (_awaitsPicture)
            Rl.ClearWindowState(ConfigFlags.HiddenWindow); // only now, so that the player never sees an empty window
        Graphics.Draw(Engine.Graphics.Views, Engine.Graphics.Ui);
        if (_awaitsPicture)
            Log.Info("[Window] first picture");
        _awaitsPicture = false;
    }

    /// <summary>A monitor that got smaller, or a smaller one in its place, would show only a part of the window; one that has gone, nothing.</summary>
    private void FollowMonitor()
    {
        _nextLook = _clock.Elapsed.TotalSeconds + 1; // each look asks the system
        int count = Rl.GetMonitorCount();
        if (MonitorSize() is var now && now == _monitor && count == _monitors || now == Vector2.Zero)
            return;
        (_monitor, _monitors) = (now, count);
        if (Rl.IsWindowState(ConfigFlags.BorderlessWindowMode))
        {
            Rl.SetWindowSize((int)now.X, (int)now.Y);
            Vector2 corner = Rl.GetMonitorPosition(Rl.GetCurrentMonitor());
            Rl.SetWindowPosition((int)corner.X, (int)corner.Y);
        }
        else if (Rl.GetScreenWidth() > now.X || Rl.GetScreenHeight() > now.Y)
        {
            FitMonitor();
        }
        else if (!IsOnMonitor(now))
        {
            Centre(Rl.GetScreenWidth(), Rl.GetScreenHeight());
        }
    }

    /// <summary>Whether the middle of the window is.</summary>
    private static bool IsOnMonitor(Vector2 size)
    {
        Vector2 middle = Rl.GetWindowPosition() + new Vector2(Rl.GetScreenWidth(), Rl.GetScreenHeight()) / 2 - Rl.GetMonitorPosition(Rl.GetCurrentMonitor());
        return middle.X >= 0 && middle.Y >= 0 && middle.X <= size.X && middle.Y <= size.Y;
    }

    private static Vector2 MonitorSize() => new(Rl.GetMonitorWidth(Rl.GetCurrentMonitor()), Rl.GetMonitorHeight(Rl.GetCurrentMonitor()));

    private void FitMonitor()
    {
        Vector2 room = _monitor = MonitorSize();
        // Title bar and panels need some of the height.
        float scale = MathF.Min(1, MathF.Min(room.X / Screen.Width, room.Y * 0.9f / Screen.Height));
        if (scale <= 0)
            scale = 0.5f;
        int width = (int)(Screen.Width * scale), height = (int)(Screen.Height * scale);
        Rl.SetWindowSize(width, height);
        Centre(width, height);
    }

    private static void Centre(int width, int height)
    {
        Vector2 corner = Rl.GetMonitorPosition(Rl.GetCurrentMonitor()) + (MonitorSize() - new Vector2(width, height)) / 2;
        Rl.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>Sleeps most of the time and is awake for the last bit: the system's sleep is late by up to a millisecond.</summary>
    private void WaitUntil(double time)
    {
        while (time - _clock.Elapsed.TotalSeconds is > 0 and var left)
            if (left > 0.002)
                Thread.Sleep((int)(left * 1000) - 1);
            else
                Thread.SpinWait(50);
    }
}
