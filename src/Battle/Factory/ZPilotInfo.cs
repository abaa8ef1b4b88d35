/*
 * Collects a pilot's skills and three combat values: shooting technique, critical probability and
 * critical multiplier. Both factories first copy a minimum and a growth for each value, then call
 * Grow, which reads those fields and so has to come last. The minimums and growths are kept
 * because ZWorld.SetPilot copies them to the entity beside the results.
 */
namespace Zentor.Battle;

/// <summary>A pilot and the values that grow with levels.</summary>
public struct ZPilotInfo
{
    /// <summary>0 for none.</summary>
    public int WingManID;

    public ZLevel WingManLV;
    public ZLevelID[]? SkillArray;

    /// <summary>
    /// Inputs of Grow, in pairs: a minimum and its growth with the level.
    /// </summary>
    public Fixed PlayerMinST;
    public Fixed PlayerSTGrowing;
    public Fixed PlayerMinCP;
    public Fixed PlayerCPGrowing;
    public Fixed PlayerMinCM;
    public Fixed PlayerCMGrowing;

    /// <summary>
    /// Results of Grow for the levels that it was given; a later change to the inputs above doesn't
    /// update them.
    /// </summary>
    public Fixed PlayerShootingTechnique;
    public Fixed PlayerCriticalProb;
    public Fixed PlayerCriticalMultiplier;

    /// <summary>The player in the cockpit: each value has a level of its own, counted from 0.</summary>
    public static ZPilotInfo FromLeaderDesign(Design.BattleConfig cfg, Design.AircraftInfo dLeader)
    {
        var pilot = new ZPilotInfo
        {
            WingManID = (int)dLeader.WingManID,
            WingManLV = new ZLevel((int)dLeader.WingManLV),
            SkillArray = GetPilotSkills(dLeader),
            PlayerMinST = cfg.PlayerMinST,
            PlayerSTGrowing = cfg.PlayerSTGrowing,
            PlayerMinCP = cfg.PlayerMinCP,
            PlayerCPGrowing = cfg.PlayerCPGrowing,
            PlayerMinCM = cfg.PlayerMinCM,
            PlayerCMGrowing = cfg.PlayerCMGrowing,
        };
        // One is added because ZLevel counts from 1: a configured 0 becomes level 1, a 4 becomes
        // level 5. WingManLV plays no part in the leader's growth.
        pilot.Grow(
            new ZLevel((int)cfg.PlayerCustomShootingTechniqueLv + 1),
            new ZLevel((int)cfg.PlayerCustomCriticalProbLv + 1),
            new ZLevel((int)cfg.PlayerCustomCriticalMultiplierLv + 1));
        return pilot;
    }

    /// <summary>A recruited pilot, with one level for all values.</summary>
    public static ZPilotInfo FromWingmanDesign(Design.AircraftInfo dWingman)
    {
        // Throws if the pilot has no row, which ends the building of the whole team information,
        // as nothing on the way up to ZTeamInfo.FromDesign catches it.
        Design.Wingman row = DesignRows.Document.Wingmen.Row(dWingman.WingManID, "Wingmen reference");
        var level = new ZLevel((int)dWingman.WingManLV);
        var pilot = new ZPilotInfo
        {
            WingManID = (int)dWingman.WingManID,
            WingManLV = level,
            SkillArray = GetPilotSkills(dWingman),
            PlayerMinST = row.MinST,
            PlayerSTGrowing = row.STGrowing,
            PlayerMinCP = row.MinCP,
            PlayerCPGrowing = row.CPGrowing,
            PlayerMinCM = row.MinCM,
            PlayerCMGrowing = row.CMGrowing,
        };
        pilot.Grow(level, level, level);
        return pilot;
    }

    /// <summary>
    /// Gives null both without an override and with an override that lists no skills, so that
    /// callers have one case to check.
    /// </summary>
    public static ZLevelID[]? GetPilotSkills(Design.AircraftInfo dInfo) =>
        dInfo.PilotOverrideInfo is { Skills.Count: > 0 } pilot ? AircraftInfo.ToLevelIDs(pilot.Skills) : null;

    /// <summary>
    /// Takes a level for each value because the leader's three differ, while a recruited pilot
    /// passes the same one three times. The minimum and growth fields must be set before the call.
    /// </summary>
    private void Grow(ZLevel shooting, ZLevel criticalProb, ZLevel criticalMultiplier)
    {
        PlayerShootingTechnique = shooting.GetPositiveGrowingResult(PlayerMinST, PlayerSTGrowing);
        PlayerCriticalProb = criticalProb.GetPositiveGrowingResult(PlayerMinCP, PlayerCPGrowing);
        PlayerCriticalMultiplier = criticalMultiplier.GetPositiveGrowingResult(PlayerMinCM, PlayerCMGrowing);
    }
}
