using System.Numerics;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Looks ahead from its object's place and draws to a part of the screen or into a render target. Cameras lie behind
/// the interface, in rising order.
/// </summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> _all = [];
    private static readonly Comparison<Camera> _byOrder = (a, b) => a.Order.CompareTo(b.Order);

    private readonly View _view = new();

    static Camera() => GameLoop.Add(Phase.Draw, DrawAll);

    /// <summary>Null for the screen.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>The part of the screen that it fills, in screen units.</summary>
    public Area Place { get; set; } = Screen.Area;

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; set; } = 40;

    public float Near { get; set; } = 1;

    public float Far { get; set; } = 400;

    public int Order { get; set; }

    /// <summary>One bit for each layer of objects that it sees.</summary>
    public int Layers { get; set; } = -1;

    public Light Light { get; set; } = Light.Default;

    /// <summary>Colours behind all objects, from the top of the picture to its bottom.</summary>
    public ColourStop[] Background { get; set; } = [new(0, new Colour(0.043f, 0.086f, 0.149f))];

    /// <summary>Reserves room for that much fire and smoke, so that the list doesn't grow in the middle of a fight.</summary>
    public void MakeRoom(int glows) => _view.Glows.EnsureCapacity(glows);

    /// <summary>A point of the world on the screen; in a target's picture likewise, in its pixels from the bottom left.</summary>
    public Vector2 ToScreen(Vector3 world)
    {
        Vector4 seen = Vector4.Transform(new Vector4(world, 1), Projected);
        // A point behind the camera has no place on the screen: return one far outside, so that labels at it aren't seen.
        if (seen.W <= 0)
            return new Vector2(-100_000);
        return Picture.Min + (new Vector2(seen.X, seen.Y) / seen.W + Vector2.One) / 2 * Picture.Size;
    }

    /// <summary>The line through a point of the screen into the world.</summary>
    public Ray RayThrough(Vector2 screenPoint)
    {
        Vector2 at = (screenPoint - Picture.Min) / Picture.Size * 2 - Vector2.One;
        float tall = MathF.Tan(FieldOfView * MathF.PI / 360);
        var way = new Vector3(at.X * tall * Picture.Width / Picture.Height, at.Y * tall, 1);
        return new Ray(Transform.Position, Vector3.Normalize(Vector3.Transform(way, Transform.Rotation)));
    }

    /// <summary>Turns the camera towards a point, height up.</summary>
    public void LookAt(Vector3 world) => Transform.Rotation = Projection.Looking(Transform.Position, world);

    protected override void OnEnabled() => _all.Add(this);

    protected override void OnDisabled() => _all.Remove(this);

    private Area Picture => Target is { } target ? new Area(0, 0, target.Width, target.Height) : Place;

    private Matrix4x4 Projected =>
        Projection.Of(Transform.Position, Transform.Rotation, FieldOfView, Picture.Width / Picture.Height, Near, Far);

    private static void DrawAll()
    {
        Graphics.Views.Clear();
        if (Graphics.Device == null)
            return;
        _all.Sort(_byOrder);
        foreach (Camera camera in _all)
            Graphics.Views.Add(camera.Look());
    }

    private View Look()
    {
        _view.Clear();
        _view.Target = Target;
        _view.Place = Place;
        _view.Eye = Transform.Position;
        _view.Facing = Transform.Rotation;
        _view.FieldOfView = FieldOfView;
        _view.Near = Near;
        _view.Far = Far;
        _view.Background = Background;
        _view.Light = Light;
        _view.Time = (float)(Time.Now % 3600);
        IReadOnlyList<Visual> visuals = Visual.All;
        for (int i = 0; i < visuals.Count; i++)
            if ((Layers >> visuals[i].Object.Layer & 1) != 0)
                Draw(visuals[i]);
        return _view;
    }

    /// <summary>Adds one visual to the view. An exception is logged and leaves only this visual out.</summary>
    private void Draw(Visual visual)
    {
        try
        {
            visual.Draw(_view);
        }
        catch (Exception error)
        {
            Log.Error(error, $"{visual}, {nameof(Draw)}");
        }
    }
}
