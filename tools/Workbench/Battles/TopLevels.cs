using Zentor.Design;

namespace Zentor.Workbench.Battles;

/// <summary>The team as somebody flies it who has everything: each part at the last level that its aircraft lists.</summary>
internal static class TopLevels
{
    public static void Give(AllDataSheet document)
    {
        BattleConfig config = document.BattleConfigs;
        foreach (AircraftInfo info in config.Wingmans.Concat(config.Supports).Append(config.Leader))
        {
            Airplane aircraft = document.Airplanes[info.AircraftID];
            info.EngineLV = aircraft.Engine.Count;
            info.ArmorLV = aircraft.Armor.Count;
            info.FireControlLV = aircraft.FireControl.Count;
            info.MachineGunLV = aircraft.Gun?.LV.Count ?? 0;
            info.RocketLV = aircraft.Rocket?.LV.Count ?? 0;
            info.MissleLV = aircraft.Missile?.LV.Count ?? 0;
        }
    }
}
