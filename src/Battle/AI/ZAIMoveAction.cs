namespace Zentor.Battle;

/// <summary>Changes where its entity is heading.</summary>
public sealed class ZAIMoveAction : ZAIAction
{
    /// <summary>The direction is one of the battle plane, not seen from the entity.</summary>
    public bool World;

    public FVector2 Move;

    public override void Invoke(ZSkillBase skill)
    {
        if (skill.Owner.Move is not { } move) // the stage doesn't move
            return;
        move.WorldSpace = World;
        move.VectorArg = Move;
    }

    public static ZAIMoveAction FromDesign(Design.MoveType move) => new()
    {
        World = move.AT == Design.AngleType.Wc,
        Move = ZUtil.DegreeToVector(move.Angle, move.Number),
    };
}
