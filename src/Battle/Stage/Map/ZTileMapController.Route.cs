/*
 * Chooses tiles by matching the tail class of one with the head class of the next. TransitTo
 * writes the way to a wanted tile into NextMaps, which NextTile uses up from the front. Once that
 * is empty, NextTile asks TryGetRandomRepeatMap for another looping tile. If no way is found, the
 * queue stays as it was.
 */
namespace Zentor.Battle;

/// <summary>Which tile comes next.</summary>
public sealed partial class ZTileMapController
{
    public static bool CanTransitTo(ZTileMap from, ZTileMap to) => from.Class.TailClass == to.Class.HeadClass;

    /// <summary>Another tile that can repeat for ever in this class, drawn evenly.</summary>
    public bool TryGetRandomRepeatMap(ZWorld world, uint repeatClass, out ZTileMap? map)
    {
        // Counting first lets a single draw choose evenly, and no number is drawn when nothing
        // fits.
        int count = 0;
        foreach (ZTileMap candidate in world.Stage!.ReferenceMaps)
        {
            if (Fits(candidate))
                count++;
        }

        map = null;
        if (count == 0)
            return false;

        int drawn = world.ValueSelector.NextProb((uint)count);
        foreach (ZTileMap candidate in world.Stage.ReferenceMaps)
        {
            // Only fitting tiles count the draw down: with a draw of 1, the first is passed over
            // and the second taken.
            if (!Fits(candidate) || drawn-- > 0)
                continue;
            map = candidate;
            break;
        }

        return true;

        bool Fits(ZTileMap candidate) => candidate != CurMap && candidate.Class.IsLoop && candidate.Class.HeadClass == repeatClass;
    }

    /// <summary>Finds a tile that connects the two.</summary>
    public static bool TryGetTransit(ZWorld world, ZTileMap srcMap, ZTileMap tarMap, out ZTileMap? transit)
    {
        // Takes the first match in the order of ReferenceMaps, without a draw.
        transit = Array.Find(
            world.Stage!.ReferenceMaps,
            map => map != tarMap && map != srcMap && CanTransitTo(map, tarMap) && CanTransitTo(srcMap, map));
        return transit != null;
    }

    public void TransitTo(ZWorld world, string tarName)
    {
        if (Array.Find(world.Stage!.ReferenceMaps, map => map.Name == tarName) is { } target)
            TransitTo(world, target);
    }

    /// <summary>Leads to a tile: directly, over one tile between, or from the last queued tile that has such a way.</summary>
    public void TransitTo(ZWorld world, ZTileMap tarMap)
    {
        if (tarMap == CurMap || NextMaps.Contains(tarMap))
            return;
        if (CanTransitTo(CurMap, tarMap))
        {
            // Drops whatever was queued before.
            NextMaps = [tarMap];
            return;
        }

        if (TryGetTransit(world, CurMap, tarMap, out ZTileMap? transit))
        {
            NextMaps = [transit!, tarMap];
            return;
        }

        // From the back, to keep as much of the queue as possible: with A, B, C queued and a way
        // only from B, it becomes A, B, transit, target.
        for (int i = NextMaps.Count - 1; i >= 0; i--)
        {
            if (!TryGetTransit(world, NextMaps[i], tarMap, out transit))
                continue;
            NextMaps.RemoveRange(i + 1, NextMaps.Count - i - 1);
            NextMaps.Add(transit!);
            NextMaps.Add(tarMap);
            return;
        }
    }
}
