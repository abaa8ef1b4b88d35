using System.Collections;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Goes on by one frame each time its caller says so, until there is nothing left to play.</summary>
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
        Advance();
        return isAnimating;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();
}
