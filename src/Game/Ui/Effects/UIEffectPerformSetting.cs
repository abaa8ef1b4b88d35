using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Sound of the effect on the same object, and its length if no timeline has one.</summary>
public sealed class UIEffectPerformSetting : Component
{
    [FromTemplate(Optional = true)] private readonly SoundClip? _audioEffectRes = null;
    [FromTemplate] private readonly float _defaultDuration = 1;

    public SoundClip? AudioEffect => _audioEffectRes;

    public float DefaultDuration => _defaultDuration;
}
