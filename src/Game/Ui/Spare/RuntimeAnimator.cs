/*
 * Lets a caller step a timeline as an enumerator: the static PlayClip finds or adds the player on
 * an object and starts the clip, then each MoveNext advances it.
 */
using System.Collections;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A <see cref="ClipPlayer"/> that advances by one frame with each <see cref="IEnumerator.MoveNext"/>.</summary>
public sealed class RuntimeAnimator : ClipPlayer, IEnumerator
{
    object? IEnumerator.Current => null;

    /// <inheritdoc cref="ClipPlayer.PlayClip"/>
    public static RuntimeAnimator PlayClip(SceneObject obj, Timeline clip, float transitionTime, float normalizedTime)
    {
        RuntimeAnimator player = obj.GetOrAdd<RuntimeAnimator>();
        player.PlayClip(clip, transitionTime, normalizedTime);
        return player;
    }

    public bool MoveNext()
    {
        // Advances before it asks, so the step that reaches the end is still shown although it
        // returns false.
        Advance();
        return isAnimating;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();
}
