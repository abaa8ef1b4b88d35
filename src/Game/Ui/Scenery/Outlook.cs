using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// A living picture behind a page that has no scene of its own. It stands in the world only while the page is seen, and may
/// be another one while the sun is up.
/// </summary>
public sealed class Outlook : Component
{
    [FromTemplate] private readonly Template _view = null!;
    [FromTemplate(Optional = true)] private readonly Template? _viewByDay = null;

    private Template? _shown;
    private SceneObject? _world;

    protected override void OnEnabled()
    {
        Template view = Daylight.IsNow && _viewByDay != null ? _viewByDay : _view;
        if (view != _shown || !_world.Exists()) // it goes with the scene in which it stands
        {
            GameTools.Destroy(_world);
            _world = view.Instantiate();
            _shown = view;
        }

        _world.SetActive(true);
    }

    protected override void OnDisabled()
    {
        if (_world.Exists())
            _world.SetActive(false);
    }

    protected override void OnDestroyed() => GameTools.Destroy(_world);
}
