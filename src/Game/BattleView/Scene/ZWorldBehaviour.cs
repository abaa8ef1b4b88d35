using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The battle on the screen, and the only bridge between its world and the scene: loads what it needs, steps the world
/// once a frame, shows what has happened, and gives the player's steering to it.
/// </summary>
public sealed partial class ZWorldBehaviour : Component, IUpdateHandler, IWorldBehaviour
{
    private readonly Queue<Action<ZWorldBehaviour>> PostUpdate = new();

    /// <summary>Where tools hand over the seed of the next battles.</summary>
    public const string SeedKey = "Game.Battle.Seed";

    /// <summary>Set from outside to fly a battle again; otherwise each one has a seed of its own.</summary>
    public int? Seed { get; set; }

    /// <summary>Keeps the flight, and may steer it. It has room for a whole one: where aircraft are only shown nobody asks for it.</summary>
    public BattleLog Flight { get => field ??= new BattleLog(); set; }

    /// <summary>Parent of what lies above the battle.</summary>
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

    /// <summary>Explosions and sparks of the whole battle.</summary>
    [FromTemplate]
    public Blasts Blasts { get; set; } = null!;

    /// <summary>What was shot down and still falls.</summary>
    [FromTemplate]
    public Wrecks Wrecks { get; set; } = null!;

    [FromTemplate]
    public Splashes Splashes { get; set; } = null!;

    [FromTemplate]
    public SupportPass Supports { get; set; } = null!;

    [FromTemplate]
    public BattleSounds Sounds { get; set; } = null!;

    /// <summary>The environment's; some have none.</summary>
    public ZCloudBehaviour? CloudBehaviour { get; set; }

    public ZMenuBehaviour? MenuBehaviour => BattleUIBehaviour.OrNone()?.m_MenuBehaviour;

    [FromTemplate]
    public ZCameraBehaviour CameraBehaviour { get; set; } = null!;

    [FromTemplate(Optional = true)]
    public ZCameraVibrateBehaviour? VibrateBehaviour { get; set; }

    /// <summary>None in the mini game and where aircraft are only shown.</summary>
    [FromTemplate(Optional = true)]
    public ZBattleUIBehaviour? BattleUIBehaviour { get; set; }

    [FromTemplate]
    public ZGameEnvironmentDeployer EnvironmentDeployer { get; set; } = null!;

    public ZWorldActionManagement ActionManager { get; private set; } = null!;

    /// <summary>Null before one of the create operations.</summary>
    public ZWorld? World { get; private set; }

    public ZWorldBehaviourState State { get; private set; }

    /// <summary>Seen already, not yet part of the battle.</summary>
    public List<ZEntity> WillJoinEntities { get; private set; } = null!;

    public ZWorldAssetManagement Assets { get; private set; } = null!;

    public ZWorldTimeManager GameTimer { get; private set; } = null!;

    public Camera MainCamera => CameraBehaviour.FieldCamera;

    /// <summary>Whom the player steers.</summary>
    public ZEntity? MainEntity => World?.UserControl.Target;

    /// <summary>Where the player wants to be, from the left edge (0) to the right (1).</summary>
    public Fixed PlayerNormalizedPosition => World is not { } world
        ? Fixed.Half
        : Fixed.Clamp01((world.UserControl.MoveTo.x - world.MoveEdges.Min.x) / (world.MoveEdges.Max.x - world.MoveEdges.Min.x));

    public bool IsFreezed => GameTimer.Paused;

    public bool IsPause => MenuBehaviour is { ActionOccupied: true };

    /// <summary>
    /// Seconds by which this picture is ahead of the battle's last frame: less than one frame. Whatever moves is shown that
    /// much further on, or it would stutter wherever pictures and frames don't come in step.
    /// </summary>
    public float Lead { get; private set; }

    /// <summary>In the scene, as an object of the battle's world.</summary>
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
