namespace Zentor.Game.BattleView;

/// <summary>Lets its moment be heard.</summary>
public sealed class ZEntityBehaviourSound : ZEntityBehaviourEventHandler
{
    public string Clip { get; set; } = "";

    public float Volume { get; set; } = 1;

    /// <summary>Seconds until the same sound is heard again, whoever makes it.</summary>
    public float Gap { get; set; } = 0.07f;

    public override void OnEvent(ZWorldBehaviour world) => world.Sounds.Play(Clip, Volume, Gap);
}
