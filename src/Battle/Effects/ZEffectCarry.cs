/*
 * Makes carried units for the owner, the targets or both, at one unit level worked out from the
 * skill's level. CarryUnits lets the world build them and then queues the new ones in
 * Commands.AddToCarrier.
 */
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Makes units that ride on one of the carrier's equip points.</summary>
public sealed class ZEffectCarry : ZEffect
{
    public Design.CarryUnit Data = null!;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        ZUnitLevel ulv = skill.World.UnitLevelFromSkillLevel(skill.Level);
        if (tar.Kind.Any(TargetKinds.Self))
            CarryUnits(skill.Owner, ulv);
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                CarryUnits(target, ulv);
        }
    }

    public void CarryUnits(ZEntity entity, ZUnitLevel ulv)
    {
        // An entity without Extensions gets no units.
        if (entity.Extensions == null)
            return;
        ZWorld world = entity.World!;
        List<ZEntity> carries = entity.Group!.Carries ??= PoolFactory.RentList<ZEntity>();
        // Marks where the new units begin: with 2 carried already and 3 made, indices 2 to 4 are
        // queued and the earlier two aren't queued again.
        int first = carries.Count;
        world.CarryUnits(entity, Data, ulv, Fixed.Zero);
        for (int i = first; i < carries.Count; i++)
            world.Commands.AddToCarrier.Add(carries[i]);
    }

    public static ZEffectCarry FromDesign(Design.CarryUnit data) => new() { Data = data };
}
