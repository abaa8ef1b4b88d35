using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Scrolls the ground under the battle, with the entities that stand on it, smoothly between the battle's frames.</summary>
public sealed class ZTileMapManagement : Component
{
    /// <summary>
    /// From this share of the way on, a piece that is laid is still in sight at the end, so it must be one of the last pieces.
    /// </summary>
    private const float LastPart = 0.25f;

    /// <summary>Height of the rocks and houses that may not cut through fire and smoke either.</summary>
    private const float Rocks = 2.5f;

    private ZWorldBehaviour _scene = null!;
    private ZWorld? World;
    private float _lastPosition = float.MaxValue;
    private float _edge; // where one piece of ground ends and the next begins, in units of the map
    private float _shownHeight;
    private float _blendFrom;
    private float _blendElapsed;
    private float _blendDuration;
    private bool _enableMinor;

    [FromTemplate]
    public SceneObject GroundedEntitiesNode { get; set; } = null!;

    public Ease HeightCurveTransitMethod { get; set; } = Ease.InOutSine;

    /// <summary>Seconds in which the height changes from one map's to the next.</summary>
    public float HeightCurveDefaultTransitDuration { get; set; } = 2;

    public List<ZTileMapBehaviour> JoinedList { get; } = [];

    /// <summary>The map that the battle is on now.</summary>
    public ZTileMapBehaviour? ActiveMap { get; private set; }

    /// <summary>Units that the ground has scrolled since the battle's last frame.</summary>
    public float LastSyncIncrements { get; private set; }

    public float CurrentPosition { get; private set; }

    /// <summary>Shows the far ground that only cinemas see.</summary>
    public bool EnableMinor
    {
        set
        {
            _enableMinor = value;
            ActiveMap?.SetMinorActive(value);
        }
    }

    public void Assign(ZWorldBehaviour scene, ZWorld world)
    {
        _scene = scene;
        World = world;
        ActiveMap?.Object.SetActive(false);
        ActiveMap = null;
        JoinMap(world.Stage!.DefaultMap);
        foreach (ZTileMap map in world.Stage.ReferenceMaps)
            JoinMap(map);
        UpdateManaged();
    }

    public void UpdateManaged()
    {
        if (World?.TileMap is not { } tiles)
            return;
        float position = tiles.CurPos;
        SetActiveTile(tiles.CurMap, restarted: position < _lastPosition);
        _lastPosition = position;
        // From the battle's own clock, so that a pause or a hitch doesn't make the ground jump.
        float speed = (float)tiles.GetCurrentMoveSpeed(World);
        LastSyncIncrements = speed * _scene.Lead;
        if (ActiveMap == null)
            return;
        CurrentPosition = position + LastSyncIncrements;
        Transform ground = Transform.Parent!;
        _scene.Blasts.DriftBelow = (new Vector3(0, 0, -speed * ground.LocalScale.Z) - _scene.Blasts.Drift) / -ground.LocalPosition.Y;
        _scene.Blasts.Ground = Transform.Position.Y + Rocks;
        GroundedEntitiesNode.Transform.LocalPosition = new Vector3(0, 0, -CurrentPosition);
        foreach (ZTileMapBehaviour map in JoinedList)
        {
            if (!map.IsLaid)
                continue;
            map.Assign(CurrentPosition);
            map.Clear(CurrentPosition);
            if (!map.IsLaid)
                map.Object.SetActive(false);
        }

        UpdateHeight();
    }

    private void JoinMap(ZTileMap map)
    {
        if (map.Behaviour is not ZTileMapBehaviour { IsDestroyed: false })
            map.Behaviour = ResolveMap(map.Name);
    }

    private ZTileMapBehaviour ResolveMap(string name)
    {
        if (JoinedList.Find(joined => joined.Object.Name == name) is { } known)
            return known;
        if (!_scene.Assets.MapAssets.TryGetValue(name, out Template? template))
            throw new ArgumentException($"cannot resolve Map asset '{name}'");
        ZTileMapBehaviour made = template.Instantiate<ZTileMapBehaviour>(Object);
        made.Object.Name = name;
        made.First = World!.Stage!.ID;
        made.Object.SetActive(false);
        ZWorldAssetManagement.Prepare(made.Object);
        JoinedList.Add(made);
        return made;
    }

    private void SetActiveTile(ZTileMap map, bool restarted)
    {
        var next = map.Behaviour as ZTileMapBehaviour;
        if (next == ActiveMap && !restarted)
            return;
        ZTileMapBehaviour? before = ActiveMap;
        if (before != null)
            foreach (ZTileMapBehaviour laid in JoinedList)
                laid.Shift(before.TileLength);
        ActiveMap = next.OrNone();
        if (ActiveMap == null)
            return;

        ActiveMap.Object.SetActive(true);
        ActiveMap.SetMinorActive(_enableMinor);
        if (before == null)
        {
            _edge = ActiveMap.Ahead;
            ActiveMap.Lay(_edge - ActiveMap.TileLength);
        }

        ActiveMap.Lay(_edge, front: before != null && before.Ground != ActiveMap.Ground, last: IsNearEnd());
        if (before == ActiveMap)
            return;
        _blendFrom = _shownHeight;
        _blendElapsed = 0;
        _blendDuration = before == null ? 0
            : ActiveMap.TileHeightTransitDuration > 0 ? ActiveMap.TileHeightTransitDuration
            : HeightCurveDefaultTransitDuration;
    }

    private bool IsNearEnd() =>
        World is { Stage: { MileageMode: ZMileageMode.Limited } stage } world
        && (float)(world.Mileage.CurrentMileage / stage.TotalMileage) > 1 - LastPart;

    private void UpdateHeight()
    {
        float height = ActiveMap!.GetTileHeight(CurrentPosition);
        if (_blendElapsed < _blendDuration)
        {
            _blendElapsed += Time.Delta;
            height = _blendFrom + (height - _blendFrom) * HeightCurveTransitMethod.At(_blendElapsed / _blendDuration);
        }

        if (MathF.Abs(height - _shownHeight) < 1e-4f)
            return;
        _shownHeight = height;
        Transform.LocalPosition = Transform.LocalPosition with { Y = -height };
    }
}
