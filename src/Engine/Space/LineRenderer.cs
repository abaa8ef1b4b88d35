using System.Numerics;

namespace Zentor.Engine;

/// <summary>A line of light through points of its object's space: a ray, a rope, a path.</summary>
public sealed class LineRenderer : Visual
{
    public Vector3[] Points { get; set; } = [];

    public Colour Colour { get; set; } = Colour.White;

    public float StartWidth { get; set; } = 0.1f;

    public float EndWidth { get; set; } = 0.1f;

    protected internal override void Draw(View view)
    {
        Matrix4x4 world = Transform.LocalToWorld;
        var points = new RibbonPoint[Points.Length];
        for (int i = 0; i < points.Length; i++)
            points[i] = new RibbonPoint(Vector3.Transform(Points[i], world),
                float.Lerp(StartWidth, EndWidth, i / (float)Math.Max(1, points.Length - 1)), Colour);
        view.Ribbon(points);
    }
}
