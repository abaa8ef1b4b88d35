/*
 * Fires one projectile for each entry of Data, whatever the targets. Project creates and places
 * the entity, sets up its curve if the entry has a Move, and leaves the rest to
 * ZEffectProject.Launch.
 */
namespace Zentor.Battle;

/// <summary>Fires projectiles with their own placements and curves. They don't aim at the targets.</summary>
public sealed class ZEffectProject2 : ZEffect
{
    public ProjectData[] Data = [];

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        foreach (ref readonly ProjectData data in Data.AsSpan())
            Project(skill.World, skill.Owner, data, skill.Level);
    }

    public static void Project(ZWorld world, ZEntity owner, in ProjectData data, ZLevel skillLv)
    {
        if (world.IsCrowded)
            return;
        ZEntity e = ZEntity.FromDesign(owner, data.Data, skillLv);
        world.SetTransform(e, owner, data.Transform);
        e.Group = owner.Group;
        if (data.Move is { } move)
        {
            // SetVector is given in the owner's frame, so it goes through world space into the
            // projectile's frame. This needs the projectile's transform, and so has to follow
            // SetTransform.
            e.Move!.VectorArg = e.Transform!.WorldToForward(owner.Transform!.ForwardToWorld(move.SetVector));
            // A modifier is rented just for entries with a Move; the others fly as their row says.
            e.MoveModifier = Reused<ZMoveModifier>.Rent();
            e.MoveModifier.ForceLayers = ZLayers.PROJECTILE;
            e.MoveModifier.Attribute = e.MoveModifier.Attribute.Set(ZMoveModifierAttributes.AffectsByArg);
            e.MoveModifier.Arg = move.ProVector;
            // The row's own speed is the limit for Arg.
            e.MoveModifier.ArgLimit = data.Data.Speed;
        }

        ZEffectProject.Launch(world, owner, e);
    }

    public static ZEffectProject2 FromDesign(Design.ProjectEffect effect)
    {
        var data = new ProjectData[effect.Data.Count];
        for (int i = 0; i < data.Length; i++)
            data[i] = ProjectData.FromDesign(effect.Data[i]);
        return new ZEffectProject2 { Data = data };
    }
}
