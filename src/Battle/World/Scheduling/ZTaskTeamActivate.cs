/*
 * Searches the team in a ring, starting after the active member, and hands over to the first who
 * is neither dead nor leaving. If there is none, the active member keeps control, and the team
 * counts as defeated only if that member is out, too.
 */
namespace Zentor.Battle;

/// <summary>Hands control to the next living member of the player's team.</summary>
public sealed class ZTaskTeamActivate : ZTask
{
    public static readonly ZTaskTeamActivate Default = new();

    public override void Execute(ZWorld world)
    {
        ZEntityTeam team = world.MainTeam!;
        List<ZEntity> members = team.Wingmans;
        ZEntity active = members[team.ActiveIndex];

        for (int k = 1; k < members.Count; k++)
        {
            // With four members and ActiveIndex 2, this tries 3, 0 and 1.
            int index = (team.ActiveIndex + k) % members.Count;
            if (members[index].IsDeadOrWillDispose)
                continue;
            TakeOver(world, team, active, index);
            return;
        }

        if (active.IsDeadOrWillDispose)
            world.Flags = world.Flags.Set(ZWorldFlags.TeamDefeated);
    }

    private static void TakeOver(ZWorld world, ZEntityTeam team, ZEntity active, int index)
    {
        Design.TeamControl? control = world.Config.TeamCtrl;
        // One who has fallen fires no skills on handing over.
        if (control != null && !active.IsDeadOrWillDispose)
        {
            foreach (long skill in control.InactiveTriggerSkills)
                world.TriggerEntitySkill(active, (int)skill);
        }

        team.ActiveIndex = index;
        ZEntity next = team.Wingmans[index];
        ZTransform transform = next.Transform!;
        // MoveTo is a place in the world, while localPosition is relative to a parent, if there is
        // one.
        FVector2 place = world.UserControl.MoveTo;
        transform.localPosition = transform.Parent?.WorldToLocal(place) ?? place;
        world.UserControl.Target = next;

        // Comes last, so that these skills start with the new member already in place and under
        // control.
        if (control != null)
        {
            foreach (long skill in control.ActiveTriggerSkills)
                world.TriggerEntitySkill(next, (int)skill);
        }

        world.Flags = world.Flags.Set(ZWorldFlags.TeamActivationChanged);
    }
}
