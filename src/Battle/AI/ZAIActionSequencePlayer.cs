namespace Zentor.Battle;

/// <summary>One running sequence. Its time starts with the first frame in which it runs.</summary>
public sealed class ZAIActionSequencePlayer : SharedObject<ZAIActionSequencePlayer>
{
    public const int FLAG_EXPIRED = 1;

    public ZAIActionSequence Sequence = null!;

    /// <summary>The AI that started it.</summary>
    public ZSkillBase Skill = null!;

    public Fixed Timestamp = Fixed.MinValue;
    public int CurrentIndex;
    public Int32Flags Flags;

    public static ZAIActionSequencePlayer Create(ZSkillBase skill, ZAIActionSequence seq) => new() { Skill = skill, Sequence = seq };

    public void NextFrame(ZWorld world)
    {
        if (Skill.Owner.Disposed) // the entity has left the battle
        {
            Flags = Flags.Set(FLAG_EXPIRED);
            return;
        }

        if (Timestamp == Fixed.MinValue)
            Timestamp = world.Timer.Now;
        Fixed elapsed = world.Timer.Now - Timestamp;
        ZAIActionSequence.FrameData[] frames = Sequence.Frames;
        while (CurrentIndex < frames.Length && frames[CurrentIndex].Time <= elapsed)
            frames[CurrentIndex++].Action.Invoke(Skill);
        if (CurrentIndex >= frames.Length)
            Flags = Flags.Set(FLAG_EXPIRED);
    }
}
