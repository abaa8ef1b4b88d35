using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>
/// All that the running battle makes copies of, loaded before it begins, and the visuals that wait to be used again.
/// </summary>
public sealed partial class ZWorldAssetManagement : Component, IUpdated
{
    private const string PrefabFolder = "zentor/prefabs/";
    private const string MapFolder = "zentor/map/";
    private const string TimelineFolder = "zentor/qte/";
    private const string CinemaFolder = "zentor/qte/";
    private const string HintFolder = "zentor/buff/";

    /// <summary>Of each kind. More are seldom seen at once.</summary>
    private const int SpareBuffs = 2;

    private readonly Dictionary<string, Queue<ZEntityBehaviour>> EntityPool = [];

    /// <summary>They still play their exits.</summary>
    private readonly List<(Component Visual, double Due)> _leaving = [];

    public Dictionary<string, Template> MapAssets { get; } = [];

    public Dictionary<string, Timeline> TimelineAssets { get; } = [];

    /// <summary>By the buff's class.</summary>
    public Dictionary<string, Prefab<BuffBehaviour>> BuffAssets { get; } = [];

    public Dictionary<string, Prefab<ZEntityBehaviour>> EntityAssets { get; } = [];

    public Dictionary<string, Prefab<BuffHintBehaviour>> BuffHintAssets { get; } = [];

    /// <summary>What the battle stands still for.</summary>
    public Dictionary<string, GuideUnit> GuideAssets { get; } = [];

    /// <summary>Cinemas by name, made and asleep: nothing is made in the middle of the fight.</summary>
    public Dictionary<string, QTECinema> QTEAssets { get; } = [];

    public Task PreloadAsync(Design.Skill skill) => PreloadAsync(skill.Preloads);

    public Task PreloadAsync(Design.Stage stage) => PreloadAsync(stage.Preloads);

    /// <summary>An asset that doesn't exist stores nothing; whoever wanted it goes without.</summary>
    public async Task PreloadAsync(IEnumerable<Design.Asset> assets)
    {
        foreach (Design.Asset asset in assets)
        {
            switch (asset.SrcCase)
            {
                case Design.Asset.SrcOneofCase.Map:
                    await PreloadMapAsync(asset.Map);
                    break;
                case Design.Asset.SrcOneofCase.Timeline:
                    await Load(TimelineAssets, TimelineFolder, asset.Timeline);
                    break;
                case Design.Asset.SrcOneofCase.Buff:
                    await PreloadBuffAsync(asset.Buff);
                    break;
                case Design.Asset.SrcOneofCase.Prefab:
                    await PreloadEntityAsync(asset.Prefab);
                    break;
                case Design.Asset.SrcOneofCase.QTE:
                    await PreloadQTEAsync(asset.QTE);
                    break;
                case Design.Asset.SrcOneofCase.Guide:
                    await Load(GuideAssets, ResourceTools.GetGuideUnitPath(), asset.Guide);
                    break;
                case Design.Asset.SrcOneofCase.BuffHint:
                    await PreloadBuffHintAsync(asset.BuffHint);
                    break;
            }
        }
    }

    public async Task PreloadAsync(Design.Airplane aircraft, AircraftSkin skin)
    {
        await PreloadEntityAsync(string.IsNullOrEmpty(skin.OverridePrefab) ? NameOf(aircraft.Entity) : skin.OverridePrefab);
        await PreloadAsync(aircraft.Preloads);
    }

    /// <summary>All that one aircraft of the player's team brings along.</summary>
    public async Task PreloadAsync(AircraftInfo info)
    {
        await PreloadAsync(info.Aircraft, info.Skin);
        if (info.Skills == null)
            return;
        foreach (ZLevelID skill in info.Skills.Concat(info.Pilot.SkillArray ?? []))
            await PreloadAsync(ZentorDocument.Instance!.Skills.GetValueOrDefault(skill.ID) ?? throw new ArgumentException($"missing Skill reference #{skill.ID}"));
    }

    public async Task PreloadMapAsync(string name)
    {
        if (MapAssets.ContainsKey(name) || await ResourceBundle.LoadAsync<Template>(MapFolder + name) is not { } template)
            return;
        MapAssets.Add(name, template);
        // Reading its ground takes long: the battle would stand still in its first picture.
        SceneObject sample = template.InstantiateAsleep(Object);
        Prepare(sample);
        sample.Destroy();
    }

    public async Task PreloadEntityAsync(string name)
    {
        if (EntityAssets.ContainsKey(name) || await LoadPrefab<ZEntityBehaviour>(PrefabFolder + name) is not { } prefab)
            return;
        EntityAssets.Add(name, prefab);
        Prepare(prefab.Sample.Object);
        // What comes in numbers is made now, not in the middle of the fight, and has lived for a moment.
        // Where one aircraft is only shown, a few do, and the window opens at once.
        int reserve = Get<ZWorldBehaviour>()!.World?.Flags.Any(ZWorldFlags.Viewer) == true ? 0 : prefab.Sample.Reserve;
        for (int i = 0; i < reserve; i++)
            DoRecycleEntity(NewEntity(name, Object)!);
    }

    public async Task PreloadBuffAsync(string name)
    {
        if (BuffAssets.ContainsKey(name) || await LoadPrefab<BuffBehaviour>(PrefabFolder + name) is not { } prefab)
            return;
        BuffAssets.Add(name, prefab);
        Prepare(prefab.Sample.Object);
        prefab.Reserve(SpareBuffs);
    }

    public async Task PreloadQTEAsync(string name)
    {
        if (QTEAssets.ContainsKey(name) || await ResourceBundle.LoadAsync<Template>(CinemaFolder + name) is not { } template || template.RootType != typeof(QTECinema))
            return;
        SceneObject cinema = template.InstantiateAsleep(Object);
        Prepare(cinema);
        cinema.SetActive(false);
        cinema.Wake();
        QTEAssets.Add(name, cinema.Get<QTECinema>()!);
    }

    public async Task PreloadBuffHintAsync(string name)
    {
        if (BuffHintAssets.ContainsKey(name) || await LoadPrefab<BuffHintBehaviour>(HintFolder + name) is not { } prefab)
            return;
        BuffHintAssets.Add(name, prefab);
        prefab.Reserve(SpareBuffs);
    }

    /// <summary>A new visual, or none without such an asset.</summary>
    public ZEntityBehaviour? NewEntity(string name, SceneObject parent)
    {
        if (!EntityAssets.TryGetValue(name, out Prefab<ZEntityBehaviour>? prefab))
            return null;
        SceneObject made = prefab.Template.InstantiateAsleep(parent);
        ZEntityBehaviour visual = made.Get<ZEntityBehaviour>()!;
        visual.AssetName = name;
        visual.WorldBehaviour = Get<ZWorldBehaviour>()!;
        made.Wake();
        return visual;
    }

    public bool TryReuseEntity(string name, [NotNullWhen(true)] out ZEntityBehaviour? visual)
    {
        visual = null;
        if (!EntityPool.TryGetValue(name, out Queue<ZEntityBehaviour>? idle))
            return false;
        while (idle.TryDequeue(out ZEntityBehaviour? next))
        {
            if (next.IsDestroyed)
                continue; // went down with its carrier
            visual = next;
            visual.Object.SetActive(true);
            return true;
        }

        return false;
    }

    /// <param name="span">Seconds of game time that its exit takes.</param>
    public void RecycleEntity(ZEntityBehaviour visual, float span)
    {
        if (visual.Recyclable)
            RecycleAfterSeconds(visual, span);
        else
            visual.Object.Destroy(span);
    }

    /// <summary>For all that the battle takes back: entities, buffs and hints.</summary>
    /// <param name="span">Seconds of game time.</param>
    public void RecycleAfterSeconds(Component visual, float span)
    {
        if (span > 0)
            _leaving.Add((visual, Time.Now + span));
        else
            TakeBack(visual);
    }

    void IUpdated.Update()
    {
        for (int i = 0; i < _leaving.Count; i++)
        {
            (Component visual, double due) = _leaving[i];
            if (Time.Now < due)
                continue;
            _leaving.RemoveAt(i--);
            TakeBack(visual);
        }
    }

    /// <summary>Hands over to the sound and drawing devices what they would otherwise take in the middle of the fight.</summary>
    public static void Prepare(SceneObject sample)
    {
        foreach (ZEntityBehaviourSound sound in sample.AllBelow<ZEntityBehaviourSound>(includeInactive: true))
            AudioManager.GetAudioClip(sound.Clip);
        foreach (BuffGlow glow in sample.AllBelow<BuffGlow>(includeInactive: true))
            AudioManager.GetAudioClip(glow.Sound);
        if (Graphics.Device is not { } device)
            return;
        foreach (ModelVisual visual in sample.AllBelow<ModelVisual>(includeInactive: true))
            foreach (ModelPiece piece in visual.Model?.Pieces ?? [])
                device.Prepare(piece.Mesh);
    }

    private static string NameOf(Design.Entity? entity) => entity?.PrefabTypeCase switch
    {
        Design.Entity.PrefabTypeOneofCase.PrefabID => entity.PrefabID.ToString(CultureInfo.InvariantCulture),
        Design.Entity.PrefabTypeOneofCase.Prefab => entity.Prefab,
        _ => throw new ArgumentException("an aircraft names no prefab"),
    };

    private static async Task Load<T>(Dictionary<string, T> into, string folder, string name) where T : class
    {
        if (!into.ContainsKey(name) && await ResourceBundle.LoadAsync<T>(folder + name) is { } asset)
            into.Add(name, asset);
    }

    /// <summary>Buffs and entities share their folder, so the name alone doesn't say what it is.</summary>
    private async Task<Prefab<T>?> LoadPrefab<T>(string path) where T : Component =>
        await ResourceBundle.LoadAsync<Template>(path) is { } template && template.RootType == typeof(T) ? new Prefab<T>(template, Object) : null;

    private void TakeBack(Component visual)
    {
        switch (visual)
        {
            case { IsDestroyed: true }:
                break;
            case ZEntityBehaviour entity:
                DoRecycleEntity(entity);
                break;
            case BuffBehaviour buff:
                buff.Source.Return(buff);
                break;
            case BuffHintBehaviour hint:
                hint.Source.Return(hint);
                break;
        }
    }

    private void DoRecycleEntity(ZEntityBehaviour visual)
    {
        visual.Object.SetActive(false);
        visual.Reuse();
        PoolOf(visual.AssetName).Enqueue(visual);
    }

    private Queue<ZEntityBehaviour> PoolOf(string name)
    {
        if (!EntityPool.TryGetValue(name, out Queue<ZEntityBehaviour>? idle))
            EntityPool[name] = idle = new Queue<ZEntityBehaviour>(32);
        return idle;
    }
}
