/*
 * Builds a piece of ground from design rows. The lookup by name throws when the main row is
 * missing, lets the other overload read length and class, then adds unit groups and actions from
 * an optional second row of the same name.
 */
namespace Zentor.Battle;

/// <summary>One piece of the ground.</summary>
public sealed class ZTileMap : SharedObject<ZTileMap>
{
    public string Name = "";
    public Fixed TileLength;
    public ZTileMapClass Class;
    public ZGroundedUnitGroup[]? GroundedGroups;

    /// <summary>In order of position.</summary>
    public ZTileMapAction[]? Actions;

    /// <summary>The picture's own; the battle doesn't look at it.</summary>
    public object? Behaviour;

    public static ZTileMap FromDesign(string name)
    {
        Design.AllDataSheet document = DesignRows.Document;
        if (!document.TileMaps.TryGetValue(name, out Design.TileMap? row))
            throw new ArgumentException($"missing TileMap reference '{name}'");

        ZTileMap map = FromDesign(row);
        map.Name = name;
        // Without this row both arrays stay null, not empty.
        if (document.TileMapExtends.TryGetValue(name, out Design.TileMapExtend? extend))
        {
            map.GroundedGroups = [.. extend.Groups.Select(ZGroundedUnitGroup.FromDesign)];
            map.Actions = [.. extend.Actions.Select(ZTileMapAction.FromDesign)];
        }

        return map;
    }

    /// <summary>
    /// Leaves the name empty. The row's length is already in Fixed's raw form, so it isn't scaled.
    /// </summary>
    public static ZTileMap FromDesign(Design.TileMap dMap) => new()
    {
        TileLength = Fixed.FromRaw((int)dMap.Length),
        Class = new ZTileMapClass((uint)dMap.Class),
    };
}
