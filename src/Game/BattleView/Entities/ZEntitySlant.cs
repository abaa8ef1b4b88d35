using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lets an aircraft bank into its turns and dip its nose when it speeds up.</summary>
public sealed class ZEntitySlant(Transform visual)
{
    private const float Most = 3;
    private const float SmoothTime = 0.2f;

    private static readonly Vector2 _degreesPerUnit = new(-10, 5);

    private int _frame;

    public Vector2 LastPosition { get; private set; } = PlaceOf(visual);

    public Vector2 SlantVector { get; private set; }

    public Vector2 SlantVelocity { get; private set; }

    /// <summary>The tilt for this picture. A second call in the same picture returns the same.</summary>
    public Quaternion Update(Transform visual)
    {
        if (_frame != Time.Frame)
        {
            _frame = Time.Frame;
            Vector2 place = PlaceOf(visual), change = place - LastPosition, speed = SlantVelocity;
            LastPosition = place;
            var calmed = new Vector2(
                Motion.SmoothDamp(SlantVector.X, 0, ref speed.X, SmoothTime, Time.Delta),
                Motion.SmoothDamp(SlantVector.Y, 0, ref speed.Y, SmoothTime, Time.Delta));
            SlantVelocity = speed;
            SlantVector = Vector2.Clamp(calmed + change, new Vector2(-Most), new Vector2(Most));
        }

        Vector2 radians = SlantVector * _degreesPerUnit * (MathF.PI / 180);
        return Quaternion.CreateFromAxisAngle(Vector3.UnitX, radians.Y) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, radians.X);
    }

    private static Vector2 PlaceOf(Transform visual) => new(visual.LocalPosition.X, visual.LocalPosition.Z);
}
