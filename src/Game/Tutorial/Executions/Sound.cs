/*
 * Lets guide scripts change the music, bring the earlier music back and play sounds. Each action
 * does its work in FirstDo and returns false, so the script goes on without waiting for the audio.
 * The music actions share one entry per channel, which GuideMusic keeps through GuideManager's
 * data from the first change until Restore or Forget removes it.
 */
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Tutorial;

/// <summary>Plays other music until <see cref="GuideExecutionRestoreMusic"/>.</summary>
public sealed class GuideExecutionPlayMusic : GuideExecution
{
    [FromTemplate] private readonly AudioManager.Channel m_Channel = AudioManager.Channel.Main;
    [FromTemplate] private readonly SoundClip? Audio = null;

    public override bool FirstDo(GuideMachine runner)
    {
        // Must come before PlayMusic, or the guide's own music would be remembered as the earlier
        // one.
        GuideMusic.Remember(m_Channel);
        if (Audio != null)
            AudioManager.PlayMusic(Audio, m_Channel == AudioManager.Channel.Sub);
        return false;
    }
}

public sealed class GuideExecutionRestoreMusic : GuideExecution
{
    [FromTemplate] private readonly AudioManager.Channel m_Channel = AudioManager.Channel.Main;

    public override bool FirstDo(GuideMachine runner)
    {
        GuideMusic.Restore(m_Channel);
        return false;
    }
}

public sealed class GuideExecutionPlaySound : GuideExecution
{
    [FromTemplate] private readonly SoundClip? Audio = null;

    public override bool FirstDo(GuideMachine runner)
    {
        if (Audio != null && !(UIChat.HasInstance() && UIChat.Instance!.IsSkipped)) // all sounds of the rest would play at once
            AudioManager.PlaySound(Audio);
        return false;
    }
}

/// <summary>The music that was playing before the first guide changed it.</summary>
internal static class GuideMusic
{
    public static void Remember(AudioManager.Channel channel)
    {
        // Tests for the key, so only the first change counts: if A plays and guides start B and
        // then C, the entry stays A.
        if (!GuideManager.HasData(KeyOf(channel)))
            GuideManager.SetData(KeyOf(channel),
                channel == AudioManager.Channel.Sub ? AudioManager.CurrentSubBGM : AudioManager.CurrentBGM);
    }

    public static void Restore(AudioManager.Channel channel)
    {
        // With no entry or an empty name the current music simply plays on.
        if (GuideManager.GetData<string>(KeyOf(channel)) is { Length: > 0 } clip)
            AudioManager.PlayMusic(clip, channel == AudioManager.Channel.Sub);
        GuideManager.RemoveData(KeyOf(channel)); // so that the next guide remembers the music of that time
    }

    /// <summary>
    /// Drops the entries without playing anything. GuideManager calls it when the last script ends
    /// or all are stopped.
    /// </summary>
    public static void Forget()
    {
        foreach (AudioManager.Channel channel in Enum.GetValues<AudioManager.Channel>())
            GuideManager.RemoveData(KeyOf(channel));
    }

    /// <summary>
    /// The channel is part of the key, so Main and Sub are remembered and restored independently.
    /// </summary>
    private static string KeyOf(AudioManager.Channel channel) => $"Guide.Last.Music {channel}";
}
