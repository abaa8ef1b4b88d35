namespace Zentor.Networking;

/// <summary>
/// One aircraft that the player owns. Each of its six parts has a level, from 1, and the end of its upgrade in server seconds;
/// -1 when none runs.
/// </summary>
public sealed class AirplaneEntity : CoreObject
{
    public const string Category = "AirplaneEntity";

    public int ArmorLv { get => Get().ToInt32(); set => Set(value); }

    public int ArmorUpCD { get => Get().ToInt32(); set => Set(value); }

    public int EngineLv { get => Get().ToInt32(); set => Set(value); }

    public int EngineUpCD { get => Get().ToInt32(); set => Set(value); }

    public int FireControlLv { get => Get().ToInt32(); set => Set(value); }

    public int FireControlUpCD { get => Get().ToInt32(); set => Set(value); }

    public int GunLv { get => Get().ToInt32(); set => Set(value); }

    public int GunUpCD { get => Get().ToInt32(); set => Set(value); }

    public int MissileLv { get => Get().ToInt32(); set => Set(value); }

    public int MissileUpCD { get => Get().ToInt32(); set => Set(value); }

    public int RocketLv { get => Get().ToInt32(); set => Set(value); }

    public int RocketUpCD { get => Get().ToInt32(); set => Set(value); }

    public int Serial { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Design id; 0 for the aircraft's own first skin.</summary>
    public long Skin { get => Get().ToInt64(); set => Set(value); }

    /// <summary>Base64 of an AirplaneSlots message; empty when nothing is installed.</summary>
    public string SlotPData { get => Get().ToString(); set => Set(value); }

    /// <summary>Design id.</summary>
    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static AirplaneEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<AirplaneEntity>(Category, id);
}
