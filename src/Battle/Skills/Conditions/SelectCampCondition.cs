/*
 * Filters candidates by group ID: Matches compares it with the owner's own GroupID or, for the two
 * opposing camps, with its OpponentGroupID.
 */
namespace Zentor.Battle;

/// <summary>One side of the battle, seen from the owner.</summary>
public sealed class SelectCampCondition : SelectCondition
{
    public Design.Camp Camp;

    public override int Kind => TriggerKind.Passive;

    public override void Select(ZSkillBase skill, List<ZEntity> list, bool exclude)
    {
        // From BothTeams up the list stays as it is, also in an exclusion.
        if (Camp < Design.Camp.BothTeams)
            base.Select(skill, list, exclude);
    }

    protected override bool Matches(ZSkillBase skill, ZEntity e)
    {
        // Without a group an entity is on neither side: it is dropped when keeping and stays when
        // excluding.
        if (e.Group == null || skill.Owner.Group is not { } own)
            return false;
        bool opponent = Camp is Design.Camp.Opponent or Design.Camp.OtherTeam;
        return e.Group.GroupID == (opponent ? own.OpponentGroupID : own.GroupID);
    }
}
