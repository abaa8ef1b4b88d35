using Zentor.Engine;
using Zentor.Engine.Raylib;

namespace Zentor.Play;

/// <summary>The running program: window, sound, content and what the player sees first. The bench drives the same one by scripts.</summary>
public sealed class Session : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly RaylibSound _sound;
    private readonly LocalContent _content;

    /// <param name="width">In pixels; 0 for as large as the monitor allows.</param>
    /// <exception cref="WindowException">There is no display, or it can't draw in three dimensions.</exception>
    public Session(int width = 0, int height = 0, string language = "en_us")
    {
        Window = new RaylibWindow("Zentor", width, height);
        _sound = new RaylibSound();
        _content = new LocalContent(language);
        Assets.Find<Template>("templates/gallery")?.Instantiate();
    }

    public RaylibWindow Window { get; }

    /// <summary>Runs frames until the player closes the window or the game quits.</summary>
    public void Run() => Window.Run(_loop);

    /// <summary>One frame: for whoever drives the clock by hand.</summary>
    public void Step(double seconds) => Window.Step(_loop, seconds);

    public void Dispose()
    {
        _content.Dispose();
        _sound.Dispose();
        Window.Dispose();
        _loop.Dispose();
    }
}
