using System.Numerics;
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
    private Camera? _eye;
    private Vector3 _ahead;

    /// <summary>Turns the eye as far as a picture moves by so much on the screen, so that what lies on it stays in its place.</summary>
    public void Look(Vector2 moved)
    {
        if (_eye.Exists())
            _eye.Transform.LocalAngles = _ahead + new Vector3(moved.Y, -moved.X, 0) * _eye.FieldOfView / Screen.Height;
    }

    protected override void OnEnabled()
    {
        Template view = Daylight.IsNow && _viewByDay != null ? _viewByDay : _view;
        if (view != _shown || !_world.Exists()) // it goes with the scene in which it stands
        {
            GameTools.Destroy(_world);
            _world = view.Instantiate();
            _shown = view;
            _eye = _world.GetBelow<Camera>();
            _ahead = _eye?.Transform.LocalAngles ?? Vector3.Zero;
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
