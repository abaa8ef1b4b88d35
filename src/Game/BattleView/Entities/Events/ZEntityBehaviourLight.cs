using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A short light where the entity is: the flash at a muzzle, the blink of something collected.</summary>
public sealed class ZEntityBehaviourLight : ZEntityBehaviourEventHandler
{
    public Colour Colour { get; set; } = Colour.White;

    public float Size { get; set; } = 0.4f;

    public float Seconds { get; set; } = 0.07f;

    /// <summary>Size of a ring that spreads from it; 0 for none.</summary>
    public float Ring { get; set; }

    public override void OnEvent(ZWorldBehaviour world)
    {
        world.Blasts.Light(Transform.Position, Size, Colour, Seconds);
        if (Ring > 0)
            world.Blasts.Ring(Transform.Position, Ring, Colour, 0.4f);
    }
}
