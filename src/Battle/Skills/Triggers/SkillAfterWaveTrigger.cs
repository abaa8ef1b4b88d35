namespace Zentor.Battle;

/// <summary>Passes a time after the current wave's length ran out.</summary>
public sealed class SkillAfterWaveTrigger : SkillTrigger
{
    public Fixed WaveElapsed;

    public override int Kind => TriggerKind.Timing;

    public override bool Check(ZSkillBase skill) => skill.World.Waver.WaveEndElapsed >= WaveElapsed;

    public static SkillAfterWaveTrigger Create(Fixed waveElapsed) => new() { WaveElapsed = waveElapsed };
}
