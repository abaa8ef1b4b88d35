using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A living picture behind a page that has no scene of its own. It stands in the world only while the page is seen.</summary>
public sealed class Outlook : Component
{
    [FromTemplate] private readonly Template _view = null!;

    private SceneObject? _world;

    protected override void OnEnabled()
    {
        if (!_world.Exists())
            _world = _view.Instantiate(); // new, or gone with the scene in which it stood
        _world!.SetActive(true);
    }

    protected override void OnDisabled()
    {
        if (_world.Exists())
            _world!.SetActive(false);
    }

    protected override void OnDestroyed()
    {
        if (_world.Exists())
            _world!.Destroy();
    }
}
