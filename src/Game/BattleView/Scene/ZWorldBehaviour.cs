using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The battle's scene, and the only bridge between it and the battle's world (<see cref="ZWorld"/>). It loads what the battle needs, runs
/// the world's frames, shows their events, and passes the player's steering on.
/// </summary>
public sealed partial class ZWorldBehaviour : Component, IUpdateHandler, IWorldBehaviour
{
    private readonly Queue<Action<ZWorldBehaviour>> PostUpdate = new();

    /// <summary>Key of the game data under which tools set the seed of the next battles.</summary>
    public const string SeedKey = "Game.Battle.Seed";

    /// <summary>Seed of the battle, to repeat an earlier one; null for a new seed.</summary>
    public int? Seed { get; set; }

    /// <summary>
    /// Records the flight, or steers it from a replay or by the autopilot. Created when first used, because it reserves room for a whole
    /// flight and the hangar's viewer doesn't need it.
    /// </summary>
    public BattleLog Flight { get => field ??= new BattleLog(); set; }

    /// <summary>Parent of the interface above the battle.</summary>
    [FromTemplate]
    public RectTransform UIRect { get; set; } = null!;

    /// <summary>Parent of hit-point bars and ordinary damage.</summary>
    [FromTemplate]
    public RectTransform GeneralRect { get; set; } = null!;

    /// <summary>Parent of critical damage.</summary>
    [FromTemplate]
    public RectTransform HighlightRect { get; set; } = null!;

    [FromTemplate(Optional = true)]
    public ZPlayerMoveBehaviour? MoveBehaviour { get; set; }

    [FromTemplate]
    public ZTileMapManagement TileMapManager { get; set; } = null!;

    /// <summary>Draws explosions and sparks.</summary>
    [FromTemplate]
    public Blasts Blasts { get; set; } = null!;

    /// <summary>Draws wrecks that fall.</summary>
    [FromTemplate]
    public Wrecks Wrecks { get; set; } = null!;

    [FromTemplate]
    public Splashes Splashes { get; set; } = null!;

    [FromTemplate]
    public SupportPass Supports { get; set; } = null!;

    [FromTemplate]
    public BattleSounds Sounds { get; set; } = null!;

    /// <summary>Clouds of the environment; null when it has none.</summary>
    public ZCloudBehaviour? CloudBehaviour { get; set; }

    public ZMenuBehaviour? MenuBehaviour => BattleUIBehaviour.OrNone()?.m_MenuBehaviour;

    [FromTemplate]
    public ZCameraBehaviour CameraBehaviour { get; set; } = null!;

    [FromTemplate(Optional = true)]
    public ZCameraVibrateBehaviour? VibrateBehaviour { get; set; }

    /// <summary>The display. Null in the mini game and in the hangar's viewer.</summary>
    [FromTemplate(Optional = true)]
    public ZBattleUIBehaviour? BattleUIBehaviour { get; set; }

    [FromTemplate]
    public ZGameEnvironmentDeployer EnvironmentDeployer { get; set; } = null!;

    public ZWorldActionManagement ActionManager { get; private set; } = null!;

    /// <summary>Null until one of the Create methods was called.</summary>
    public ZWorld? World { get; private set; }

    public ZWorldBehaviourState State { get; private set; }

    /// <summary>Entities that already fly in but aren't part of the battle yet.</summary>
    public List<ZEntity> WillJoinEntities { get; private set; } = null!;

    public ZWorldAssetManagement Assets { get; private set; } = null!;

    public ZWorldTimeManager GameTimer { get; private set; } = null!;

    public Camera MainCamera => CameraBehaviour.FieldCamera;

    /// <summary>The aircraft that the player steers.</summary>
    public ZEntity? MainEntity => World?.UserControl.Target;

    /// <summary>Place of the player's steering, from the left edge (0) to the right (1).</summary>
    public Fixed PlayerNormalizedPosition => World is not { } world
        ? Fixed.Half
        : Fixed.Clamp01((world.UserControl.MoveTo.x - world.MoveEdges.Min.x) / (world.MoveEdges.Max.x - world.MoveEdges.Min.x));

    public bool IsFreezed => GameTimer.Paused;

    public bool IsPause => MenuBehaviour is { ActionOccupied: true };

    /// <summary>
    /// Seconds since the battle's last frame: less than one frame. Everything that moves is drawn that much further on, because pictures
    /// and frames don't come at the same moments and movements would stutter.
    /// </summary>
    public float Lead { get; private set; }

    /// <summary>Creates a copy below the battle's own scene.</summary>
    public SceneObject Instantiate3D(Template template) => template.Instantiate(Object);

    public SceneObject Instantiate2D(Template template) => template.Instantiate(UIRect.Object);

    protected override void OnCreated()
    {
        WillJoinEntities = PoolFactory.RentList<ZEntity>();
        ActionManager = Object.Add<ZWorldActionManagement>();
        GameTimer = Object.Add<ZWorldTimeManager>();
        Assets = Object.Add<ZWorldAssetManagement>();
        InitialDamageEffectPool();
        if (BattleUIBehaviour != null)
            BattleUIBehaviour.m_WorldBehaviour = MenuBehaviour!.m_WorldBehaviour = this;
    }

    protected override void OnStart() => MenuBehaviour?.Initialize();

    protected override void OnEnabled()
    {
        UpdateManager.Add(this);
        Device.FocusChanged += OnFocusChanged;
    }

    protected override void OnDisabled()
    {
        UpdateManager.Remove(this);
        Device.FocusChanged -= OnFocusChanged;
    }

    protected override void OnDestroyed()
    {
        World?.Dispose();
        World = null;
        PoolFactory.Return(WillJoinEntities);
        ResetDamageEffectPool();
    }
}
