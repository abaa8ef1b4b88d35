/*
 * Starts and stops the timeline that moves an entity. PlayTimeline finds the asset by name, binds
 * this object to its first target, hands it to the world's GameTimer and then sets the starting
 * place. While IsPlayingTimeline holds, UpdateTransform and Show leave the visual's position and
 * rotation alone, so they don't overwrite what is set here.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// Entities whose path is a timeline.
public sealed partial class ZEntityBehaviour
{
    /// <summary>
    /// Entity must be set once there is a director; UpdateTransform and Show check that first.
    /// </summary>
    private bool IsPlayingTimeline => DirectorForTimeline != null && Entity!.Phases.Any(ZEntityPhases.TimelinePlaying);

    public void PlayTimeline(ZTimeline timeline)
    {
        if (DirectorForTimeline == null)
            return;
        string name = timeline.timelineAsset.AssetName;
        if (!WorldBehaviour.Assets.TimelineAssets.TryGetValue(name, out Timeline? asset))
        {
            Log.Error($"cannot resolve Timeline asset '{name}'"); // the entity stays where it is
            return;
        }

        if (asset.Targets.Count > 0)
            DirectorForTimeline.Bind(0, Object);
        else
            Log.Error($"{name} has no OutputTrack for binding");
        bool moveRate = timeline.Attributes.Any(ZTimeline.Attribute.AffectsByMoveRate);
        WorldBehaviour.GameTimer.Play(DirectorForTimeline, asset, TimelineWrap.Hold,
            moveRate ? ZWorldTimeManager.UpdateMode.MoveRate : ZWorldTimeManager.UpdateMode.Default);
        ApplySceneOffset(timeline);
    }

    public void StopTimeline()
    {
        if (DirectorForTimeline != null)
            WorldBehaviour.GameTimer.Stop(DirectorForTimeline);
    }

    /// <summary>Places the timeline where the entity stood at its start.</summary>
    private void ApplySceneOffset(ZTimeline timeline)
    {
        if (Entity?.Transform is not { } transform || timeline.timelineAsset.Frames.Length == 0)
            return;
        // Only the place comes from the first frame, the direction from the entity itself: a start
        // of (3, 8) at depth 1 becomes (3, 1, 8).
        timeline.RecordedOffsets.GetFrameTransform(timeline.timelineAsset.Frames[0], out FVector2 start, out _);
        Rotation = Facing(transform.localOrientedRotation);
        Transform.LocalPosition = new Vector3(start.x, transform._localDepth, start.y);
        Transform.LocalRotation = Rotation;
    }
}
