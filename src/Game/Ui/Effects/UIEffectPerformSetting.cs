using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Stands on an effect and says how it sounds and how long it lasts if nothing else tells.</summary>
public sealed class UIEffectPerformSetting : Component
{
    [FromTemplate(Optional = true)] private readonly SoundClip? _audioEffectRes = null;
    [FromTemplate] private readonly float _defaultDuration = 1;

    public SoundClip? AudioEffect => _audioEffectRes;

    public float DefaultDuration => _defaultDuration;
}
