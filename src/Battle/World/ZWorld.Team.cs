/*
 * Sets up the player's team, at the start and again after a defeat, and points the steering at its
 * leader. CreateTeam only builds entities and visuals, which enter the battle when PlayStage calls
 * JoinTeam. ContinueTeam works in a running battle, so it joins the new members itself, after the
 * leader's entrance. In both, AddToTeam puts the leader first among the Wingmans, followed by the
 * real wingmen, and TakeControl comes last.
 */
namespace Zentor.Battle;

/// <summary>The player's aircraft: one is flown, the others wait off the screen until they take over or are called.</summary>
public sealed partial class ZWorld
{
    /// <summary>Builds the team. Its aircraft join with <see cref="PlayStage"/>.</summary>
    /// <param name="joinDelay">Changes nothing: the entrance begins at once.</param>
    /// <param name="allJoinedTime">The end of the leader's entrance.</param>
    /// <returns>The leader.</returns>
    public ZEntity CreateTeam(FVector2 startPosition, ZTeamInfo teamInfo, Fixed joinDelay, out Fixed allJoinedTime)
    {
        // An empty control stands in for a missing one, so the defaults below can be read without
        // checks for null.
        Design.TeamControl control = Config.TeamCtrl ?? new Design.TeamControl();
        ZEntity leader = NewAircraft(teamInfo.Leader, control.DefaultActiveSkills);
        var team = new ZEntityTeam { Leader = leader };
        MainTeam = team;
        // Must come before the wingmen are added: the leader belongs at index 0. With two wingmen
        // the list holds three members, and loops over it, such as the score's sum of hit points,
        // include the leader.
        AddToTeam(team, leader);
        AddDefaultBuffs(leader, control.DefaultActiveBuffs, teamInfo.Leader.Pilot.WingManLV);
        // Gives the length of the entrance, counted from now; zero if the design has none.
        TryGetEventDelayed(teamInfo.Leader.Aircraft.Entity, ZEntityEventKind.Debut, out allJoinedTime);
        JoinEntityBehaviour(leader, ZEntityEventKind.Debut);

        foreach (AircraftInfo info in teamInfo.Wingmans)
        {
            ZEntity wingman = NewWingman(team, info, control);
            JoinEntityBehaviour(wingman, ZEntityEventKind.Nothing);
        }

        for (int i = 0; i < teamInfo.Supports.Length; i++)
        {
            AircraftInfo info = teamInfo.Supports[i];
            ZEntity support = NewAircraft(info, null);
            team.Supports.Add(new SupportPair(GetSupportSkill(info, i), support));
            support.Group!.Team = team;
            // Set before the visual is made, because JoinEntityBehaviour hides only what is
            // already inactive.
            support.Phases = support.Phases.Set(ZEntityPhases.Inactive);
            AddDefaultBuffs(support, control.DefaultSupportBuffs, info.Pilot.WingManLV);
            JoinEntityBehaviour(support, ZEntityEventKind.Nothing);
        }

        TakeControl(leader, startPosition);
        return leader;
    }

    /// <summary>A fresh leader and fresh wingmen after a defeat. The supports are still there.</summary>
    public void ContinueTeam(FVector2 startPosition)
    {
        ZTeamInfo info = Config.Team;
        Design.TeamControl control = Config.TeamCtrl ?? new Design.TeamControl();
        ZEntityTeam team = MainTeam!;
        // While this flag stands, Ask turns questions away and a joining boss isn't recorded.
        Flags = Flags.Reset(ZWorldFlags.TeamDefeated);
        team.ActiveIndex = 0;
        // Emptied before the new leader is added, so that the leader lands at index 0 again, which
        // ActiveIndex now names.
        team.Wingmans.Clear();

        ZEntity leader = NewAircraft(info.Leader, control.DefaultActiveSkills);
        ZLevel leaderLevel = info.Leader.Pilot.WingManLV;
        team.Leader = leader;
        AddToTeam(team, leader);
        AddDefaultBuffs(leader, control.DefaultActiveBuffs, leaderLevel);
        AddDefaultBuffs(leader, control.DefaultContinueBuffs, leaderLevel);
        // Wingmen have no entrance of their own here; they use this same delay and so join
        // together with the leader.
        TryGetEventDelayed(info.Leader.Aircraft.Entity, ZEntityEventKind.WillJoin, out Fixed delay);
        JoinEntityIncludeEquipments(leader, ZEntityEventKind.WillJoin, delay);

        foreach (AircraftInfo wingmanInfo in info.Wingmans)
        {
            ZEntity wingman = NewWingman(team, wingmanInfo, control);
            // These buffs take the leader's level, whereas NewWingman gives the inactive buffs at
            // the wingman's own.
            AddDefaultBuffs(wingman, control.DefaultContinueBuffs, leaderLevel);
            JoinEntityIncludeEquipments(wingman, ZEntityEventKind.Nothing, delay);
        }

        TakeControl(leader, startPosition);
    }

    /// <summary>Lets the next living member take over, at the scheduler's next step.</summary>
    public void ForwardControl()
    {
        // The handover is scheduled rather than done here, since DisposeEntity calls this in the
        // middle of a removal.
        if (!Flags.Any(ZWorldFlags.Viewer))
            Scheduler.Add(ZTaskTeamActivate.Default);
    }

    private static void AddToTeam(ZEntityTeam team, ZEntity member)
    {
        team.Wingmans.Add(member);
        member.Group!.Team = team;
    }

    /// <summary>
    /// The skill depends on the support's place in the team as well as on its aircraft. If the row
    /// has two skills, the supports at index 0 and 1 get one each, and index 2 gets the default, as
    /// does an aircraft without a SupportID.
    /// </summary>
    private static ZDelayedID GetSupportSkill(in AircraftInfo info, int index)
    {
        if (info.Aircraft.SupportID == 0)
            return default;
        Design.TeamSupport row = DesignRows.Document.TeamSupports.Row(info.Aircraft.SupportID, "TeamSupport reference");
        return index < row.IndexedSkills.Count ? ZDelayedID.FromDesign(row.IndexedSkills[index]) : default;
    }

    private ZEntity NewWingman(ZEntityTeam team, in AircraftInfo info, Design.TeamControl control)
    {
        ZEntity wingman = NewAircraft(info, null);
        AddToTeam(team, wingman);
        wingman.Phases = wingman.Phases.Set(ZEntityPhases.Inactive);
        AddDefaultBuffs(wingman, control.DefaultInactiveBuffs, info.Pilot.WingManLV);
        return wingman;
    }

    private void TakeControl(ZEntity leader, FVector2 startPosition)
    {
        leader.Transform!.worldPosition = startPosition;
        // The visual was made before the leader had this position, so it must be moved along.
        leader.Behaviour?.UpdateTransform();
        UserControl.Target = leader;
        UserControl.MaxSpeed = Fixed.MaxValue;
        UserControl.SmoothTime = Config.DebugSettings.MoveSmooth;
        // The goal equals the position just set; an older goal would draw the leader away before
        // the player steers.
        UserControl.MoveTo = startPosition;
    }
}
