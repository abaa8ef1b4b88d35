/*
 * Finds the first entry with the given key and plays its clip through AudioManager, which ignores
 * the null of an unknown key.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Plays sounds by their keys. Timelines call it.</summary>
public sealed class AnimationSound : Component
{
    public sealed class SoundMap
    {
        public string key = "";
        public SoundClip? sound;
    }

    [FromTemplate] private readonly SoundMap[] soundMap = [];

    public void OnPlaySound(string name) => AudioManager.PlaySound(Array.Find(soundMap, entry => entry.key == name)?.sound);
}
