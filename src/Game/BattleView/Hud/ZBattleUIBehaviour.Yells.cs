using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

// What pilots say over the radio. The music is lower meanwhile.
public sealed partial class ZBattleUIBehaviour
{
    /// <summary>Volume of the music during a battle, and while a pilot speaks.</summary>
    private const float MusicUnderShots = 0.7f, MusicUnderSpeech = 0.4f;

    [FromTemplate] private readonly ZBattleYellBehaviour m_yellMain = null!;
    [FromTemplate] private readonly ZBattleYellBehaviour m_yellWingman = null!;
    [FromTemplate] private readonly long m_ReactiveYellStringID = 0;

    private Tween? _quiet;

    public void ShowYellUIEffect(string message, SoundClip? clip)
    {
        if (!_uiPlayed || message.Length == 0)
            return;
        m_yellWingman.FallSilent();
        m_yellMain.Play(message);
        Speak(clip);
    }

    public void ShowYellUIEffect(string message, string clipName) => ShowYellUIEffect(message, AudioManager.GetAudioClip(clipName));

    /// <summary>Shows the words and plays the sound of a skill, if it has any.</summary>
    public void ShowYellUIEffectWithSkill(int skillId)
    {
        if (ZWorldConfig.GetSkillYellingWord(skillId) is { } words)
            ShowYellUIEffect(words, ZWorldConfig.GetSkillSound(skillId));
    }

    /// <summary>A pilot of the team says that they are back in the battle.</summary>
    public void ShowReactiveEffect(ZEntity entity)
    {
        if (!_uiPlayed || m_ReactiveYellStringID == 0)
            return;
        if (entity.Tags.Any(ZTags.LEAD) && ZClient.Account != null)
        {
            Yell(Assets.HelmetUIContent.Small);
        }
        else if (entity.Tags.Any(ZTags.WINGMAN) && entity.Group is { } group
            && Assets.WingmanUIContents.TryGetValue(group.WingmanID, out UIContent pilot))
        {
            Yell(pilot.Small);
        }

        void Yell(Sprite? face)
        {
            m_yellMain.FallSilent();
            m_yellWingman.Play(face, Texts.Get(m_ReactiveYellStringID));
            Speak(AudioManager.GetAudioClip(_clipNames[1]));
        }
    }

    private void Speak(SoundClip? clip)
    {
        if (AudioManager.PlaySound(clip) == null)
            return;
        Quieten(true);
        _quiet = Tween.After(clip!.Seconds, () => Quieten(false), this).Unscaled();
    }

    private void Quieten(bool quiet)
    {
        _quiet?.Kill();
        SoundGroup.Music.Volume = quiet ? MusicUnderSpeech : MusicUnderShots;
    }
}
