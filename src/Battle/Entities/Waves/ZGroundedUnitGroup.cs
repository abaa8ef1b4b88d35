namespace Zentor.Battle;

/// <summary>Units of a map that appear together.</summary>
public struct ZGroundedUnitGroup
{
    public string Name;

    /// <summary>The units appear when their tile begins; otherwise when an action calls the group by name.</summary>
    public bool SpawnsOnActivate;

    public ZGroundedUnitInfo[] Units;

    public static ZGroundedUnitGroup FromDesign(Design.MapUnitGroup group) => new()
    {
        Name = group.Name,
        SpawnsOnActivate = group.SpawnsOnActivate,
        Units = [.. group.Units.Select(ZGroundedUnitInfo.FromDesign)],
    };
}
