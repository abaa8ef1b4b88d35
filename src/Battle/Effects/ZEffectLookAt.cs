/*
 * Rotates the owner by at most MaxDelta per target; each step starts from the rotation that the
 * previous target left, so several targets can turn it further than MaxDelta in one firing.
 */
namespace Zentor.Battle;

/// <summary>Turns the owner towards its targets, one step for each.</summary>
public sealed class ZEffectLookAt : ZEffect
{
    /// <summary>Radians per logical frame.</summary>
    public Fixed MaxDelta;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (!tar.Kind.Any(TargetKinds.Entities))
            return;
        foreach (ZEntity target in tar.Entities!)
            LookAt(skill.Owner, target);
    }

    public void LookAt(ZEntity entity, ZEntity faceTo)
    {
        ZTransform transform = entity.Transform!;
        Fixed desired = ZMath.VectorToRadian(faceTo.Transform!.worldPosition - transform.worldPosition);
        Fixed delta = ZMath.DeltaAngle(transform.worldOrientedRotation, desired);
        // With MaxDelta 0.1, a delta of -0.5 turns by -0.1, while a delta of 0.04 is applied
        // whole, so the last step doesn't overshoot.
        transform._localRotation += Fixed.Abs(delta) <= MaxDelta ? delta : Fixed.Sign(delta) * MaxDelta;
    }

    /// <param name="degree">Degrees per second.</param>
    public static ZEffectLookAt Create(Fixed degree) =>
        new() { MaxDelta = Fixed.Abs(degree * Fixed.Deg2Rad * FixedTime.FrameDuration) };
}
