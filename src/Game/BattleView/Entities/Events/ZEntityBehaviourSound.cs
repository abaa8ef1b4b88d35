namespace Zentor.Game.BattleView;

/// <summary>Plays a sound.</summary>
public sealed class ZEntityBehaviourSound : ZEntityBehaviourEventHandler
{
    public string Clip { get; set; } = "";

    public float Volume { get; set; } = 1;

    /// <summary>Seconds for which the same sound isn't started again, by any entity.</summary>
    public float Gap { get; set; } = 0.07f;

    public override void OnEvent(ZWorldBehaviour world) => world.Sounds.Play(Clip, Volume, Gap);
}
