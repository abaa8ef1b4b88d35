using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Draws light or foam at every point of one name in the model on the same object. A tile of ground has many.</summary>
public abstract class PointVisual(string name) : Visual
{
    private ModelMount[] _points = [];

    protected override void OnCreated()
    {
        if (Get<ModelVisual>()?.Model is { } model)
            _points = [.. model.Mounts.Where(mount => mount.Key.StartsWith(name, StringComparison.Ordinal))
                .Select(static mount => mount.Value)];
    }

    protected sealed override void Draw(View view)
    {
        if (_points.Length == 0)
            return;
        Matrix4x4 place = Transform.LocalToWorld;
        for (int i = 0; i < _points.Length; i++)
        {
            Matrix4x4 point =
                Matrix4x4.CreateRotationY(_points[i].Heading * (MathF.PI / 180)) * Matrix4x4.CreateTranslation(_points[i].Position) * place;
            if (point.M43 - view.Eye.Z is > -6 and < 36) // only points in sight: the ground is much longer than the picture
                Draw(view, point, new Vector3(point.M31, point.M32, point.M33).Length(), i);
        }
    }

    /// <param name="size">Size of one of the model's units.</param>
    protected abstract void Draw(View view, in Matrix4x4 point, float size, int index);
}
