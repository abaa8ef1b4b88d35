namespace Zentor.Battle;

/// <summary>Asks the player for a tap at the right time, on behalf of the first target.</summary>
public sealed class ZEffectQTE : ZEffect
{
    public Design.QTEType Data = null!;

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (tar.Kind.Any(TargetKinds.Entities) && tar.Entities!.Count > 0)
            skill.World.Ask(new ZQuestion(Data, tar.Entities[0], skill.Owner));
    }

    public static ZEffectQTE FromDesign(Design.QTEType data) => new() { Data = data };
}
