using Zentor.Engine;
using Zentor.Engine.Desktop;

namespace Zentor.Play;

/// <summary>One template alone in a window, with the content and without the game.</summary>
public sealed class GallerySession : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly DesktopSound _sound;
    private readonly LocalContent _content;

    /// <exception cref="WindowException">There is no display, or it can't draw in three dimensions.</exception>
    /// <exception cref="InvalidDataException">There is no such template.</exception>
    public GallerySession(string template, int width = 0, int height = 0, string language = "en_us")
    {
        Window = new DesktopWindow("Zentor", width, height);
        _sound = new DesktopSound();
        _content = new LocalContent(language);
        (Assets.Find<Template>(template) ?? Assets.Find<Template>("templates/" + template)
            ?? throw new InvalidDataException($"there is no template '{template}'")).Instantiate();
    }

    public DesktopWindow Window { get; }

    public void Step(double seconds) => Window.Step(_loop, seconds);

    public void Dispose()
    {
        _loop.Dispose();
        _content.Dispose();
        _sound.Dispose();
        Window.Dispose();
    }
}
