using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>Loads the templates, timelines and films of a battle before it begins, and keeps the pools of visuals.</summary>
public sealed partial class ZWorldAssetManagement : Component, IUpdated
{
    private const string PrefabFolder = "zentor/prefabs/";
    private const string MapFolder = "zentor/map/";
    private const string TimelineFolder = "zentor/qte/";
    private const string CinemaFolder = "zentor/qte/";
    private const string HintFolder = "zentor/buff/";

    /// <summary>Copies of each buff that are made before the battle. More are seldom seen at once.</summary>
    private const int SpareBuffs = 2;

    private readonly Dictionary<string, Queue<ZEntityBehaviour>> EntityPool = [];

    /// <summary>Visuals that still play their exits. They go back to their pools when that is over.</summary>
    private readonly List<(Component Visual, double Due)> _leaving = [];

    public Dictionary<string, Template> MapAssets { get; } = [];

    public Dictionary<string, Timeline> TimelineAssets { get; } = [];

    /// <summary>By the buff's class.</summary>
    public Dictionary<string, Prefab<BuffBehaviour>> BuffAssets { get; } = [];

    public Dictionary<string, Prefab<ZEntityBehaviour>> EntityAssets { get; } = [];

    public Dictionary<string, Prefab<BuffHintBehaviour>> BuffHintAssets { get; } = [];

    /// <summary>Guides that freeze the battle while they run.</summary>
    public Dictionary<string, GuideUnit> GuideAssets { get; } = [];

    /// <summary>Cinemas by name. They are made before the battle, and inactive until they play.</summary>
    public Dictionary<string, QTECinema> QTEAssets { get; } = [];

    public Task PreloadAsync(Design.Skill skill) => PreloadAsync(skill.Preloads);

    public Task PreloadAsync(Design.Stage stage) => PreloadAsync(stage.Preloads);

    /// <summary>Loads the assets. One that doesn't exist is left out, and the battle goes on without it.</summary>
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
                    await PreloadTimelineAsync(asset.Timeline);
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
                    await PreloadGuideAsync(asset.Guide);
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

    /// <summary>Loads one aircraft of the player's team with its skills.</summary>
    public async Task PreloadAsync(AircraftInfo info)
    {
        await PreloadAsync(info.Aircraft, info.Skin);
        if (info.Skills == null)
            return;
        foreach (ZLevelID skill in info.Skills.Concat(info.Pilot.SkillArray ?? []))
            await PreloadAsync(ZentorDocument.Instance!.Skills.GetValueOrDefault(skill.ID)
                ?? throw new ArgumentException($"missing Skill reference #{skill.ID}"));
    }

    public async Task PreloadMapAsync(string name)
    {
        if (MapAssets.ContainsKey(name) || await LoadTemplate(MapFolder + name) is not { } template)
            return;
        MapAssets.Add(name, template);
        // Uploads the ground's models now: otherwise the battle would stand still in its first picture.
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
        // Fills the pool, so that nothing is made during the battle. The hangar's viewer shows one aircraft and skips that, so that its
        // window opens at once.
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
        if (QTEAssets.ContainsKey(name) || await LoadTemplate(CinemaFolder + name) is not { } template
            || template.RootType != typeof(QTECinema))
        {
            return;
        }

        SceneObject cinema = template.InstantiateAsleep(Object);
        Prepare(cinema);
        cinema.SetActive(false);
        cinema.Wake();
        QTEAssets.Add(name, cinema.Get<QTECinema>()!);
    }

    public Task PreloadTimelineAsync(string name) => Load(TimelineAssets, TimelineFolder, name);

    public Task PreloadGuideAsync(string name) => Load(GuideAssets, ResourceTools.GetGuideUnitPath(), name);

    public async Task PreloadBuffHintAsync(string name)
    {
        if (BuffHintAssets.ContainsKey(name) || await LoadPrefab<BuffHintBehaviour>(HintFolder + name) is not { } prefab)
            return;
        BuffHintAssets.Add(name, prefab);
        prefab.Reserve(SpareBuffs);
    }

    /// <summary>A new visual; null when there is no such asset.</summary>
    public ZEntityBehaviour? NewEntity(string name, SceneObject parent)
    {
        if (!EntityAssets.TryGetValue(name, out Prefab<ZEntityBehaviour>? prefab))
            return null;
        SceneObject made = prefab.Template.InstantiateAsleep(parent);
        made.GetBelow<ZEntityBehaviourExtensions>(includeInactive: true)?.Object.Destroy();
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
                continue; // destroyed together with its carrier
            visual = next;
            visual.Object.SetActive(true);
            return true;
        }

        return false;
    }

    /// <param name="span">Seconds of game time that the visual's exit takes.</param>
    public void RecycleEntity(ZEntityBehaviour visual, float span)
    {
        if (visual.Recyclable)
            RecycleAfterSeconds(visual, span);
        else
            visual.Object.Destroy(span);
    }

    /// <summary>Puts an entity's, a buff's or a hint's visual back into its pool after that time.</summary>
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

    /// <summary>Loads the object's sounds and uploads its models, which would otherwise happen in the middle of the battle.</summary>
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

    /// <summary>Ends the loading when the battle or the viewer was closed meanwhile: nothing can be made there any more.</summary>
    private async Task<Template?> LoadTemplate(string path)
    {
        Template? template = await ResourceBundle.LoadAsync<Template>(path);
        Destroyed.ThrowIfCancellationRequested();
        return template;
    }

    /// <summary>
    /// Null when the template's root is another type: buffs and entities share a folder, and the name alone doesn't tell them apart.
    /// </summary>
    private async Task<Prefab<T>?> LoadPrefab<T>(string path) where T : Component =>
        await LoadTemplate(path) is { } template && template.RootType == typeof(T) ? new Prefab<T>(template, Object) : null;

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
