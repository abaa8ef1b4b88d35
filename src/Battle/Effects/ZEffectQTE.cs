namespace Zentor.Battle;

/// <summary>Asks the presentation for a quick-time event on the first target; without a presentation nothing happens.</summary>
public sealed class ZEffectQTE : ZEffect
{
    public Design.QTEType Data = null!;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (!tar.Kind.Any(TargetKinds.Entities) || tar.Entities!.Count == 0)
            return;
        ZEntity receiver = tar.Entities[0];
        ZEntity caster = skill.Owner;
        skill.World.Behaviour?.PostAction(world => world.StartQTE(Data, receiver.Behaviour, caster.Behaviour));
    }

    public static ZEffectQTE FromDesign(Design.QTEType data) => new() { Data = data };
}
