using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Shows one entity of the battle: where it is, what happens to it, what hangs on it.</summary>
public sealed partial class ZEntityBehaviour : Component, IEntityBehaviour
{
    private Vector2 _shown;
    private int _shownFrame;
    private Vector2 _half;

    /// <summary>Comes back instead of being destroyed.</summary>
    public bool Recyclable { get; set; }

    /// <summary>How many are made before the battle begins.</summary>
    public int Reserve { get; set; }

    /// <summary>Comes and goes without effects where pictures must be cheap.</summary>
    public bool SupportLowQualityMode { get; set; }

    public string AssetName { get; set; } = "";

    /// <summary>Children that each life begins with switched on or off.</summary>
    public RestoreActivation[] RestoreActivations { get; set; } = [];

    /// <summary>Without one the visual just follows the entity along its path.</summary>
    [FromTemplate(Optional = true)]
    public TimelineDirector? DirectorForTimeline { get; set; }

    /// <summary>What it carries hangs here.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? MainFrameNode { get; set; }

    /// <summary>The part that can be hidden.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? VisualNode { get; set; }

    [FromTemplate(Optional = true)]
    public ZGotDamageEffectBehaviour? GotDamageEffect { get; set; }

    /// <summary>Banks when it moves sideways, if the battle wants it.</summary>
    public bool DoSlant { get; set; }

    public bool HudOnVisualNode { get; set; }

    /// <summary>Units of the battle ahead of the visual's middle at which its bar hangs; less than 0 is behind.</summary>
    public float HudAhead { get; set; }

    /// <summary>How much larger it is as the boss of a stage.</summary>
    public float BossScale { get; set; } = 1;

    /// <summary>It lies on the ground though it goes its own way, as ships do: shown there, it is where the battle has it.</summary>
    public bool Afloat { get; set; }

    /// <summary>It flies a little higher or lower than who came before it: where two cross, one passes over the other.</summary>
    public bool Staggered { get; set; }

    /// <summary>It has a sign to be read, which doesn't turn with its way.</summary>
    public bool Upright { get; set; }

    public ZEntityBehaviourLink[] Links { get; set; } = [];

    public ZWorldBehaviour WorldBehaviour { get; set; } = null!;

    public ZEntity? Entity { get; set; }

    /// <summary>Units above the battle's plane, for the eye alone.</summary>
    public float Height { get; set; }

    public ZEntityHUDBehaviour? HUD { get; set; }

    public ZBattleHPLinkType HPLinkCase { get; set; }

    /// <summary>On the battle's plane, as of its last frame.</summary>
    public Vector2 PredictPosition { get; private set; }

    /// <summary>Units a second.</summary>
    public Vector2 PredictMove { get; private set; }

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public ZEntitySlant? Slant { get; private set; }

    public bool IsAlive => !IsDestroyed;

    /// <summary>How far it reaches from its middle to the side and ahead, as it stands now.</summary>
    public Vector2 Reach
    {
        get
        {
            Vector3 wing = Transform.Right * _half.X, nose = Transform.Ahead * _half.Y;
            return new Vector2(MathF.Abs(wing.X) + MathF.Abs(nose.X), MathF.Abs(wing.Z) + MathF.Abs(nose.Z)) * (VisualNode?.Transform.LocalScale.X ?? 1);
        }
    }

    public bool LowQualityMode => SupportLowQualityMode && Graphics.Quality == Quality.Low;

    /// <summary>Takes over where the battle has the entity now.</summary>
    public void UpdateTransform()
    {
        if (Entity?.Transform is not { } transform)
            return;
        if (!IsPlayingTimeline)
        {
            bool local = IsLocal;
            Vector2 place = local ? transform._localPosition : transform.worldPosition;
            Rotation = Facing(local ? transform.localOrientedRotation : transform.worldOrientedRotation);
            PredictMove = SpeedOf(transform, place);
            PredictPosition = place;
        }

        Show();
    }

    /// <summary>Moves on between two frames of the battle.</summary>
    public void UpdatePredictTransform() => Show();

    public void UpdateHUDTransform()
    {
        if (HUD.Exists())
            WorldBehaviour.SetRectPosition(HUD.Rect, (HudOnVisualNode && VisualNode != null ? VisualNode : Object).Transform.Position + new Vector3(0, 0, HudAhead));
    }

    public void SetVisible(bool visible)
    {
        VisualNode?.SetActive(visible);
        if (HUD.Exists())
            HUD.Object.SetActive(visible);
        foreach (BuffBehaviour buff in Buffs)
            buff.OrNone()?.Object.SetActive(visible);
        DropBuffHints();
    }

    /// <summary>The object that the link leads to.</summary>
    public SceneObject? FindLink(int id)
    {
        foreach (ZEntityBehaviourLink link in Links)
            if (link.ID == id)
                return link.LinkTo;
        return null;
    }

    public void JoinCarries()
    {
        foreach (ZEntity carried in Entity?.Group?.Carries ?? [])
            if (carried.Behaviour is ZEntityBehaviour { IsAlive: true } visual)
                Carry(visual);
    }

    public void Carry(ZEntityBehaviour visual)
    {
        visual.Object.SetParent(MainFrameNode ?? Object);
        visual.UpdateTransform();
    }

    public void UseSlant()
    {
        if (DoSlant)
            Slant ??= new ZEntitySlant(Transform);
    }

    public void GrowToBoss()
    {
        if (VisualNode != null)
            VisualNode.Transform.LocalScale = new Vector3(BossScale);
    }

    public void Reuse()
    {
        if (VisualNode != null && BossScale != 1)
            VisualNode.Transform.LocalScale = Vector3.One;
        foreach (RestoreActivation child in RestoreActivations)
            child.Target.SetActive(child.IsActive);
        _shownFrame = 0;
    }

    protected override void OnCreated()
    {
        Buffs = PoolFactory.RentList<BuffBehaviour>();
        BuffHints = PoolFactory.RentList<BuffHintBehaviour>();
        CollectHandlers();
        if (VisualNode?.Get<ModelVisual>()?.Model is { } model)
            _half = new Vector2(model.Max.X - model.Min.X, model.Max.Z - model.Min.Z) / 2;
    }

    protected override void OnDestroyed()
    {
        PoolFactory.Return(Buffs);
        PoolFactory.Return(BuffHints);
        PoolFactory.Return(EventHandlers);
    }

    /// <summary>Battle (x, y) is (x, z) here, and the battle turns the other way round.</summary>
    internal static Quaternion Facing(float radians) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, -radians);

    private bool IsLocal => Entity!.Group?.Carrier != null || Entity.Phases.Any(ZEntityPhases.Grounded);

    private void Show()
    {
        if (Entity?.Transform is { } transform && !IsPlayingTimeline)
        {
            // The steered aircraft is moved for each picture; everybody else is where the last frame left them.
            bool steered = Entity == WorldBehaviour.MainEntity && !WorldBehaviour.Flight.Steers;
            Vector2 at = steered ? PredictPosition : PredictPosition + PredictMove * WorldBehaviour.Lead;
            float depth = IsLocal ? transform._localDepth : transform.worldDepth;
            Transform.LocalPosition = new Vector3(at.X, depth + Height, at.Y);
            Transform.LocalRotation = Upright ? Quaternion.Identity : Slant == null ? Rotation : Slant.Update(Transform) * Rotation;
        }

        UpdateHUDTransform();
        UpdateBuffHints();
    }

    private Vector2 SpeedOf(ZTransform transform, Vector2 place)
    {
        int frame = Entity!.World?.Timer.CurLogicalFrame ?? 0;
        Vector2 speed = default;
        if (Entity.Phases.Any(ZEntityPhases.TimelinePlaying))
        {
            // On a path only the way it came tells where it goes.
            int frames = frame - _shownFrame;
            speed = _shownFrame == 0 || frames > FixedTime.FramesPerSecond ? default : frames == 0 ? PredictMove : (place - _shown) * FixedTime.FramesPerSecond / frames;
        }
        else if (Entity.Move is { } move)
        {
            speed = move.WorldSpace ? move.VectorArg : transform.ForwardToWorld(move.VectorArg);
            if (move.Kinds.Any(ZMoveKinds.AffectsByMoveRate) && Entity.World is { } world)
                speed *= world.Mileage.BuffedMoveRate;
        }

        (_shown, _shownFrame) = (place, frame);
        return speed;
    }
}
