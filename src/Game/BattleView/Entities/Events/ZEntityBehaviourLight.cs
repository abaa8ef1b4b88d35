using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A short light where the entity is: the flash at a muzzle.</summary>
public sealed class ZEntityBehaviourLight : ZEntityBehaviourEventHandler
{
    public Colour Colour { get; set; } = Colour.White;

    public float Size { get; set; } = 0.4f;

    public float Seconds { get; set; } = 0.07f;

    public override void OnEvent(ZWorldBehaviour world) => world.Blasts.Light(Transform.Position, Size, Colour, Seconds);
}
