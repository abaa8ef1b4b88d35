/*
 * Keeps one music source and a list of playing effects, and offers the live instance as Instance.
 * PlayBGM hands the music to Swap, an asynchronous fade that a later call overtakes through the
 * counter _swap. Both PlaySound overloads end in AddAudioSourceAndPlay, which gives each effect
 * its own source and a record in m_TrackingSEList; the effect volume and mute setters reach
 * playing effects through that list. Update walks the list, repeats sources that have ended and
 * destroys those with no plays left. Until OnCreated has run there are no sources, so calls that
 * play something do nothing.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Sounds for a scene that has its own sound manager.</summary>
public static class Audio
{
    public enum AudioPlayMode
    {
        RANDOM,
        ROUND_ROBIN,
    }

    /// <summary>Effects of which each play takes one: at random, or in turns.</summary>
    public sealed class SEGroup
    {
        public string m_GroupName = "";
        public AudioPlayMode m_PlayMode;
        public List<SoundClip> m_AudioClipList = [];

        /// <summary>
        /// Position in the turns. It is kept in the group, so callers of the same group share one
        /// sequence.
        /// </summary>
        internal int PlayIndex;
    }

    /// <summary>An effect that is playing.</summary>
    public sealed class SERecord
    {
        internal string Name = "";

        /// <summary>Plays that are left, with the current one; -1 to repeat for ever.</summary>
        internal int PlayCount;

        internal AudioSource Source = null!;

        /// <summary>Seconds since it started.</summary>
        internal float AccTime;
    }

    /// <summary>
    /// Plays one piece of music, which changes with a fade, and effects that can repeat. A group of effects plays once in a frame, and the
    /// same clip not again within a fifth of a second. Nothing is saved.
    /// </summary>
    public sealed class AudioManager : Component, IUpdated
    {
        public const int INFINITE_LOOP = -1;

        private const float DEFAULT_BGM_VOLUME = 0.5f;
        private const float ShortestPause = 0.2f;

        [FromTemplate(Optional = true)] private readonly List<SEGroup> m_CurSEGroupList = [];

        /// <summary>
        /// In order of starting, oldest first. Stopping by name relies on this order to find the
        /// newest.
        /// </summary>
        private readonly List<SERecord> m_TrackingSEList = [];
        /// <summary>
        /// Names of groups and clips that were started in _frame. The group overload of PlaySound
        /// refuses a name found here.
        /// </summary>
        private readonly HashSet<string> _playedInFrame = [];
        private int _frame;
        private AudioSource? m_BGMAudioSource;
        private SceneObject? m_SEObject;
        private float m_BGMVolume = DEFAULT_BGM_VOLUME;
        private float m_SEVolume = 1;
        private bool m_IsBGMMute;
        private bool m_IsSEMute;
        private int _swap; // counts the changes of music, so that an older one stops

        public static AudioManager? Instance { get; private set; }

        public bool skipPlaySound { get; set; }

        public bool skipPlayBGM { get; set; }

        public float BGMVolume
        {
            get => m_BGMVolume;
            set
            {
                m_BGMVolume = Math.Clamp(value, 0, 1);
                if (m_BGMAudioSource is { IsPlaying: true } source)
                    source.Volume = m_BGMVolume;
            }
        }

        public float SEVolume
        {
            get => m_SEVolume;
            set
            {
                m_SEVolume = Math.Clamp(value, 0, 1);
                m_TrackingSEList.ForEach(record => record.Source.Volume = m_SEVolume);
            }
        }

        public bool IsBGMMute
        {
            get => m_IsBGMMute;
            set
            {
                m_IsBGMMute = value;
                if (m_BGMAudioSource != null)
                    m_BGMAudioSource.Mute = value;
            }
        }

        public bool IsSEMute
        {
            get => m_IsSEMute;
            set
            {
                m_IsSEMute = value;
                m_TrackingSEList.ForEach(record => record.Source.Mute = value);
            }
        }

        /// <param name="clip">The music; null for silence.</param>
        public void PlayBGM(SoundClip? clip)
        {
            // While skipPlayBGM is set, StopBGM is ignored as well, since it comes through here.
            // Raising the counter makes a Swap that is still fading give up after its current
            // wait.
            if (!skipPlayBGM && m_BGMAudioSource is { } source)
                Swap(source, clip, ++_swap).Forget($"{this}");
        }

        public void StopBGM() => PlayBGM(null);

        public void PlaySound(string iGroupName, int iPlayCount)
        {
            // Comes before the lookup, or names from an earlier frame would still block the group.
            // An unknown group and one without clips both end in the return below.
            ForgetLastFrame();
            if (_playedInFrame.Contains(iGroupName)
                || m_CurSEGroupList.Find(group => group.m_GroupName == iGroupName) is not { m_AudioClipList.Count: > 0 } found)
            {
                return;
            }

            // In turns, three clips give the indexes 0, 1, 2 and then 0 again. The index also
            // moves on in random mode, where it isn't read.
            int index = found.m_PlayMode == AudioPlayMode.RANDOM ? Random.Shared.Next(found.m_AudioClipList.Count) : found.PlayIndex;
            found.PlayIndex = (found.PlayIndex + 1) % found.m_AudioClipList.Count;
            AddAudioSourceAndPlay(found.m_AudioClipList[index], iGroupName, iPlayCount);
        }

        /// <summary>
        /// The pause is checked against tracked effects by clip, whatever name started them: a
        /// second call after 0.1 seconds returns null, one after 0.25 seconds plays.
        /// </summary>
        public SERecord? PlaySound(SoundClip? iAudio, int iPlayCount) =>
            skipPlaySound || iAudio == null
            || m_TrackingSEList.Exists(record => record.Source.Clip == iAudio && record.AccTime < ShortestPause)
                ? null
                : AddAudioSourceAndPlay(iAudio, iAudio.Name, iPlayCount);

        /// <summary>Stops the newest effect whose name contains this text.</summary>
        public void StopSound(string iGroupName)
        {
            // Part of a name is enough, and case counts: "hit" also finds "bighit", but not "Hit".
            if (m_TrackingSEList.FindLast(record => record.Name.Contains(iGroupName, StringComparison.Ordinal)) is { } found)
                StopSound(found);
        }

        public void StopSound(SERecord record)
        {
            // Remove returns false for a record that has already ended, so a caller can stop a
            // record it kept without destroying its source twice.
            if (m_TrackingSEList.Remove(record))
                record.Source.DestroyComponent();
        }

        public void StopAllSound()
        {
            // StopSound isn't used here because it removes from the list, and a List throws when
            // it is changed inside ForEach.
            m_TrackingSEList.ForEach(record => record.Source.DestroyComponent());
            m_TrackingSEList.Clear();
        }

        public void Update()
        {
            // Runs backwards because StopSound removes the current record, which shifts only the
            // entries already visited.
            for (int i = m_TrackingSEList.Count - 1; i >= 0; i--)
            {
                SERecord record = m_TrackingSEList[i];
                // Not reset when the effect repeats, so ShortestPause counts from the first start.
                record.AccTime += Time.Delta;
                if (record.PlayCount == INFINITE_LOOP || record.Source.IsPlaying)
                    continue;
                // The count includes the play that has just ended: 3 becomes 2 and 1, with a
                // replay each time, then 0, which removes the record. A count of 0 still plays
                // once, since the source starts before any count is checked.
                if (--record.PlayCount > 0)
                    record.Source.Play();
                else
                    StopSound(record);
            }
        }

        protected override void OnCreated()
        {
            // A further instance stays without sources: its PlayBGM does nothing and its effects
            // aren't created.
            if (Instance.Exists())
                return;
            Instance = this;
            m_BGMAudioSource = Child("BGM").Add<AudioSource>();
            m_BGMAudioSource.Group = SoundGroup.Music;
            m_SEObject = Child("SE");
        }

        protected override void OnDestroyed()
        {
            if (Instance != this)
                return;
            Instance = null;
            m_TrackingSEList.Clear();
            m_SEObject = null;
        }

        private SceneObject Child(string name)
        {
            SceneObject made = SceneObject.Create(name);
            GameTools.LocateParent(made, Object);
            return made;
        }

        private SERecord? AddAudioSourceAndPlay(SoundClip clip, string name, int count)
        {
            if (!m_SEObject.Exists())
                return null;
            AudioSource source = m_SEObject.Add<AudioSource>();
            source.Group = SoundGroup.Effects;
            source.Clip = clip;
            source.Volume = m_SEVolume;
            source.Mute = m_IsSEMute;
            // Endless effects are repeated by the source itself, and Update skips them. Other
            // counts leave this off, so that the source ends and Update can count the play.
            source.Loops = count == INFINITE_LOOP;
            source.Play();
            var record = new SERecord { Name = name, PlayCount = count, Source = source };
            m_TrackingSEList.Add(record);
            // The clip overload doesn't call this itself. Without it, a group call later in the
            // frame would see an old _frame and clear the name added below.
            ForgetLastFrame();
            _playedInFrame.Add(name);
            return record;
        }

        private void ForgetLastFrame()
        {
            if (_frame == Time.Frame)
                return;
            _frame = Time.Frame;
            _playedInFrame.Clear();
        }

        private async Task Swap(AudioSource source, SoundClip? clip, int swap)
        {
            // Falls by 1 in a second of real time, so music at 0.5 is silent after half a second.
            // Starting from the current volume lets a change during a fade go on without a jump;
            // if nothing plays, the loop is skipped and the clip changes at once.
            for (float volume = source.IsPlaying ? source.Volume : 0; volume > 0;)
            {
                source.Volume = volume = MathF.Max(volume - Time.RealDelta, 0);
                await Wait.NextFrame(Destroyed);
                // A newer call has taken over the source. Going on would make two fades write its
                // volume, and could put the older clip back.
                if (swap != _swap)
                    return;
            }

            source.Clip = clip;
            if (clip == null)
                return;
            source.Loops = true;
            source.Play();
            for (float volume = 0; volume < 1;)
            {
                source.Volume = volume = MathF.Min(volume + Time.RealDelta, 1);
                await Wait.NextFrame(Destroyed);
                if (swap != _swap)
                    return;
            }
        }
    }
}
