/*
 * Hands the world's Waver a clip that was converted once, when the action was built, not at each
 * Invoke.
 */
namespace Zentor.Battle;

/// <summary>Sends the next waves.</summary>
public sealed class ZAICallWaveAction : ZAIAction
{
    public ZWaveClip Clip = null!;

    public override void Invoke(ZSkillBase skill) => skill.World.Waver.PlayClip(Clip);

    public static ZAICallWaveAction FromDesign(Design.WaveClip clip) => new() { Clip = ZWaveClip.FromDesign(clip) };
}
