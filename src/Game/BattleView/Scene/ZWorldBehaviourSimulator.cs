using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The hangar's viewer: one aircraft in flight, for the picture behind a window. It uses a battle's world, so flames, guns and missiles are
/// the real ones, but there is no stage, no enemy and no score.
/// </summary>
public sealed class ZWorldBehaviourSimulator : Component
{
    private const float ZoomSeconds = 0.5f;

    [FromTemplate] private readonly ZWorldBehaviour Behaviour = null!;
    [FromTemplate] private readonly Camera RenderCamera = null!;

    private ZEntity? CurrentEntity;
    private Task LoadingTask = Task.CompletedTask;
    private Tween? _lastTween;
    private int _asked;

    public bool IsLoading => !LoadingTask.IsCompleted;

    /// <summary>
    /// The texture that the camera draws into. Null until a size is set: until then it draws straight to the screen, which is sharper and
    /// needs no memory.
    /// </summary>
    public RenderTarget? Texture => RenderCamera.Target;

    /// <summary>Shows the aircraft. If another one is asked for while it loads, only that is shown.</summary>
    public void Load(AircraftInfo info) => Show(info).Forget($"{this}");

    public void Unload() => Show(null).Forget($"{this}");

    public void SetTextureSize(int width, int height)
    {
        if (Texture is { } before)
        {
            if ((before.Width, before.Height) == (width, height))
                return;
            before.Dispose();
        }

        RenderCamera.Target = new RenderTarget(width, height);
    }

    /// <param name="distance">Distance from the aircraft; 0 and below change nothing.</param>
    public void SetCameraDistance(float distance)
    {
        if (distance <= 0)
            return;
        _lastTween?.Kill();
        Transform eye = RenderCamera.Transform;
        _lastTween = Tween.To(() => eye.LocalPosition.Z, value => eye.LocalPosition = eye.LocalPosition with { Z = value },
            -distance, ZoomSeconds, this).Unscaled();
    }

    protected override void OnStart() => CreateWorld();

    protected override void OnEnabled()
    {
        if (Behaviour.World != null)
            Behaviour.Unfreeze();
    }

    protected override void OnDisabled()
    {
        if (Behaviour.World != null)
            Behaviour.Freeze(false);
    }

    protected override void OnDestroyed() => Texture?.Dispose();

    private void CreateWorld()
    {
        if (Behaviour.World != null)
            return;
        Behaviour.CameraBehaviour.FieldCamera = RenderCamera;
        Behaviour.CreateAsViewer(ZWorldConfig.FromDesign(ZentorDocument.Instance!.BattleConfigs, 0));
    }

    /// <param name="info">Null for an empty sky.</param>
    private async Task Show(AircraftInfo? info)
    {
        int asked = ++_asked;
        CreateWorld(); // the aircraft loads while the scene still sleeps behind its window
        // Waits for a request that is still loading. If a newer one has come, this one ends.
        await Wait.Until(() => asked != _asked || !IsLoading, Destroyed);
        if (asked == _asked && info != null)
            await (LoadingTask = Behaviour.Assets.PreloadAsync(info.Value));
        await Wait.Until(() => asked != _asked || Behaviour.Object.ActiveInHierarchy, Destroyed);
        if (asked != _asked || IsDestroyed)
            return;

        ZWorld world = Behaviour.World!;
        if (CurrentEntity != null)
            world.DisposeEntity(CurrentEntity, ignoreEvent: true);
        CurrentEntity = null;
        if (info == null)
            return;
        CurrentEntity = world.NewAircraft(info.Value, null);
        world.JoinEntityBehaviour(CurrentEntity, ZEntityEventKind.Nothing);
        world.JoinAircraftGroup(CurrentEntity);
    }
}
