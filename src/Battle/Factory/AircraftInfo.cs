/*
 * Gathers what ZWorld.NewAircraft needs to build one member of the player's team. FromDesign looks
 * up the airplane and the skin, copies levels and boosts, and takes the pilot from the battle
 * configuration for the main leader or from a Wingmen row for the others. Levels stay unresolved
 * here: ZWorld later turns them into equipment values.
 */
using Google.Protobuf.Collections;

namespace Zentor.Battle;

/// <summary>
/// The data from which one aircraft of the player's team is built. Levels are positions in design lists, counted from 1.
/// </summary>
public struct AircraftInfo
{
    public Design.Airplane Aircraft;
    public int GroupID;

    /// <summary>Bits of <see cref="ZTags"/>.</summary>
    public int Tags;

    public ZLevel EngineLevel;
    /// <summary>
    /// A share of the level 1 value that is added to the value of the actual level: with 10 at
    /// level 1, 30 at the engine's level and a boost of 0.5, the engine gives 30 + 5 = 35.
    /// </summary>
    public Fixed EngineBoost;
    /// <summary>
    /// Below 1, NewAircraft takes no hit points from the armor rows.
    /// </summary>
    public ZLevel ArmorLevel;
    public Fixed ArmorBoost;
    public ZLevel MachineGunLevel;
    public Fixed MachineGunBoost;
    public ZLevel MissileLevel;
    public Fixed MissileBoost;
    public ZLevel RocketLevel;
    public Fixed RocketBoost;
    public ZLevel FireControlLevel;
    public Fixed FireControlBoost;

    public ZLevelID[] Skills;
    public ZPilotInfo Pilot;
    public AircraftSkin Skin;

    /// <summary>
    /// Throws if the airplane, the skin or, unless mainLeader is set, the pilot has no row; a skin
    /// id of 0 needs none.
    /// </summary>
    public static AircraftInfo FromDesign(Design.BattleConfig cfg, Design.AircraftInfo dInfo, int tags, int groupId, bool mainLeader) =>
        new()
        {
            Aircraft = DesignRows.Document.Airplanes.Row(dInfo.AircraftID, "Airplane reference"),
            GroupID = groupId,
            Tags = tags,
            Skills = ToLevelIDs(dInfo.Skills),
            Pilot = mainLeader ? ZPilotInfo.FromLeaderDesign(cfg, dInfo) : ZPilotInfo.FromWingmanDesign(dInfo),
            EngineLevel = new ZLevel((int)dInfo.EngineLV),
            EngineBoost = dInfo.EngineBoost,
            ArmorLevel = new ZLevel((int)dInfo.ArmorLV),
            ArmorBoost = dInfo.ArmorBoost,
            MachineGunLevel = new ZLevel((int)dInfo.MachineGunLV),
            MachineGunBoost = dInfo.MachineGunBoost,
            MissileLevel = new ZLevel((int)dInfo.MissleLV),
            MissileBoost = dInfo.MissileBoost,
            RocketLevel = new ZLevel((int)dInfo.RocketLV),
            RocketBoost = dInfo.RocketBoost,
            FireControlLevel = new ZLevel((int)dInfo.FireControlLV),
            FireControlBoost = dInfo.FireControlBoost,
            Skin = AircraftSkin.FromDesign(dInfo.SkinID),
        };

    /// <summary>
    /// Keeps the order of the pairs; an empty list gives an empty array, not null.
    /// </summary>
    internal static ZLevelID[] ToLevelIDs(RepeatedField<Design.LevelID> pairs)
    {
        var result = new ZLevelID[pairs.Count];
        for (int i = 0; i < result.Length; i++)
            result[i] = ZLevelID.FromDesign(pairs[i]);
        return result;
    }
}
