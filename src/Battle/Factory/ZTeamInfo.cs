/*
 * Reads the player's team from the battle configuration: the leader and the lists of wingmen and
 * supports, in their configured order. Each member becomes an AircraftInfo in group 0 with the tag
 * of its role.
 */
using Google.Protobuf.Collections;

namespace Zentor.Battle;

/// <summary>The player's team before it is built.</summary>
public struct ZTeamInfo
{
    public AircraftInfo Leader;
    public AircraftInfo[] Wingmans;
    public AircraftInfo[] Supports;

    /// <summary>
    /// Without a configured leader an empty one is used, and its airplane id is looked up like any
    /// other.
    /// </summary>
    public static ZTeamInfo FromDesign(Design.BattleConfig cfg) => new()
    {
        Leader = AircraftInfo.FromDesign(cfg, cfg.Leader ?? new Design.AircraftInfo(), ZTags.LEAD, 0, true),
        Wingmans = Members(cfg, cfg.Wingmans, ZTags.WINGMAN),
        Supports = Members(cfg, cfg.Supports, ZTags.SUPPORT),
    };

    /// <summary>
    /// Passes false for mainLeader, so each member takes its pilot from a Wingmen row.
    /// </summary>
    private static AircraftInfo[] Members(Design.BattleConfig cfg, RepeatedField<Design.AircraftInfo> members, int tags)
    {
        var result = new AircraftInfo[members.Count];
        for (int i = 0; i < result.Length; i++)
            result[i] = AircraftInfo.FromDesign(cfg, members[i], tags, 0, false);
        return result;
    }
}
