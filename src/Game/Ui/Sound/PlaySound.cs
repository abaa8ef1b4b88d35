/*
 * Sends its clip to the static AudioManager on a click, or when a template calls OnPlaySound.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Plays a sound when its object is clicked.</summary>
public sealed class PlaySound : Component, IBeforeClick
{
    [FromTemplate] private readonly SoundClip sound = null!;

    public void OnBeforeClick(PointerEvent pointer)
    {
        // An object without a UIControl passes too; only a disabled control is silent.
        if (Get<UIControl>() is not { IsInteractable: false })
            OnPlaySound();
    }

    [BoundInTemplate]
    public void OnPlaySound() => AudioManager.PlaySound(sound);
}
