using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>Draws through OpenGL, straight to the window's pixels.</summary>
public sealed unsafe class DesktopGraphics : IGraphics
{
    /// <summary>How bright the sky is beside the picture.</summary>
    private const float SurroundingLight = 0.3f;

    /// <summary>Samples of the sky to each side that are mixed for one colour there.</summary>
    private const int SurroundingLooks = 5;

    private readonly ColourStop[] _surroundings = new ColourStop[9];
    private readonly GroundFromAbove _ground = new();

    private readonly SDL_Window* _window;
    private readonly UiRenderer _ui;
    private readonly SceneRenderer _scene;
    private readonly SmoothEdges? _edges;
    private readonly UiDrawing _background = new();
    private int _width, _height;
    private ScreenBlur? _blur;
    private IReadOnlyList<View> _lastViews = [];
    private UiDrawing _lastUi = new();
    private (int Version, Fit Fit) _shown;
    private double _tidyAt;

    /// <param name="window">Its OpenGL is at hand.</param>
    internal DesktopGraphics(SDL_Window* window)
    {
        _window = window;
        IsOpen = true;
        WindowNumber++;
        Gl.PixelStorei(Gl.UnpackAlignment, 1); // rows of pixels follow each other without gaps
        Gl.DepthFunc(Gl.LessOrEqual);
        Gl.BlendFunc(Gl.One, Gl.OneMinusSourceOpacity);
        _ui = new UiRenderer();
        _scene = new SceneRenderer(_ui.Indices);
        if (IsSoftware)
            _edges = new SmoothEdges();
        else
            BlursViews = true;
        Resize();
    }

    /// <summary>
    /// Whether the open window's pictures are drawn by the processor. Found out on Linux only; elsewhere a graphics card is assumed.
    /// </summary>
    internal static bool IsSoftware { get; set; }

    /// <summary>False once the window is closed: textures and meshes went with it and mustn't be freed any more.</summary>
    internal static bool IsOpen { get; set; }

    /// <summary>Rises with each window. Copies of textures and meshes that were made for another window are gone.</summary>
    internal static int WindowNumber { get; private set; }

    /// <summary>The game runs in real time, so smooth edges are given up where they make frames slow.</summary>
    internal bool RunsByClock { get; set; }

    /// <summary>
    /// Seconds for which the desktop has left the last pictures lying, one after the other. A slow one takes some of them.
    /// </summary>
    internal double WaitedInVain { get; private set; }

    public Fit Fit { get; private set; } = Fit.Into(900, 1600);

    public float PixelsPerUnit => Fit.Scale;

    /// <summary>On by default only with a graphics card. Tools switch it on to see the blur without one.</summary>
    public bool BlursViews
    {
        get => _blur != null;
        set => _blur = value ? new ScreenBlur() : null;
    }

    public void Prepare(object asset)
    {
        if (asset is RenderTarget target)
            DeviceTarget.Of(target);
        else if (asset is Texture texture)
            DeviceTexture.Prepare(texture);
        else if (asset is Mesh mesh)
            DeviceMesh.Of(mesh);
        else if (asset is Model model)
            foreach (ModelPiece piece in model.Pieces)
                DeviceMesh.Of(piece.Mesh);
    }

    public void Draw(IReadOnlyList<View> views, UiDrawing ui)
    {
        _lastViews = views;
        _lastUi = ui;
        // A quiet screen stays as it is.
        double now = Now;
        if (views.Count == 0 && _shown == (ui.Version, Fit))
            return;
        _shown = (ui.Version, Fit);
        Render();
        if (now > _tidyAt)
            _tidyAt = now + (DeviceTexture.FreeUnseen() ? 0.1 : 1);

        if (IsSoftware || WaitedInVain > 0)
            Gl.Finish(); // what is still drawn would count as waiting
        double drawn = Now;
        SDL_GL_SwapWindow(_window); // waits for the desktop, but not longer than 0.05 s
        WaitedInVain = Now - drawn is > 0.05 and var waited ? WaitedInVain + waited : 0;
        if (RunsByClock && views.Count == 0 && _edges is { IsOn: true })
            _edges.Prepare(Fit.Width, Fit.Height); // while the first picture stands and the game loads the first scene
        if (RunsByClock && views.Count > 0)
            _edges?.Judge(drawn - now);
    }

    /// <summary>
    /// Draws the last frame once more and reads it: after a frame was shown, the
    /// content of the window's back buffer is undefined.
    /// </summary>
    public Texture Capture()
    {
        Render();
        var read = new uint[_width * _height];
        fixed (uint* first = read)
            Gl.ReadPixels(0, 0, _width, _height, Gl.Rgba, Gl.UnsignedByte, first);
        var pixels = new byte[read.Length * 4];
        Span<uint> rows = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (int i = 0; i < read.Length; i++)
            rows[(_height - 1 - i / _width) * _width + i % _width] = read[i] | 0xFF000000; // OpenGL begins below; a window has no holes
        return new Texture(_width, _height, pixels);
    }

    /// <summary>The system has lost the window's picture: something lay over it.</summary>
    internal void DrawAnew() => _shown = default;

    internal void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        if (width <= 0 || height <= 0 || (width, height) == (_width, _height))
            return; // some systems give a minimised window no size at all: the picture then stays as it was
        _width = width;
        _height = height;
        Fit = Fit.Into(width, height);
        _edges?.Reset();
    }

    private static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    private void Render()
    {
        Gl.Disable(Gl.ScissorTest);
        for (int i = 0; i < _lastViews.Count; i++)
            if (_lastViews[i].Target != null)
                Draw(_lastViews[i]);
        SmoothEdges? edges = _edges is { IsOn: true } && _lastViews.Any(view => view.Target == null) ? _edges : null;
        edges?.Use(Fit.Width, Fit.Height);
        Gl.ClearColor(5 / 255f, 9 / 255f, 16 / 255f, 1);
        Gl.Clear(Gl.ColourBuffer | Gl.DepthBuffer);
        if (edges == null)
            DrawSurroundings();
        for (int i = 0; i < _lastViews.Count; i++)
            if (_lastViews[i].Target == null)
                Draw(_lastViews[i], edges);
        if (edges != null)
        {
            Gl.BindFramebuffer(Gl.Framebuffer, 0);
            Gl.Clear(Gl.ColourBuffer);
            DrawSurroundings();
            edges.Show(Fit.X, Fit.Y);
        }

        for (int i = 0; i < _lastViews.Count && _blur != null; i++)
            if (_lastViews[i] is { Target: null, Blur.Strength: > 0 } view)
                _blur.Draw(Fit.ToPixels(view.Place), view.Blur);
        Gl.Viewport(Fit.X, Fit.Y, Fit.Width, Fit.Height);
        _ui.Draw(_lastUi, Fit);
    }

    /// <param name="edges">A view for the window is drawn there first, to get smooth edges.</param>
    private void Draw(View view, SmoothEdges? edges = null)
    {
        Fit fit = edges == null ? Fit : Fit with { X = 0, Y = 0 }; // their buffer has nothing beside the game's picture
        (int X, int Y, int Width, int Height) place = view.Target is { } target
            ? (0, 0, target.Width, target.Height)
            : fit.ToPixels(view.Place);
        if (place.Width <= 0 || place.Height <= 0)
            return;
        _scene.DrawShadows(view);
        edges?.Use(Fit.Width, Fit.Height); // the shadows were drawn elsewhere
        if (view.Target != null)
        {
            DeviceTarget.Of(view.Target).Use();
            Gl.ClearColor(0, 0, 0, 0);
            Gl.Clear(Gl.ColourBuffer | Gl.DepthBuffer);
        }

        Gl.Viewport(place.X, place.Y, place.Width, place.Height);
        DrawBackground(view.Background, upsideDown: view.Target != null);
        _scene.Draw(view, place.Width, place.Height, upsideDown: view.Target != null);
        if (view.Target != null)
            Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }

    /// <summary>
    /// Fills the window beside the 900 x 1600 picture with the colours of the sky, or of the ground where that fills the picture, dimmed.
    /// </summary>
    private void DrawSurroundings()
    {
        if (_width <= Fit.Width && _height <= Fit.Height)
            return;
        ColourStop[] sky = [];
        for (int i = 0; i < _lastViews.Count && sky.Length == 0; i++)
            if (_lastViews[i].Target == null)
            {
                // One plain colour: the camera sees nothing but ground, whose colours then go on beside the picture.
                sky = _lastViews[i].Background is { Length: 1 } && _ground.Look(_lastViews[i]) is { Length: > 0 } ground ? ground
                    : _lastViews[i].Background;
            }

        if (sky.Length == 0)
            return;
        for (int i = 0; i < _surroundings.Length; i++)
        {
            float at = i / (_surroundings.Length - 1f);
            Colour sum = default;
            for (int look = -SurroundingLooks; look <= SurroundingLooks; look++)
                sum = Colour.Mix(sum, ColourAt(sky, at + look * 0.04f), 1f / (look + SurroundingLooks + 1));
            _surroundings[i] = new ColourStop(at, Colour.Mix(Colour.Black, sum, SurroundingLight));
        }

        Gl.Viewport(0, 0, _width, _height);
        DrawBackground(_surroundings, upsideDown: false);
    }

    private static Colour ColourAt(ColourStop[] stops, float at)
    {
        for (int i = 1; i < stops.Length; i++)
            if (at < stops[i].At)
                return Colour.Mix(stops[i - 1].Colour, stops[i].Colour,
                    Math.Clamp((at - stops[i - 1].At) / (stops[i].At - stops[i - 1].At), 0, 1));
        return stops[^1].Colour;
    }

    /// <summary>Draws the colours as bands that run into each other.</summary>
    private void DrawBackground(ColourStop[] stops, bool upsideDown)
    {
        if (stops.Length == 0)
            return;
        _background.Clear();
        AddBand(0, stops[0].At, stops[0].Colour, stops[0].Colour);
        for (int i = 1; i < stops.Length; i++)
            AddBand(stops[i - 1].At, stops[i].At, stops[i - 1].Colour, stops[i].Colour);
        AddBand(stops[^1].At, 1, stops[^1].Colour, stops[^1].Colour);
        _ui.Draw(_background, Fit);

        void AddBand(float from, float to, Colour above, Colour below)
        {
            if (to <= from)
                return;
            float top = Screen.Height * (upsideDown ? from : 1 - from), bottom = Screen.Height * (upsideDown ? to : 1 - to);
            uint first = above.Packed, last = below.Packed;
            _background.Quad(null, UiShade.Plain, new(new(0, bottom), default, last), new(new(0, top), default, first),
                new(new(Screen.Width, top), default, first), new(new(Screen.Width, bottom), default, last));
        }
    }
}
