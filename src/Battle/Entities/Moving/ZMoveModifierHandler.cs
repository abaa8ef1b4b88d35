/*
 * Changes the velocities of entities layer by layer, without moving them. For each entity
 * NextFrame first adds its own acceleration, then lets the sources in Forces act through
 * ApplyForces, and falls back to GlobalForce if none of them reached it. Directional forces add to
 * the velocity, while magnetic ones replace it, so the order of the steps and of the sources
 * shapes the result.
 */
namespace Zentor.Battle;

/// <summary>
/// Applies forces. Entities are filed under every layer that acts on them and are handled once for each, which pushes
/// them once for each, too.
/// </summary>
public sealed class ZMoveModifierHandler(ZForce globalForce) : ZLayeredEntityHandler
{
    /// <summary>The sources, by the layers on which they act.</summary>
    public readonly ZLayeredEntityList Forces = new();

    /// <summary>Acts on entities that no other force reaches.</summary>
    public ZForce GlobalForce = globalForce;

    public FVector2 GlobalForcePosition;
    public Fixed ForceIntensityLimit;

    public override void NextFrame(int layerIndex, List<ZEntity> list)
    {
        int count = list.Count;
        for (int i = 0; i < count; i++)
        {
            ZEntity e = list[i];
            ZMoveModifier modifier = e.MoveModifier!;
            // Accelerating comes before the forces, so a directional push can still lift the speed
            // above ArgLimit, and a magnetic pull overrides the acceleration.
            if (modifier.Attribute.Any(ZMoveModifierAttributes.AffectsByArg))
                Accelerate(e, modifier);
            if (modifier.Attribute.Any(ZMoveModifierAttributes.AffectsByForce) && !ApplyForces(e, modifier.ForceLayers))
                ApplyForce(e.Move!, e.Transform!, GlobalForce, GlobalForcePosition);
        }
    }

    /// <summary>
    /// The sources are kept in a list of their own, which the base class doesn't know, so they need
    /// their own cleanup.
    /// </summary>
    public override void CleanupDisposed()
    {
        Forces.CleanupDisposed();
        base.CleanupDisposed();
    }

    public override void Dispose()
    {
        base.Dispose();
        Forces.Dispose();
    }

    /// <summary>
    /// Returns whether the force acted, which decides if the global force steps in.
    /// </summary>
    public static bool ApplyForce(ZMove move, ZTransform transform, ZForce force, FVector2 forcePos)
    {
        switch (force.Type)
        {
            case ZForce.Types.Directional:
                ApplyDirectionalForce(move, transform, force.VectorArg, force.Mask);
                return true;
            case ZForce.Types.Magnetic:
                return ApplyMagneticForce(move, transform, forcePos, force.Intensity, force);
            default:
                return false;
        }
    }

    public static void ApplyDirectionalForce(ZMove move, ZTransform transform, FVector2 modifier, int mask)
    {
        // The mask means the plane's axes, so it must be applied before the push is turned.
        if ((mask & ZForceMasks.DiscardComponentX) != 0)
            modifier.x = Fixed.Zero;
        if ((mask & ZForceMasks.DiscardComponentY) != 0)
            modifier.y = Fixed.Zero;
        move.VectorArg += transform.WorldToForward(modifier);
    }

    /// <summary>Replaces the velocity by one towards the source. False out of reach.</summary>
    public static bool ApplyMagneticForce(ZMove move, ZTransform transform, FVector2 forcePos, VarientValue<Fixed> intensity, ZForce force)
    {
        Fixed reach = force.VectorArg.x + force.BuffedForce;
        FVector2 way = forcePos - transform.worldPosition;
        Fixed distance = way.magnitude;
        // An entity exactly at the reach is still pulled.
        if (distance > reach)
            return false;

        Fixed strength;
        switch (intensity.Type)
        {
            case VarientValueTypes.Range:
                // The pull grows towards the source: with reach 10, Min 2 and Max 6, a distance of
                // 5 gives 4.
                strength = Fixed.Lerp(intensity.RangedValue.Max, intensity.RangedValue.Min, Fixed.Clamp01(distance / reach));
                break;
            case VarientValueTypes.Constant:
                strength = intensity.ConstantValue;
                break;
            default:
                return false;
        }

        if (distance > Fixed.Zero) // at a distance of 0 the entity has arrived, and there is no direction
            move.VectorArg = transform.WorldToForward(way / distance * strength);
        // Also true on arrival, where the velocity stays as it was, so the global force doesn't
        // take over.
        return true;
    }

    private static void Accelerate(ZEntity e, ZMoveModifier modifier)
    {
        bool world = modifier.Attribute.Any(ZMoveModifierAttributes.WorldSpaceArg);
        FVector2 velocity = (world ? e.Transform!.WorldToForward(modifier.Arg) : modifier.Arg) + e.Move!.VectorArg;
        Fixed square = velocity.sqrMagnitude;
        // Comparing squares saves the root for slow entities. With a limit of 5, a velocity of (6,
        // 8) has the square 100 and is scaled by 5 / 10 to (3, 4). The cut applies to the whole
        // velocity, not just to the part added here.
        if (square > modifier.ArgLimit * modifier.ArgLimit)
            velocity *= modifier.ArgLimit / Fixed.Sqrt(square);
        e.Move.VectorArg = velocity;
    }

    /// <summary>True if at least one source reached the entity.</summary>
    private bool ApplyForces(ZEntity e, int layers)
    {
        bool applied = false;
        foreach (int layer in new ZLayeredBits(layers))
        {
            List<ZEntity>? sources = Forces.Layers[layer];
            if (sources == null)
                continue;
            foreach (ZEntity source in sources)
            {
                // The |= evaluates its right side even when applied is already true, so every
                // active source acts; a short-circuiting || would stop at the first. Of several
                // magnetic sources in reach, the last one sets the velocity.
                if (!source.Phases.Any(ZEntityPhases.Inactive))
                    applied |= ApplyForce(e.Move!, e.Transform!, source.Force!, source.Transform!.worldPosition);
            }
        }

        return applied;
    }
}
