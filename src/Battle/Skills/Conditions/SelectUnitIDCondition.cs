/*
 * Filters candidates by identifier: FromDesign converts the design's identifier once, and Matches
 * compares it with each entity's own, so several entities from one row can match.
 */
namespace Zentor.Battle;

/// <summary>Entities made from one design row.</summary>
public sealed class SelectUnitIDCondition : SelectCondition
{
    public ZEntityIdentifier MatchID;

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Identifier == MatchID;

    public static SelectUnitIDCondition FromDesign(Design.EntityIdentifier id) => new() { MatchID = ZEntityIdentifier.FromDesign(id) };
}
