namespace Zentor.Engine;

/// <summary>Plays a sound effect on the target.</summary>
public sealed class PlaySound : TimelineClip
{
    public SoundClip? Clip { get; set; }

    public float Volume { get; set; } = 1;

    protected internal override void OnStart()
    {
        if (Clip == null || !Target.Exists())
            return;
        AudioSource source = Target.Add<AudioSource>();
        source.Clip = Clip;
        source.Volume = Volume;
        source.Group = SoundGroup.Effects;
        source.Play();
        Tween.After(Clip.Seconds + 0.1f, source.DestroyComponent, source).Unscaled();
    }
}
