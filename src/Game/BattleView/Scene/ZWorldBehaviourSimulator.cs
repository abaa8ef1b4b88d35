using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// A sky with one aircraft, as it flies in battle, for the picture behind a window. Nobody else is there: no stage, no clock,
/// no score. What isn't seen costs nothing.
/// </summary>
public sealed class ZWorldBehaviourSimulator : Component
{
    private const float ZoomSeconds = 0.5f;

    [FromTemplate] private readonly Camera RenderCamera = null!;
    [FromTemplate] private readonly ModelVisual CurrentEntity = null!;

    private Tween? _lastTween;
    private long _asked;

    /// <summary>A model that comes late gives way to the one that was asked for since.</summary>
    /// <param name="skinID">A row of the sheet AirplaneSkins.</param>
    public async Task Load(long skinID)
    {
        _asked = skinID;
        if (!ZentorDocument.Instance!.AirplaneSkins.TryGetValue(skinID, out AirplaneSkin? skin)
            || await ResourceBundle.LoadAsync<Template>($"zentor/prefabs/{skin.Prefab}_Hangar") is not { } template || IsDestroyed || _asked != skinID)
            return;
        SceneObject model = template.Instantiate();
        if (model.GetBelow<ModelVisual>() is { } wanted)
            (CurrentEntity.Model, CurrentEntity.Skin) = (wanted.Model, wanted.Skin);
        model.Destroy();
    }

    /// <param name="distance">From the aircraft; 0 and below change nothing.</param>
    public void SetCameraDistance(float distance)
    {
        if (distance <= 0)
            return;
        _lastTween?.Kill();
        Transform eye = RenderCamera.Transform;
        _lastTween = Tween.To(() => eye.LocalPosition.Z, value => eye.LocalPosition = eye.LocalPosition with { Z = value }, -distance, ZoomSeconds, this).Unscaled();
    }
}
