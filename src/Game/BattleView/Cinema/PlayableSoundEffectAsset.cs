using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>
/// Plays a sound that ends with its clip, which is as long as the sound if its timeline doesn't say "for". It may repeat, and may pause
/// together with the battle.
/// </summary>
public sealed class PlayableSoundEffectAsset : TimelineClip, IZSubSystemListener
{
    private AudioSource? _source;
    private IZSubSystemController? _clock;
    private bool _isPaused;

    public SoundClip? Clip { get; set; }

    public bool Loop { get; set; }

    public bool TracePause { get; set; }

    protected override double DefaultLength => Clip?.Seconds ?? 1;

    protected override void OnStart()
    {
        if (AudioManager.SEMute)
            return;
        _source = _source.OrNone() ?? AudioManager.CreateAudioSource(Director.Object);
        _source.Clip = Clip;
        _source.Loops = Loop;
        _source.Play();
        _isPaused = false;
        if (TracePause)
            (_clock = ZSubSystem.Current)?.Register(this);
    }

    protected override void OnStop()
    {
        _source.OrNone()?.Stop();
        _clock?.UnRegister(this); // kept, because a clip can also end outside the clock's calls: when its object is hidden
        _clock = null;
    }

    void IZSubSystemListener.OnSubSystemPause()
    {
        if (_source.OrNone() is not { IsPlaying: true } source)
            return;
        source.Pause();
        _isPaused = true;
    }

    void IZSubSystemListener.OnSubSystemResume()
    {
        if (_isPaused) // a sound that was over before the pause would begin anew
            _source.OrNone()?.Play();
        _isPaused = false;
    }
}
