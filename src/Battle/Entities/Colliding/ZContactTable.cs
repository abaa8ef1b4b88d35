using System.Numerics;

namespace Zentor.Battle;

/// <summary>
/// Boxes around the shapes of a layer's entities, side by side in memory. Every shot asks in every frame whom it
/// touches; this leaves it the few entities near it, and the exact tests to those.
/// </summary>
internal sealed class ZContactTable
{
    /// <summary>Keeps the rounding of the exact tests inside the boxes.</summary>
    private const float Margin = 0.005f;

    private float[] _minX = [], _maxX = [], _minY = [], _maxY = [];
    private int _version;
    private int _count;

    /// <summary>After entities have left the layer.</summary>
    public void Forget() => _count = 0;

    /// <summary>Adds the entities whose boxes meet the shapes, in the layer's order.</summary>
    public void AddNear(List<NativeCollider> shapes, List<ZEntity> layer, int version, List<ZEntity> result)
    {
        Extend(layer, version);
        (float minX, float maxX, float minY, float maxY) = Box(shapes);
        Vector<float> left = new(minX), right = new(maxX), bottom = new(minY), top = new(maxY);
        for (int i = 0; i < _count; i += Vector<float>.Count)
        {
            Vector<int> near =
                Vector.LessThanOrEqual(new Vector<float>(_minX, i), right)
                & Vector.GreaterThanOrEqual(new Vector<float>(_maxX, i), left)
                & Vector.LessThanOrEqual(new Vector<float>(_minY, i), top)
                & Vector.GreaterThanOrEqual(new Vector<float>(_maxY, i), bottom);
            if (near == Vector<int>.Zero)
                continue;
            int end = Math.Min(Vector<float>.Count, _count - i);
            for (int k = 0; k < end; k++)
            {
                if (near[k] != 0)
                    result.Add(layer[i + k]);
            }
        }
    }

    /// <summary>Shapes stay as they are for a frame, so only entities that have joined since are new.</summary>
    private void Extend(List<ZEntity> layer, int version)
    {
        if (_version != version)
        {
            _version = version;
            _count = 0;
        }
        if (_minX.Length < layer.Count + Vector<float>.Count)
        {
            int size = 2 * layer.Count + Vector<float>.Count;
            Array.Resize(ref _minX, size);
            Array.Resize(ref _maxX, size);
            Array.Resize(ref _minY, size);
            Array.Resize(ref _maxY, size);
        }
        for (; _count < layer.Count; _count++)
            (_minX[_count], _maxX[_count], _minY[_count], _maxY[_count]) = Box(ZCollisionHandler.GetWorldColliders(layer[_count]));
    }

    private static (float MinX, float MaxX, float MinY, float MaxY) Box(List<NativeCollider> shapes)
    {
        float minX = float.PositiveInfinity, maxX = float.NegativeInfinity, minY = minX, maxY = maxX;
        foreach (NativeCollider shape in shapes)
        {
            float width = shape.r + MathF.Abs(shape.p2.X) * shape.e + Margin;
            float height = shape.r + MathF.Abs(shape.p2.Y) * shape.e + Margin;
            minX = MathF.Min(minX, shape.p1.X - width);
            maxX = MathF.Max(maxX, shape.p1.X + width);
            minY = MathF.Min(minY, shape.p1.Y - height);
            maxY = MathF.Max(maxY, shape.p1.Y + height);
        }
        return (minX, maxX, minY, maxY);
    }
}
