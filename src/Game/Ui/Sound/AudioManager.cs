using System.Globalization;
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Plays music on two channels and effects on short-lived sources, and saves the player's volumes. Everything is static and works before
/// the component exists; the component only reads the settings early.
/// </summary>
public sealed class AudioManager : IMonoSingleton<AudioManager>
{
    public enum Channel
    {
        Main,
        Sub,
    }

    /// <summary>One of the two channels for music.</summary>
    private sealed class MusicChannel
    {
        private AudioSource? _source;

        public string Current = "";

        /// <summary>The channel's source. If it was destroyed, a new one is created.</summary>
        public AudioSource Source => _source.OrNone() ?? Renew();

        public AudioSource? Known => _source.OrNone();

        public AudioSource Renew()
        {
            AudioSource source = CreateAudioSource(Home);
            source.Object.Name = "Music";
            source.Group = SoundGroup.Music;
            source.Volume = _BGMVolume;
            source.Mute = _BGMMute;
            source.Loops = true;
            source.Priority = 0; // the highest priority: music isn't cut off for effects
            return _source = source;
        }
    }

    private static readonly Dictionary<string, SoundClip> _audioClipPool = [];
    private static readonly MusicChannel _BGMChannel = new();
    private static readonly MusicChannel _SubBGMChannel = new();
    private static SceneObject? _home;
    private static float _BGMVolume = 1;
    private static float _SEVolume = 1;
    private static bool _BGMMute;
    private static bool _SEMute;
    private static bool _settingInit;
    private static Tween? _bgmFadeInTweener;

    public static float BGMVolume => Read(ref _BGMVolume);

    public static float SEVolume => Read(ref _SEVolume);

    public static bool BGMMute => Read(ref _BGMMute);

    public static bool SEMute => Read(ref _SEMute);

    /// <summary>Name of the music that was last started on the main channel; empty after a stop.</summary>
    public static string CurrentBGM => _BGMChannel.Current;

    public static string CurrentSubBGM => _SubBGMChannel.Current;

    /// <summary>Parent of the music's sources. It isn't destroyed with the scenes.</summary>
    private static SceneObject Home => _home.OrNone() ?? (_home = GameTools.CreateUniqueGameObject("_music", dontDestroy: true));

    /// <param name="volume">From 0 to 1. It is saved.</param>
    public static void SetBGMVolume(float volume)
    {
        InitSetting();
        _BGMVolume = Math.Clamp(volume, 0, 1);
        SaveManager.SetFloat(Defines.SAVE_BGM_VOLUMN, _BGMVolume);
        foreach (MusicChannel channel in (MusicChannel[])[_SubBGMChannel, _BGMChannel])
            if (channel.Known is { } source)
                source.Volume = _BGMVolume;
    }

    /// <summary>
    /// Sets and saves the volume of everything that isn't music, also of the sea in the lobby and of sounds in timelines. A short effect
    /// that is playing keeps its volume.
    /// </summary>
    public static void SetSEVolume(float volume)
    {
        InitSetting();
        _SEVolume = Math.Clamp(volume, 0, 1);
        TellEffects();
        SaveManager.SetFloat(Defines.SAVE_SE_VOLUMN, _SEVolume);
    }

    public static void SetBGMMute(bool b)
    {
        InitSetting();
        _BGMMute = b;
        foreach (MusicChannel channel in (MusicChannel[])[_SubBGMChannel, _BGMChannel])
            if (channel.Known is { } source)
                source.Mute = b;
        SaveManager.SetBool(Defines.SAVE_BGM_MUTE, b);
    }

    public static void SetSEMute(bool b)
    {
        InitSetting();
        _SEMute = b;
        TellEffects();
        SaveManager.SetBool(Defines.SAVE_SE_MUTE, b);
    }

    /// <summary>Loads a sound. "hit%3%" returns hit1, hit2 or hit3 at random. Null when there is none.</summary>
    public static SoundClip? GetAudioClip(string? soundName)
    {
        if (string.IsNullOrWhiteSpace(soundName))
            return null;
        string name = GetAudioClipName(soundName);
        if (!_audioClipPool.TryGetValue(name, out SoundClip? clip) && (clip = ResourceTools.GetAudioClip(name)) != null)
            _audioClipPool[name] = clip;
        return clip;
    }

    /// <summary>Length in seconds; 0 when there is no such sound.</summary>
    public static float GetAudioLength(string clipName) => GetAudioClip(clipName)?.Seconds ?? 0;

    /// <summary>Plays an effect. Null when there is no such sound, or effects are off.</summary>
    public static AudioSource? PlaySound(string clipName) => IsSilent ? null : PlaySound(GetAudioClip(clipName));

    public static AudioSource? PlaySound(SoundClip? clip) => PlaySound(clip, null, autoDestroy: true);

    /// <param name="position">Position of the source in the world. The volume doesn't depend on it.</param>
    public static AudioSource? PlaySound(SoundClip? clip, Vector3 position)
    {
        AudioSource? source = PlaySound(clip);
        if (source != null)
            source.Transform.Position = position;
        return source;
    }

    /// <inheritdoc cref="PlaySound(SoundClip, Vector3)"/>
    public static AudioSource? PlaySound(string clipName, Vector3 position) =>
        IsSilent ? null : PlaySound(GetAudioClip(clipName), position);

    /// <summary>
    /// Plays an effect on a source below the target. Without <paramref name="autoDestroy"/> the caller destroys the source.
    /// </summary>
    public static AudioSource? PlaySound(string clipName, SceneObject? target, bool autoDestroy) =>
        IsSilent ? null : PlaySound(GetAudioClip(clipName), target, autoDestroy);

    public static AudioSource CreateAudioSource(SceneObject? parent = null)
    {
        SceneObject made = parent is { Transform: RectTransform } ? SceneObject.CreateUi("Sound") : SceneObject.Create("Sound");
        if (parent != null)
            GameTools.LocateParent(made, parent);
        AudioSource source = made.Add<AudioSource>();
        source.Group = SoundGroup.Effects;
        return source;
    }

    /// <summary>False when source or clip is missing.</summary>
    public static bool _Play(AudioSource? source, SoundClip? clip)
    {
        if (!source.Exists())
            return false;
        source.Clip = clip;
        if (clip == null)
            source.Stop();
        else
            source.Play();
        return clip != null;
    }

    public static bool Play(AudioSource? source, string clipName) => _Play(source, GetAudioClip(clipName));

    /// <summary>
    /// Fades the old music out and the new one in. Music that plays already goes on, and fades in again if it was fading out.
    /// </summary>
    public static void PlayMusic(string clipName, bool isSubChannel = false) => PlayMusic(GetAudioClip(clipName), isSubChannel);

    /// <inheritdoc cref="PlayMusic(string, bool)"/>
    public static void PlayMusic(SoundClip? clip, bool isSubChannel = false)
    {
        MusicChannel channel = ChannelOf(isSubChannel);
        if (channel.Source.IsPlaying)
        {
            if (channel.Source.Clip == clip)
            {
                FadeBackIn(channel.Source);
                return;
            }

            StopMusic(isSubChannel);
        }

        if (clip == null)
            return;
        channel.Current = clip.Name;
        _bgmFadeInTweener?.Complete();
        _bgmFadeInTweener = FadeInMusic(channel.Source, clip);
    }

    /// <summary>Stops the music. The next piece can start at once, because it gets a new source.</summary>
    public static void StopMusic(bool isSubChannel = false)
    {
        MusicChannel channel = ChannelOf(isSubChannel);
        channel.Current = "";
        if (channel.Known is { } source)
            FadeOutMusic(source, null).OnComplete(source.Object.DestroyNow);
        channel.Renew();
    }

    public static Tween? FadeInMusic(AudioSource source, SoundClip? clip)
    {
        if (clip == null || !source.Exists())
            return null;
        Tween.KillAll(source);
        source.Volume = 0; // before it plays, or it would begin with a crack
        _Play(source, clip);
        return Fade(source, BGMVolume);
    }

    public static Tween? FadeInMusic(AudioSource source, string clipName) => FadeInMusic(source, GetAudioClip(clipName));

    /// <param name="nextClipName">Name of the music that the source plays afterwards; may be empty.</param>
    public static Tween FadeOutMusic(AudioSource source, string? nextClipName)
    {
        Tween.KillAll(source);
        Tween fade = Fade(source, 0);
        return string.IsNullOrWhiteSpace(nextClipName) ? fade : fade.OnComplete(() => FadeInMusic(source, nextClipName));
    }

    /// <inheritdoc cref="FadeOutMusic(AudioSource, string)"/>
    public static Tween FadeOutMusic(string? nextClipName, bool isSubChannel) => FadeOutMusic(ChannelOf(isSubChannel).Source, nextClipName);

    /// <summary>Drops the loaded clips from the cache.</summary>
    public static void CleanUp() => _audioClipPool.Clear();

    protected override void Init() => InitSetting();

    private static bool IsSilent => SEMute || _SEVolume <= 0;

    private static AudioSource? PlaySound(SoundClip? clip, SceneObject? target, bool autoDestroy)
    {
        if (clip == null || IsSilent)
            return null;
        AudioSource source = CreateAudioSource(target);
        if (target == null)
            Scenes.Keep(source.Object); // a window that opens puts the scene behind it to sleep, and would cut off its own sound
        if (autoDestroy)
        {
            source.Group = SoundGroup.Moments;
            source.Volume = _SEVolume;
        }

        _Play(source, clip);
        if (autoDestroy)
        {
            // Real time, because the game may be paused; a fade only ends tweens of the source.
            Tween.After(clip.Seconds + 0.05f, source.Object.DestroyNow, source.Object).Unscaled();
        }

        return source;
    }

    private static MusicChannel ChannelOf(bool isSubChannel) => isSubChannel ? _SubBGMChannel : _BGMChannel;

    private static void FadeBackIn(AudioSource source)
    {
        if (source.Volume >= BGMVolume)
            return;
        Tween.KillAll(source);
        Fade(source, BGMVolume);
    }

    private static Tween Fade(AudioSource source, float volume) =>
        Tween.To(() => source.Volume, value => source.Volume = value, volume, Defines.AUDIO_DEFAULT_ADUIO_FADE_TIME, source)
            .Ease(Ease.InOutSine).Unscaled();

    private static string GetAudioClipName(string soundName)
    {
        int first = soundName.IndexOf('%'), second = first < 0 ? -1 : soundName.IndexOf('%', first + 1);
        return second > 0
            && int.TryParse(soundName.AsSpan(first + 1, second - first - 1), NumberStyles.None, CultureInfo.InvariantCulture, out int count)
            && count > 0
                ? $"{soundName[..first]}{Random.Shared.Next(count) + 1}"
                : soundName;
    }

    private static void InitSetting()
    {
        if (_settingInit)
            return;
        _settingInit = true;
        _BGMVolume = SaveManager.GetFloat(Defines.SAVE_BGM_VOLUMN, 1);
        _SEVolume = SaveManager.GetFloat(Defines.SAVE_SE_VOLUMN, 1);
        _BGMMute = SaveManager.GetBool(Defines.SAVE_BGM_MUTE);
        _SEMute = SaveManager.GetBool(Defines.SAVE_SE_MUTE);
        TellEffects();
    }

    private static void TellEffects() => SoundGroup.Effects.Volume = _SEMute ? 0 : _SEVolume;

    private static T Read<T>(ref T setting)
    {
        InitSetting();
        return setting;
    }
}
