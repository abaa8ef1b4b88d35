namespace Zentor.Engine;

/// <summary>Plays a sound effect on the target. Several that begin the same one in the same moment are no louder than one.</summary>
public sealed class PlaySound : TimelineClip
{
    private static (SoundClip? Clip, int Frame) _last;

    public SoundClip? Clip { get; set; }

    public float Volume { get; set; } = 1;

    protected internal override void OnStart()
    {
        if (Clip == null || !Target.Exists() || _last == (Clip, Time.Frame))
            return;
        AudioSource source = Target.Add<AudioSource>();
        source.Clip = Clip;
        source.Volume = Volume;
        source.Group = SoundGroup.Effects;
        source.Play();
        if (source.IsPlaying)
            _last = (Clip, Time.Frame);
        Tween.After(Clip.Seconds + 0.1f, source.DestroyComponent, source).Unscaled();
    }
}
