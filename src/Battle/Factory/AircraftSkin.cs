namespace Zentor.Battle;

public struct AircraftSkin
{
    /// <summary>The visual in place of the aircraft's own; null for the default skin.</summary>
    public string? OverridePrefab;

    public static AircraftSkin FromDesign(long skinId) => skinId == 0
        ? default
        : new AircraftSkin { OverridePrefab = DesignRows.Document.AirplaneSkins.Row(skinId, "AirplaneSkin reference").Prefab };
}
