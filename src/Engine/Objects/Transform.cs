using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// Place of an object in its parent. The world is left-handed: x right, y up, z ahead; only the drawing library's
/// project turns it round. For the interface x and y are screen units.
/// </summary>
public class Transform
{
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private bool _dirty = true;

    internal Transform(SceneObject owner) => Object = owner;

    public SceneObject Object { get; }

    public Transform? Parent => Object.Parent?.Transform;

    public virtual Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value)
                return;
            _position = value;
            Changed();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value)
                return;
            _rotation = value;
            Changed();
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            Changed();
        }
    }

    /// <summary>Degrees about x, y and z; applied z first, then x, then y. Positive y turns ahead towards the right.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.FromRotation(LocalRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (_dirty)
            {
                _world = Matrix4x4.CreateScale(_scale) * Matrix4x4.CreateFromQuaternion(_rotation)
                    * Matrix4x4.CreateTranslation(ShownPosition);
                if (Parent is { } parent)
                    _world *= parent.LocalToWorld;
                _dirty = false;
            }

            return _world;
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is { } parent ? parent.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? parent.Rotation * LocalRotation : LocalRotation;
        set => LocalRotation = Parent is { } parent ? Quaternion.Inverse(parent.Rotation) * value : value;
    }

    public Vector3 Ahead => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    /// <summary>A point of the world in this object's coordinates. The origin if the object is scaled to 0.</summary>
    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(LocalToWorld, out Matrix4x4 back) ? Vector3.Transform(world, back) : Vector3.Zero;

    private protected virtual Vector3 ShownPosition => LocalPosition;

    internal void SetWorld(Matrix4x4 world)
    {
        if (Parent is { } parent && Matrix4x4.Invert(parent.LocalToWorld, out Matrix4x4 back))
            world *= back;
        if (!Matrix4x4.Decompose(world, out Vector3 scale, out Quaternion rotation, out Vector3 position))
            return;
        LocalScale = scale;
        LocalRotation = rotation;
        LocalPosition = position;
    }

    internal virtual void ParentChanged() => Changed();

    /// <summary>Marks this transform and all below it as changed. A marked one's children are marked already.</summary>
    protected void Changed()
    {
        if (_dirty)
            return;
        MarkDirty();
    }

    private protected virtual void MarkDirty()
    {
        _dirty = true;
        UiChanges.Mark(Object);
        IReadOnlyList<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (!children[i].Transform._dirty)
                children[i].Transform.MarkDirty();
    }
}
