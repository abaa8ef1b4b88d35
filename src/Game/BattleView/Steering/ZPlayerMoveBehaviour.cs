using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Steers the aircraft by dragging anywhere on the battle. The aircraft repeats the finger's movement; it doesn't fly to the finger. This
/// is the only part of the scene that changes the battle's world.
/// </summary>
public sealed class ZPlayerMoveBehaviour : Component, IPointerDown, IPointerUp, IDrag, IUpdated
{
    private const double TapSeconds = 0.15;

    private readonly ZTouchHandler _touchHandler = new();
    private Vector2 _velocity;
    private bool _useFixedX;
    private bool _useFixedY;
    private Vector2 _fixedPosition;

    /// <summary>
    /// The last press came in flight, and the battle hasn't stood still since. If a double click follows, both halves are meant for it.
    /// </summary>
    private bool _isInFlight;

    /// <summary>The last press was made beside the picture, where a wide window is dark. It steers as soon as it comes in.</summary>
    private bool _isBeside;

    /// <summary>Turns the scene's x and z into the battle's x and y.</summary>
    [FromTemplate]
    public SceneObject WorldPlane { get; set; } = null!;

    /// <summary>The plane that the finger slides on.</summary>
    [FromTemplate]
    public BoxCollider TouchCollider { get; set; } = null!;

    /// <summary>The area in which the aircraft can fly. Its own x and y are the battle's.</summary>
    [FromTemplate]
    public BoxCollider MoveCollider { get; set; } = null!;

    [FromTemplate]
    public ZWorldBehaviour WorldBehaviour { get; set; } = null!;

    /// <summary>Factor from the finger's movement to the aircraft's.</summary>
    public Vector2 MoveMultiplier { get; set; } = Vector2.One;

    /// <summary>True when lifting the finger opens the pause menu.</summary>
    public bool EnablePause { get; set; } = true;

    public bool EnableMove { get; set; }

    public ZPlayerMoveController? Controller { get; set; }

    /// <summary>Distance by which wind moves the aircraft away from where the player steers it.</summary>
    public Vector2 Push { get; set; }

    public bool HaveControl => _touchHandler.HasKindOfTouch(ZTouchHandler.Kinds.Main);

    /// <summary>No pause is about to come, although nobody steers: the player has ended it by its button.</summary>
    private bool FliesAlone => EnablePause && WorldBehaviour.MenuBehaviour is { IsPending: false };

    /// <summary>0: the slightest movement steers.</summary>
    public float DragThreshold => 0;

    public bool UseFixedX
    {
        get => _useFixedX;
        set
        {
            _useFixedX = value;
            ApplyFixed();
        }
    }

    public bool UseFixedY
    {
        get => _useFixedY;
        set
        {
            _useFixedY = value;
            ApplyFixed();
        }
    }

    public Vector2 FixedPosition
    {
        get => _fixedPosition;
        set
        {
            _fixedPosition = value;
            ApplyFixed();
        }
    }

    /// <summary>Steers at once if the mouse button is still held from the loading screen.</summary>
    public void TakeHeld() => Pointers.TakeHeld(Object);

    /// <summary>
    /// Hides the mouse's arrow while it steers: most players press on the aircraft, and it would lie there for the whole flight.
    /// </summary>
    public void Update()
    {
        if (_isBeside)
            TakeHeld();
        Pointers.IsHidden = EnableMove && HaveControl && !WorldBehaviour.IsFreezed && !WorldBehaviour.ActionManager.HasOccupiedAction
            && WorldBehaviour.World?.Flags.Any(ZWorldFlags.TeamDefeated) == false && Screen.Area.Contains(Pointers.Position);
        _isInFlight &= !WorldBehaviour.IsFreezed;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        ZTouchHandler.Touch touch = _touchHandler.AddTouch(pointer);
        if ((touch.Kinds & ZTouchHandler.Kinds.Main) == 0)
            return;
        if (WorldBehaviour.IsPause)
            touch.Kinds |= ZTouchHandler.Kinds.Unfreeze;
        else if (pointer.IsSecond && !_isInFlight)
            touch.Kinds |= ZTouchHandler.Kinds.Unfreeze | (FliesAlone ? ZTouchHandler.Kinds.Leftover : 0);
        _isInFlight = (touch.Kinds & ZTouchHandler.Kinds.Unfreeze) == 0;
        WorldBehaviour.Play();
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (!_touchHandler.TryPopTouch(pointer, out ZTouchHandler.Touch? touch))
            return;
        if ((touch!.Kinds & ZTouchHandler.Kinds.Main) != 0)
        {
            bool isTap = touch.Elapsed < TapSeconds;
            if (EnablePause && !(isTap && (touch.Kinds & ZTouchHandler.Kinds.Leftover) != 0))
                WorldBehaviour.Pause();
            if (WorldBehaviour.State == ZWorldBehaviourState.Playing && (touch.Kinds & ZTouchHandler.Kinds.Unfreeze) == 0 && isTap)
                WorldBehaviour.BattleUIBehaviour?.OnPlayerClicked();
        }

        PoolSupport<ZTouchHandler.Touch>.Return(touch);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!EnableMove || Controller is not { IsValid: true } controller
            || WorldBehaviour.IsFreezed || WorldBehaviour.ActionManager.HasOccupiedAction)
        {
            return;
        }

        if (_touchHandler.FindTouch(pointer) is not { } touch
            || (touch.Kinds & ZTouchHandler.Kinds.Main) == 0 || !Raycast(pointer, out Vector3 way))
        {
            return;
        }

        var goal = new Vector3(controller.MoveTo.x + way.X, 0, controller.MoveTo.y + way.Z);
        goal = WorldPlane.Transform.ToLocal(MoveCollider.ClosestTo(WorldPlane.Transform.ToWorld(goal)));
        controller.MoveTo = new FVector2(goal.X, goal.Z);
        ApplyFixed();
    }

    public void ApplyMoveSettings(ZWorld world)
    {
        Vector2 min = world.MoveEdges.Min, size = (Vector2)world.MoveEdges.Max - min;
        MoveCollider.Centre = new Vector3(min + size / 2, 0);
        MoveCollider.Size = new Vector3(size, 0);
    }

    /// <summary>
    /// Moves the aircraft towards its goal, once for each picture: in the battle's frames alone it would lag behind the finger.
    /// </summary>
    public void NextFrame()
    {
        if (Controller?.Target is not { Disposed: false, Transform: { } transform } target
            || WorldBehaviour.World is not { IsGameStarted: true })
        {
            return;
        }

        MinMax<FVector2> edges = WorldBehaviour.World.MoveEdges;
        Vector2 place = transform.worldPosition, goal = Vector2.Clamp((Vector2)Controller.MoveTo + Push, edges.Min, edges.Max);
        float time = Controller.SmoothTime;
        place.X = Motion.SmoothDamp(place.X, goal.X, ref _velocity.X, time, Time.Delta);
        place.Y = Motion.SmoothDamp(place.Y, goal.Y, ref _velocity.Y, time, Time.Delta);
        if (target.Phases.Any(ZEntityPhases.TimelinePlaying))
            return;
        transform.worldPosition = place;
        target.Behaviour?.UpdateTransform();
    }

    protected override void OnEnabled() => Pointers.AnyDown += OnAnyDown;

    protected override void OnDisabled() => Pointers.AnyDown -= OnAnyDown;

    protected override void OnDestroyed()
    {
        _touchHandler.Dispose();
        Pointers.IsHidden = false;
    }

    private void OnAnyDown(PointerEvent pointer) => _isBeside = !Screen.Area.Contains(pointer.Position);

    /// <summary>Distance on the battle's plane that the pointer has moved since its last event.</summary>
    private bool Raycast(PointerEvent pointer, out Vector3 way)
    {
        Engine.Camera camera = WorldBehaviour.MainCamera;
        way = default;
        // Movements outside the screen don't count, so the aircraft keeps its distance to a mouse that leaves the screen and comes back.
        Vector2 at = Vector2.Clamp(pointer.Position, Vector2.Zero, Screen.Size),
            from = Vector2.Clamp(pointer.Position - pointer.Delta, Vector2.Zero, Screen.Size);
        if (!TouchCollider.Meets(camera.RayThrough(at), camera.Far, out Vector3 now)
            || !TouchCollider.Meets(camera.RayThrough(from), camera.Far, out Vector3 before))
        {
            return false;
        }

        way = (now - before) * new Vector3(MoveMultiplier.X, 1, MoveMultiplier.Y);
        return true;
    }

    private void ApplyFixed()
    {
        if (Controller is not { } controller)
            return;
        FVector2 goal = controller.MoveTo;
        if (_useFixedX)
            goal.x = _fixedPosition.X;
        if (_useFixedY)
            goal.y = _fixedPosition.Y;
        controller.MoveTo = goal;
    }
}
