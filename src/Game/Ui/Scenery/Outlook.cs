using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// An animated scene behind a page or window that has none of its own, with another template by day if there is one. The scene exists only
/// while it is seen. Of several open ones only the last is active; the others and the page's own scene are inactive meanwhile.
/// </summary>
public sealed class Outlook : Component
{
    private static readonly List<Outlook> _open = [];

    [FromTemplate] private readonly Template _view = null!;
    [FromTemplate(Optional = true)] private readonly Template? _viewByDay = null;

    /// <summary>
    /// True for a window that opens over a lit page: while it is still filled, invisible, and while it closes, the page has its own scene.
    /// </summary>
    [FromTemplate] private readonly bool _comesWithWindow = false;

    private UIGenericWindow? _window;
    private Template? _shown;
    private SceneObject? _world;
    private Camera? _eye;
    private Vector3 _ahead;

    /// <summary>The scene's root. Null until it was shown once: a window can use it in OnOpening, not yet in OnWindowEnable.</summary>
    public SceneObject? World => _world.OrNone();

    /// <summary>Finds something in the scene, also while it sleeps. Null as long as there is no <see cref="World"/>.</summary>
    public T? Find<T>() where T : class => World?.GetBelow<T>(includeInactive: true);

    /// <summary>Turns the camera so that the scene follows a picture on the screen that has moved by this distance.</summary>
    public void Look(Vector2 moved)
    {
        if (_eye.Exists())
            _eye.Transform.LocalAngles = _ahead + new Vector3(moved.Y, -moved.X, 0) * _eye.FieldOfView / Screen.Height;
    }

    /// <summary>Turns a character or thing of the scene.</summary>
    public void Turn(string name, Vector3 angles, float seconds)
    {
        if (World?.Find(name)?.Transform is not { } somebody)
            return;
        Tween.KillAll(somebody);
        somebody.TurnTo(angles, seconds).Unscaled();
    }

    /// <summary>Ends the scene. The next time it begins anew.</summary>
    public void End()
    {
        _world.OrNone()?.SetActive(false); // otherwise it would be drawn once more, together with the next scene
        GameTools.Destroy(_world);
        _world = null; // it exists until the end of the frame, and may be wanted again before
    }

    protected override void OnCreated() => _window = _comesWithWindow ? Object.GetInParents<UIGenericWindow>() : null;

    protected override void OnEnabled()
    {
        Template view = Daylight.IsNow && _viewByDay != null ? _viewByDay : _view;
        if (view != _shown || !_world.Exists()) // the old one may have been destroyed with its scene
        {
            GameTools.Destroy(_world);
            _world = view.Instantiate();
            Scenes.MoveTo(_world, Object.Scene); // beside the page's objects, not below them: it must not be woken with the page
            _shown = view;
            _eye = _world.GetBelow<Camera>();
            _ahead = _eye?.Transform.LocalAngles ?? Vector3.Zero;
        }

        _open.Add(this);
        WakeLast();
    }

    protected override void OnDisabled()
    {
        _open.Remove(this);
        _world.OrNone()?.SetActive(false);
        WakeLast();
    }

    protected override void OnDestroyed() => GameTools.Destroy(_world);

    internal static void WakeLast()
    {
        Outlook? last = _open.FindLast(outlook => outlook._window is not ({ IsFilling: true } or { Closing: true }));
        GameTools.SetSceneAwake(last == null);
        foreach (Outlook outlook in _open)
            outlook._world.OrNone()?.SetActive(outlook == last);
    }
}
