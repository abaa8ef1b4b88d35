/*
 * Advances each target by one frame: it works out the way from the velocity and its factors, moves
 * the transform, then bounces the entity off the inner edges and lastly disposes of it if it is
 * outside the area. Bouncing comes first, so the last check sees the reflected place. Both checks
 * run only for entities whose ZMove names edges.
 */
namespace Zentor.Battle;

/// <summary>Moves all entities that have a <see cref="ZMove"/>.</summary>
/// <param name="moveEdges">Drops bounce off these edges.</param>
/// <param name="areaEdges">Entities outside these edges leave the battle.</param>
public sealed class ZMoveHandler(MinMax<FVector2> moveEdges, MinMax<FVector2> areaEdges) : ZEntityHandler
{
    public MinMax<FVector2> MoveEdges = moveEdges;
    public MinMax<FVector2> AreaEdges = areaEdges;

    public void NextFrame(ZWorld world)
    {
        Fixed moveRate = Fixed.Max(Fixed.One, world.Mileage.BuffedMoveRate);
        // Entities added during the loop wait for the next frame. The list must not shrink
        // meanwhile, or the index would run past its end.
        int count = Targets.Count;
        for (int i = 0; i < count; i++)
        {
            ZEntity e = Targets[i];
            ZMove move = e.Move!;
            ZTransform transform = e.Transform!;

            // MoveForward takes a way in the entity's own frame, so a velocity along the plane's
            // axes is turned into it first.
            FVector2 way = (move.WorldSpace ? transform.WorldToForward(move.VectorArg) : move.VectorArg) * FixedTime.FrameDuration;
            if (move.Buffs.Any(ZEntityBuffs.MoveSpeed))
                way *= move.BuffedSpeed;
            if (move.Kinds.Any(ZMoveKinds.AffectsByMoveRate))
                way *= moveRate;
            transform.MoveForward(way);

            if (move.ReboundInnerBounds != 0)
                ReboundInnerBounds(e);
            if (move.DisposeOnOutOfEdges != 0)
                DisposeIfOutOfEdges(e);
        }
    }

    public void ReboundInnerBounds(ZEntity e)
    {
        int edges = e.Move!.ReboundInnerBounds;
        ZTransform transform = e.Transform!;
        FVector2 p = transform.worldPosition;

        // The overshoot is mirrored back inside: with the edge at 0, a place of -3 becomes 3. The
        // axes are handled apart, so in a corner both can bounce.
        if ((edges & ZBoundEdges.Left) != 0 && p.x < MoveEdges.Min.x)
            BounceX(MoveEdges.Min.x + (MoveEdges.Min.x - p.x));
        else if ((edges & ZBoundEdges.Right) != 0 && p.x > MoveEdges.Max.x)
            BounceX(MoveEdges.Max.x - (p.x - MoveEdges.Max.x));

        if ((edges & ZBoundEdges.Bottom) != 0 && p.y < MoveEdges.Min.y)
            BounceY(MoveEdges.Min.y + (MoveEdges.Min.y - p.y));
        else if ((edges & ZBoundEdges.Top) != 0 && p.y > MoveEdges.Max.y)
            BounceY(MoveEdges.Max.y - (p.y - MoveEdges.Max.y));

        // Writes to the shared p, so a bounce in y afterwards keeps the corrected x.
        void BounceX(Fixed x)
        {
            p.x = x;
            transform.worldPosition = p;
            FlipMoveX(e);
        }

        void BounceY(Fixed y)
        {
            p.y = y;
            transform.worldPosition = p;
            FlipMoveY(e);
        }
    }

    /// <summary>On the edge is still inside.</summary>
    public void DisposeIfOutOfEdges(ZEntity e)
    {
        int edges = e.Move!.DisposeOnOutOfEdges;
        FVector2 p = e.Transform!.worldPosition;
        if (((edges & ZBoundEdges.Top) != 0 && p.y > AreaEdges.Max.y)
            || ((edges & ZBoundEdges.Left) != 0 && p.x < AreaEdges.Min.x)
            || ((edges & ZBoundEdges.Bottom) != 0 && p.y < AreaEdges.Min.y)
            || ((edges & ZBoundEdges.Right) != 0 && p.x > AreaEdges.Max.x))
        {
            e.World!.DisposeEntity(e, true);
        }
    }

    public static void FlipMoveX(ZEntity e) => Flip(e, new(-Fixed.One, Fixed.One));

    public static void FlipMoveY(ZEntity e) => Flip(e, new(Fixed.One, -Fixed.One));

    /// <summary>
    /// The mirror lies along the plane's axes. A velocity in the entity's own frame is therefore
    /// turned to those axes, mirrored and turned back; flipping it directly would be wrong for a
    /// rotated entity.
    /// </summary>
    private static void Flip(ZEntity e, FVector2 sides)
    {
        ZMove move = e.Move!;
        move.VectorArg = move.WorldSpace
            ? move.VectorArg * sides
            : e.Transform!.WorldToForward(e.Transform.ForwardToWorld(move.VectorArg) * sides);
    }
}
