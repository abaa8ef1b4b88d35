using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>
/// Plays shots, hits and explosions. They come by the dozen, so the sources are reused, and the same sound doesn't start again within a
/// moment: ten guns are no louder than one.
/// </summary>
public sealed class BattleSounds : Component
{
    private const float PitchSpread = 0.04f;

    /// <summary>
    /// Sounds that code plays by name. They are loaded with the battle; sounds in templates are loaded with their templates.
    /// </summary>
    private static readonly string[] _known =
    [
        "hit", "tick", "explosion-small", "explosion-medium", "explosion-large", "alarm",
        "skill-use", "skill-ready", "engagingnow", "victory", "defeat",
    ];

    private readonly List<AudioSource> _sources = [];
    private readonly Dictionary<string, double> _last = [];
    private Scatter _random = new(3);

    /// <summary>Number of sounds that can play at once; 0 for silence.</summary>
    public int Voices { get; set; } = 14;

    /// <summary>Music that plays from the start; empty to leave the music as it is.</summary>
    public string Music { get; set; } = "";

    /// <param name="gap">Seconds for which the same sound isn't started again.</param>
    public void Play(string name, float volume = 1, float gap = 0.07f)
    {
        if (Voices == 0 || AudioManager.SEMute || AudioManager.SEVolume <= 0
            || _last.TryGetValue(name, out double last) && Time.RealNow - last < gap)
        {
            return;
        }

        if (AudioManager.GetAudioClip(name) is not { } clip || FreeSource() is not { } source)
            return;
        _last[name] = Time.RealNow;
        source.Clip = clip;
        source.Volume = volume;
        source.Pitch = 1 + _random.Between(-PitchSpread, PitchSpread);
        source.Play();
    }

    protected override void OnStart()
    {
        if (Voices == 0)
            return;
        while (_sources.Count < Voices)
            _sources.Add(AudioManager.CreateAudioSource(Object));
        foreach (string name in _known)
            AudioManager.GetAudioClip(name); // loads the sound now instead of when it first plays
        if (Music.Length > 0)
            AudioManager.PlayMusic(Music);
    }

    private AudioSource? FreeSource()
    {
        foreach (AudioSource source in _sources)
            if (!source.IsPlaying)
                return source;
        return null;
    }
}
