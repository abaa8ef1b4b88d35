using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The visual of one entity: its position, its effects, its buffs and its bar.</summary>
public sealed partial class ZEntityBehaviour : Component, IEntityBehaviour
{
    /// <summary>Radians in a frame of the battle. Whoever turns further was turned at once, and is seen so.</summary>
    private const float MostTurn = 0.6f;

    private Vector2 _shown;
    private int _shownFrame;
    private float _angle;
    private float _turned; // radians, in the battle's last frame
    private Vector2 _half;

    /// <summary>Goes back to a pool instead of being destroyed.</summary>
    public bool Recyclable { get; set; }

    /// <summary>Number of copies that are made before the battle begins.</summary>
    public int Reserve { get; set; }

    /// <summary>In low quality it comes and goes without effects.</summary>
    public bool SupportLowQualityMode { get; set; }

    public string AssetName { get; set; } = "";

    /// <summary>Children that are switched on or off again each time the visual is reused.</summary>
    public RestoreActivation[] RestoreActivations { get; set; } = [];

    /// <summary>Plays paths that are timelines. Null: the visual just follows the entity.</summary>
    [FromTemplate(Optional = true)]
    public TimelineDirector? DirectorForTimeline { get; set; }

    /// <summary>Parent of the entities that this one carries.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? MainFrameNode { get; set; }

    /// <summary>The part that is hidden while the entity is invisible.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? VisualNode { get; set; }

    [FromTemplate(Optional = true)]
    public ZGotDamageEffectBehaviour? GotDamageEffect { get; set; }

    /// <summary>Banks when it moves sideways: the leader, wingmen and bosses.</summary>
    public bool DoSlant { get; set; }

    public bool HudOnVisualNode { get; set; }

    /// <summary>Distance of the bar ahead of the visual's middle, in units of the battle; below 0 for a bar behind it.</summary>
    public float HudAhead { get; set; }

    /// <summary>Scale of the visual when the entity is the boss of a stage.</summary>
    public float BossScale { get; set; } = 1;

    /// <summary>Lies on the ground, as ships do, but moves by itself instead of with the ground.</summary>
    public bool Afloat { get; set; }

    /// <summary>Flies a little higher or lower than the one before, so that of two that cross one passes over the other.</summary>
    public bool Staggered { get; set; }

    /// <summary>A shot of any kind. None is seen or heard any more once the battle is won.</summary>
    public bool Fired { get; set; }

    /// <summary>Still there once the battle is won: canyon walls, and what can be picked up.</summary>
    public bool Stays { get; set; }

    /// <summary>Carries a sign that must stay readable, so it doesn't turn with its direction.</summary>
    public bool Upright { get; set; }

    public ZEntityBehaviourLink[] Links { get; set; } = [];

    public ZWorldBehaviour WorldBehaviour { get; set; } = null!;

    public ZEntity? Entity { get; set; }

    /// <summary>Units above the battle's plane. Only seen: the battle itself is flat.</summary>
    public float Height { get; set; }

    public ZEntityHUDBehaviour? HUD { get; set; }

    public ZBattleHPLinkType HPLinkCase { get; set; }

    /// <summary>Position on the battle's plane as of the battle's last frame.</summary>
    public Vector2 PredictPosition { get; private set; }

    /// <summary>Speed in units a second, to move the visual between two frames of the battle.</summary>
    public Vector2 PredictMove { get; private set; }

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public ZEntitySlant? Slant { get; private set; }

    public bool IsAlive => !IsDestroyed;

    /// <summary>Half its width and length on the screen's axes, as it is turned now.</summary>
    public Vector2 Reach
    {
        get
        {
            Vector3 wing = Transform.Right * _half.X, nose = Transform.Ahead * _half.Y;
            return new Vector2(MathF.Abs(wing.X) + MathF.Abs(nose.X), MathF.Abs(wing.Z) + MathF.Abs(nose.Z))
                * (VisualNode?.Transform.LocalScale.X ?? 1);
        }
    }

    public bool LowQualityMode => SupportLowQualityMode && Graphics.Quality == Quality.Low;

    /// <summary>Takes over position and direction from the battle's last frame.</summary>
    public void UpdateTransform()
    {
        if (Entity?.Transform is not { } transform)
            return;
        if (!IsPlayingTimeline)
        {
            bool local = IsLocal;
            Vector2 place = local ? transform._localPosition : transform.worldPosition;
            float angle = local ? transform.localOrientedRotation : transform.worldOrientedRotation;
            Rotation = Facing(angle);
            _turned = TurnedTo(angle);
            PredictMove = SpeedOf(transform, place);
            PredictPosition = place;
        }

        Show();
    }

    /// <summary>Moves the visual on between two frames of the battle.</summary>
    public void UpdatePredictTransform() => Show();

    public void UpdateHUDTransform()
    {
        if (HUD.Exists())
            WorldBehaviour.SetRectPosition(HUD.Rect,
                (HudOnVisualNode && VisualNode != null ? VisualNode : Object).Transform.Position + new Vector3(0, 0, HudAhead));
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

    /// <summary>The object that the link leads to; null without such a link.</summary>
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

    public void Carry(ZEntityBehaviour visual) => visual.MoveBelow(MainFrameNode ?? Object);

    /// <summary>Moves it to or from a carrier. Its last place and direction were given in the other's coordinates, and count no more.</summary>
    public void MoveBelow(SceneObject parent, bool keepWorldPlace = false)
    {
        Object.SetParent(parent, keepWorldPlace);
        _shownFrame = 0;
        UpdateTransform();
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
        _turned = 0;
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

    /// <summary>
    /// Turns an angle of the battle into a rotation of the scene. Battle (x, y) is (x, z) here, and the battle turns the other way round.
    /// </summary>
    internal static Quaternion Facing(float radians) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, -radians);

    private bool IsLocal => Entity!.Group?.Carrier != null || Entity.Phases.Any(ZEntityPhases.Grounded);

    /// <summary>The battle turns back what has crossed an edge only in its next frame: until then it would be seen behind it.</summary>
    private static Vector2 Bounced(Vector2 at, int edges, Vector2 min, Vector2 max)
    {
        if ((edges & ZBoundEdges.Left) != 0 && at.X < min.X)
            at.X = 2 * min.X - at.X;
        else if ((edges & ZBoundEdges.Right) != 0 && at.X > max.X)
            at.X = 2 * max.X - at.X;
        if ((edges & ZBoundEdges.Bottom) != 0 && at.Y < min.Y)
            at.Y = 2 * min.Y - at.Y;
        else if ((edges & ZBoundEdges.Top) != 0 && at.Y > max.Y)
            at.Y = 2 * max.Y - at.Y;
        return at;
    }

    private void Show()
    {
        if (Entity?.Transform is { } transform && !IsPlayingTimeline)
        {
            // The steered aircraft is moved in each picture already; the others are moved on from the battle's last frame.
            bool steered = Entity == WorldBehaviour.MainEntity && !WorldBehaviour.Flight.Steers;
            Vector2 at = steered ? PredictPosition : PredictPosition + PredictMove * WorldBehaviour.Lead;
            if (Entity.Move is { ReboundInnerBounds: not 0 and var edges } && WorldBehaviour.World is { } world)
                at = Bounced(at, edges, world.MoveEdges.Min, world.MoveEdges.Max);
            // Shots from high guns and staggered aircraft hit and are hit on the plane: the camera sees them over their place there.
            Transform.LocalPosition = IsLocal
                ? new Vector3(at.X, transform._localDepth, at.Y)
                : WorldBehaviour.CameraBehaviour.Raise(at, transform.worldDepth + Height);
            // Turns are shown a frame later, but evenly: the end of a search light would jump from frame to frame.
            Quaternion facing = Rotation * Facing(_turned * (WorldBehaviour.Lead * FixedTime.FramesPerSecond - 1));
            Transform.LocalRotation = Upright ? Quaternion.Identity : Slant == null ? facing : Slant.Update(Transform) * facing;
        }

        UpdateHUDTransform();
        UpdateBuffHints();
    }

    private float TurnedTo(float angle)
    {
        int frames = (Entity!.World?.Timer.CurLogicalFrame ?? 0) - _shownFrame;
        if (frames == 0)
            return _turned;
        float turned = MathF.IEEERemainder(angle - _angle, MathF.Tau) / frames;
        _angle = angle;
        return _shownFrame > 0 && MathF.Abs(turned) < MostTurn ? turned : 0;
    }

    private Vector2 SpeedOf(ZTransform transform, Vector2 place)
    {
        int frame = Entity!.World?.Timer.CurLogicalFrame ?? 0;
        Vector2 speed = default;
        if (Entity.Phases.Any(ZEntityPhases.TimelinePlaying))
        {
            // A timeline gives only positions, so the speed is taken from the last two.
            int frames = frame - _shownFrame;
            speed = _shownFrame == 0 || frames > FixedTime.FramesPerSecond ? default
                : frames == 0 ? PredictMove
                : (place - _shown) * FixedTime.FramesPerSecond / frames;
        }
        else if (Entity.Move is { } move)
        {
            speed = move.WorldSpace ? move.VectorArg : transform.ForwardToWorld(move.VectorArg);
            if (move.Buffs.Any(ZEntityBuffs.MoveSpeed))
                speed *= move.BuffedSpeed;
            if (move.Kinds.Any(ZMoveKinds.AffectsByMoveRate) && Entity.World is { } world)
                speed *= world.Mileage.BuffedMoveRate;
        }

        _shown = place;
        _shownFrame = frame;
        return speed;
    }
}
