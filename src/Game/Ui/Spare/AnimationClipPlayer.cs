/*
 * Connects a ClipPlayer to the UpdateManager: while enabled it is registered there, and each
 * update advances the clip as long as isAnimating is set.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A <see cref="ClipPlayer"/> that advances by itself in each frame.</summary>
public sealed class AnimationClipPlayer : ClipPlayer, IUpdateHandler
{
    /// <inheritdoc cref="ClipPlayer.PlayClip"/>
    public static AnimationClipPlayer PlayClip(SceneObject obj, Timeline clip, float transitionTime, float normalizedTime)
    {
        // Reuses the object's player, so a second call replaces the clip on the same component.
        AnimationClipPlayer player = obj.GetOrAdd<AnimationClipPlayer>();
        player.PlayClip(clip, transitionTime, normalizedTime);
        return player;
    }

    public override void PlayClip(Timeline clip, float transitionTime, float normalizedTime)
    {
        base.PlayClip(clip, transitionTime, normalizedTime);
        // Applies the first step now instead of at the next update.
        Advance();
    }

    public void OnUpdateManaged()
    {
        if (isAnimating)
            Advance();
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled()
    {
        UpdateManager.Remove(this);
        base.OnDisabled();
    }
}
