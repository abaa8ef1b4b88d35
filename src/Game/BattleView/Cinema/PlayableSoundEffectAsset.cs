using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>Plays a sound that ends with its clip. It may repeat, and may pause together with the battle.</summary>
public sealed class PlayableSoundEffectAsset : TimelineClip, IZSubSystemListener
{
    private AudioSource? _source;

    public SoundClip? Clip { get; set; }

    public bool Loop { get; set; }

    public bool TracePause { get; set; }

    protected override void OnStart()
    {
        if (AudioManager.SEMute)
            return;
        _source = _source.OrNone() ?? AudioManager.CreateAudioSource(Director.Object);
        (_source.Clip, _source.Loops) = (Clip, Loop);
        _source.Play();
        if (TracePause)
            ZSubSystem.Register(this);
    }

    protected override void OnStop()
    {
        _source.OrNone()?.Stop();
        if (TracePause)
            ZSubSystem.UnRegister(this);
    }

    void IZSubSystemListener.OnSubSystemPause() => _source.OrNone()?.Pause();

    void IZSubSystemListener.OnSubSystemResume() => _source.OrNone()?.Play();
}
