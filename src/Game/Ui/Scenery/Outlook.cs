using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// A living picture behind a page or a window that has no scene of its own. It stands in the world only while it is seen, and
/// may be another one while the sun is up. Of several the last one is seen; the others and the page's scene sleep meanwhile.
/// </summary>
public sealed class Outlook : Component
{
    private static readonly List<Outlook> Open = [];

    [FromTemplate] private readonly Template _view = null!;
    [FromTemplate(Optional = true)] private readonly Template? _viewByDay = null;

    private Template? _shown;
    private SceneObject? _world;
    private Camera? _eye;
    private Vector3 _ahead;

    /// <summary>What stands in the picture. Null until it was seen once: a window finds it in its OnOpening, not yet in its OnWindowEnable.</summary>
    public SceneObject? World => _world.OrNone();

    /// <summary>Turns the eye as far as a picture moves by so much on the screen, so that what lies on it stays in its place.</summary>
    public void Look(Vector2 moved)
    {
        if (_eye.Exists())
            _eye.Transform.LocalAngles = _ahead + new Vector3(moved.Y, -moved.X, 0) * _eye.FieldOfView / Screen.Height;
    }

    /// <summary>Turns somebody who stands in the picture.</summary>
    public void Turn(string name, Vector3 angles, float seconds)
    {
        if (World?.Find(name)?.Transform is not { } somebody)
            return;
        Tween.KillAll(somebody);
        somebody.TurnTo(angles, seconds).Unscaled();
    }

    protected override void OnEnabled()
    {
        Template view = Daylight.IsNow && _viewByDay != null ? _viewByDay : _view;
        if (view != _shown || !_world.Exists()) // it goes with the scene in which it stands
        {
            GameTools.Destroy(_world);
            _world = view.Instantiate();
            Scenes.MoveTo(_world, Object.Scene); // not among the page's own things, which wake without it
            _shown = view;
            _eye = _world.GetBelow<Camera>();
            _ahead = _eye?.Transform.LocalAngles ?? Vector3.Zero;
        }

        Open.Add(this);
        WakeLast();
    }

    protected override void OnDisabled()
    {
        Open.Remove(this);
        _world.OrNone()?.SetActive(false);
        WakeLast();
    }

    protected override void OnDestroyed() => GameTools.Destroy(_world);

    private static void WakeLast()
    {
        GameTools.SetSceneAwake(Open.Count == 0);
        foreach (Outlook outlook in Open)
            outlook._world.OrNone()?.SetActive(outlook == Open[^1]);
    }
}
