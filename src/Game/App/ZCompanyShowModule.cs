using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Game.App;

/// <summary>The splash screen. It stays until its timeline has ended and the first module is loaded.</summary>
public sealed class ZCompanyShowModule : Component
{
    private const float FadeSeconds = 0.25f;

    [FromTemplate] private readonly TimelineDirector _director = null!;
    [FromTemplate] private readonly CanvasGroup _group = null!;

    /// <summary>Real seconds to wait after the timeline.</summary>
    [FromTemplate] private readonly float delay = 0;

    private bool _isShowFinished;

    public bool IsShowFinished() => _isShowFinished;

    protected override void OnCreated()
    {
        _director.Stopped.Add(() => Finish().Forget());
        Begin().Forget();
    }

    /// <summary>
    /// Loads the pictures before the timeline starts. Without a graphics card they take so long that its beginning would be lost.
    /// </summary>
    private async Task Begin()
    {
        _director.Evaluate();
        foreach (UIImage image in Object.AllBelow<UIImage>())
            if (image.ShownSprite?.Texture is { } texture)
                Graphics.Device?.Prepare(texture);
        await Wait.NextFrame(Destroyed);
        _director.Play();
    }

    private async Task Finish()
    {
        await Wait.RealSeconds(delay, Destroyed);
        await Wait.Until(() => ModuleManager.Module != null, Destroyed);
        if (ModuleManager.Module is ZLoginModule login)
            login.DoInit().Forget();
        _group.BlocksTouches = false; // the title below can be used while the splash fades out
        await _group.FadeTo(0, FadeSeconds).Unscaled().ToAsync();
        _isShowFinished = true;
    }
}
