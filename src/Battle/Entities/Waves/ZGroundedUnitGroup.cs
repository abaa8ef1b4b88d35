namespace Zentor.Battle;

/// <summary>Units of a map that appear together.</summary>
public struct ZGroundedUnitGroup
{
    public string Name;

    /// <summary>As soon as the tile begins; otherwise when something calls for them.</summary>
    public bool SpawnsOnActivate;

    public ZGroundedUnitInfo[] Units;

    public static ZGroundedUnitGroup FromDesign(Design.MapUnitGroup group) => new()
    {
        Name = group.Name,
        SpawnsOnActivate = group.SpawnsOnActivate,
        Units = [.. group.Units.Select(ZGroundedUnitInfo.FromDesign)],
    };
}
