using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Scrolls the ground, one tile after another, with the units that stand on it.</summary>
public sealed partial class ZTileMapController : SharedObject<ZTileMapController>
{
    /// <summary>The tile under the aircraft.</summary>
    public required ZTileMap CurMap;

    public List<ZTileMap> NextMaps = [];

    /// <summary>How far the current tile has scrolled.</summary>
    public Fixed CurPos;

    /// <summary>Counted in every frame, pauses included.</summary>
    public Fixed ElapsedTime;

    /// <summary>The ground, which scrolls: the parent of all units that stand on it.</summary>
    public readonly ZTransform MapTransform = new();

    public List<ZGroundedEntity> Grounded = [];
    public int CurrentActionIndex;

    public static ZTileMapController Create(ZTileMap curMap) => new() { CurMap = curMap };

    public void NextFrame(ZWorld world)
    {
        Fixed t1 = ElapsedTime, t2 = t1 + FixedTime.FrameDuration;
        ElapsedTime = t2;
        Scroll(world, t1, t2);
        if (CurPos >= CurMap.TileLength)
            NextTile(world, t2);
        UpdateExtends(world);
    }

    /// <summary>Places the units that belong to the tile from its start.</summary>
    public void OnTileActivate(ZWorld world)
    {
        foreach (ZGroundedUnitGroup group in CurMap.GroundedGroups ?? [])
        {
            if (group.SpawnsOnActivate)
                SpawnsGroup(world, group);
        }
    }

    public void OnTileInactivate(ZWorld world) => DisposeGrounded(world);

    public void SpawnsGroup(ZWorld world, string groupName)
    {
        foreach (ZGroundedUnitGroup group in CurMap.GroundedGroups ?? [])
        {
            if (group.Name != groupName)
                continue;
            SpawnsGroup(world, group);
            return;
        }
    }

    public void SpawnsGroup(ZWorld world, in ZGroundedUnitGroup group)
    {
        foreach (ZGroundedUnitInfo unit in group.Units)
        {
            if (!DesignRows.Document.Units.TryGetValue(unit.UnitID, out Design.Unit? row))
                continue;
            try
            {
                Spawn(world, row, unit.Transform);
            }
            catch (Exception error)
            {
                Log.Error(error, $"Unit #{unit.UnitID} of the map '{CurMap.Name}' can't be made");
            }
        }
    }

    public void UpdateExtends(ZWorld world)
    {
        MapTransform.localPosition = FVector2.down * CurPos;
        if (CurMap.Actions == null)
            return;
        while (CurrentActionIndex < CurMap.Actions.Length && CurPos >= CurMap.Actions[CurrentActionIndex].Position)
        {
            ZTileMapAction action = CurMap.Actions[CurrentActionIndex++];
            try
            {
                action.Execute(world);
            }
            catch (Exception error)
            {
                Log.Error(error, $"An action of the map '{CurMap.Name}' failed");
            }
        }
    }

    public void DisposeGrounded(ZWorld world)
    {
        foreach (ZGroundedEntity grounded in Grounded)
            world.DisposeEntity(grounded.Entity, true);
        Grounded.Clear();
    }

    private void NextTile(ZWorld world, Fixed now)
    {
        CurPos = Fixed.Repeat(CurPos, CurMap.TileLength);
        DisposeGrounded(world);
        OnResume(world, now);
        if (NextMaps.Count > 0)
        {
            CurMap = NextMaps[0];
            NextMaps.RemoveAt(0);
            CurrentActionIndex = 0;
        }
        else if (TryGetRandomRepeatMap(world, CurMap.Class.TailClass, out ZTileMap? map))
        {
            CurMap = map!;
            CurrentActionIndex = 0;
        }
        // Without another tile the same one repeats, with its units but without its actions.
        OnTileActivate(world);
    }

    private void Spawn(ZWorld world, Design.Unit row, in ZTransformSnapshot place)
    {
        ZEntity e = world.NewEntity(
            row, world.CurrentUnitLevel, ZTransformData.Create(place), Fixed.Zero, null, ZEntityPhases.Grounded);

        // They leave with their tile, however far outside they stand.
        e.Move!.DisposeOnOutOfEdges = ZBoundEdges.None;
        foreach (ZEntity carried in e.Group!.Carries ?? [])
            carried.Move!.DisposeOnOutOfEdges = ZBoundEdges.None;
        e.Transform!.Parent = MapTransform;
        Grounded.Add(new ZGroundedEntity(place, e));
    }
}
