namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <param name="Cooldown">End of the upgrade, in UTC.</param>
    /// <param name="CountDown">Seconds that were left when it was added.</param>
    /// <param name="EquipType">The part, as a number of EAirplaneEquipmentType.</param>
    public sealed record ZAirplaneUpgradeCooldown(DateTime Cooldown, double CountDown, long AirplaneEneityID, int EquipType);

    private const int NoPart = -1;
    private const long Latest = -1;

    private static readonly List<ZAirplaneUpgradeCooldown> _AirplaneUpgradeCooldownList = [];

    // The aircraft that was added or found last.
    private static long _CurrentAirplaneUpgradeID;
    private static int _CurrentAirplaneEquipType = NoPart;

    /// <param name="cooldown">End of the upgrade. Local times are converted to UTC.</param>
    public static void AddAirplaneUpgradeCooldown(DateTime cooldown, double countDown, long airplaneEntityID, int equipType)
    {
        _AirplaneUpgradeCooldownList.Add(new ZAirplaneUpgradeCooldown(
            cooldown.Kind == DateTimeKind.Local ? cooldown.ToUniversalTime() : cooldown, countDown, airplaneEntityID, equipType));
        _CurrentAirplaneUpgradeID = airplaneEntityID;
        _CurrentAirplaneEquipType = equipType;
    }

    /// <summary>Removes an upgrade. -1 stands for the aircraft that was added or found last.</summary>
    public static void RemoveAirplaneUpgradeCooldown(long airplaneEntityID, int equipType)
    {
        if (airplaneEntityID == Latest)
            airplaneEntityID = _CurrentAirplaneUpgradeID;
        if (equipType == NoPart)
            equipType = _CurrentAirplaneEquipType;
        int index = _AirplaneUpgradeCooldownList.FindIndex(one => one.AirplaneEneityID == airplaneEntityID && one.EquipType == equipType);
        if (index < 0)
            return;
        _AirplaneUpgradeCooldownList.RemoveAt(index);
        _CurrentAirplaneUpgradeID = 0;
        _CurrentAirplaneEquipType = NoPart;
    }

    /// <summary>The upgrade that ends first. Those that have ended are removed.</summary>
    public static ZAirplaneUpgradeCooldown? FindLeastTimeCooldown()
    {
        DateTime now = DateTime.UtcNow;
        _AirplaneUpgradeCooldownList.RemoveAll(one => one.Cooldown <= now);
        if (_AirplaneUpgradeCooldownList.MinBy(one => one.Cooldown) is not { } first)
            return null;
        _CurrentAirplaneUpgradeID = first.AirplaneEneityID;
        _CurrentAirplaneEquipType = first.EquipType;
        return first;
    }
}
