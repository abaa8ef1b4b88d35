using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Stands on an effect and gives its sound, and its length where no timeline has one.</summary>
public sealed class UIEffectPerformSetting : Component
{
    [FromTemplate(Optional = true)] private readonly SoundClip? _audioEffectRes = null;
    [FromTemplate] private readonly float _defaultDuration = 1;

    public SoundClip? AudioEffect => _audioEffectRes;

    public float DefaultDuration => _defaultDuration;
}
