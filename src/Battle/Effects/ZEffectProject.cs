/*
 * Turns placements and targets into projectiles. Assign tests each target kind separately, so one
 * firing can use several of them. Each shot goes through Project, which creates and places the
 * entity, and then Launch, which gives it its group, movement flag and depth before it joins the
 * battle. ZEffectProject2 ends in Launch as well.
 */
namespace Zentor.Battle;

/// <summary>Fires one projectile for each placement, and one at each target.</summary>
public sealed class ZEffectProject : ZEffect
{
    public Design.Projectile Data = null!;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        ZWorld world = skill.World;
        ZEntity owner = skill.Owner;
        if (tar.Kind.Any(TargetKinds.Transform))
            Project(world, owner, tar.Transform, skill.Level);
        if (tar.Kind.Any(TargetKinds.Transforms))
        {
            foreach (ZTransformData t in tar.Transforms!)
                Project(world, owner, t, skill.Level);
        }

        if (tar.Kind.Any(TargetKinds.Entities))
        {
            // Angles are measured from the owner's position, wherever the projectile itself
            // starts.
            FVector2 from = owner.Transform!.worldPosition;
            foreach (ZEntity target in tar.Entities!)
            {
                Fixed angle = ZMath.VectorToRadian(target.Transform!.worldPosition - from);
                (ZDirection direction, Fixed radian) = ZUtil.RadianToDirectionRadian(angle);
                // The angle is already a world angle, so the origin that ignores the owner's
                // orientation is used; otherwise the owner's rotation would be added to the aim.
                var aimed = new ZTransformData
                {
                    Origin = TransformOrigin.RelativeWorldSpaceWithoutOrientation,
                    Direction = direction,
                    Orientation = radian,
                    RndKind = ZTransformData.RandomKind.Position,
                };
                Project(world, owner, aimed, skill.Level);
            }
        }
    }

    public void Project(ZWorld world, ZEntity owner, in ZTransformData t, ZLevel skillLv)
    {
        // Checked for each projectile, so a volley can be cut short once the world is crowded.
        if (world.IsCrowded)
            return;
        ZEntity e = ZEntity.FromDesign(owner, Data, skillLv);
        world.SetTransform(e, owner, t);
        Launch(world, owner, e);
    }

    /// <summary>Lets a new projectile of <paramref name="owner"/> join the battle.</summary>
    internal static void Launch(ZWorld world, ZEntity owner, ZEntity e)
    {
        e.Group = owner.Group;
        // The flag is copied from the group's aircraft, not from the owner, which may be another
        // entity of the group. Without a group the projectile keeps its own kinds.
        if (owner.Group?.Aircraft.Move is { } move && move.Kinds.Any(ZMoveKinds.AffectsByMoveRate))
            e.Move!.Kinds = e.Move.Kinds.Set(ZMoveKinds.AffectsByMoveRate);
        e.Transform!.worldDepth = owner.Transform!.worldDepth;
        world.JoinEntityWithPerformance(e, ZEntityEventKind.WillJoin);
    }

    /// <summary>
    /// A missing row throws while the effect is built, not when it fires.
    /// </summary>
    public static ZEffectProject FromDesign(long id) =>
        DesignRows.Document.Projectiles.TryGetValue(id, out Design.Projectile? row)
            ? new ZEffectProject { Data = row }
            : throw new NotImplementedException($"missing projectile reference #{id}");
}
