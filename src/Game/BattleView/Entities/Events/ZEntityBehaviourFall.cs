using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Leaves a burning wreck that falls out of the battle (<see cref="Wrecks"/>). The visual itself can go at once.</summary>
public sealed class ZEntityBehaviourFall : ZEntityBehaviourEventHandler
{
    /// <param name="Size">Roughly half the wreck's width: for fires and smoke.</param>
    /// <param name="Depth">Units by which it falls.</param>
    /// <param name="Roll">Degrees a second at the end of the fall.</param>
    /// <param name="Behind">Share of the battle's speed by which it is left behind: 0 stays where it was.</param>
    /// <param name="Fires">Number of small explosions on the way.</param>
    /// <param name="Blast">Size of the explosion at the end; 0 for none.</param>
    /// <param name="Rests">True for a wreck that lies on the ground or the water, and moves with it.</param>
    /// <param name="Last">True for a boss: at the end everything shakes.</param>
    /// <param name="Whole">True for one that neither burns nor smokes, and floats where it comes down.</param>
    public readonly record struct Way(
        float Seconds, float Size, float Depth, float Roll, float Pitch, float Behind, int Fires, float Blast,
        bool Rests, bool Last, bool Whole = false);

    private ZEntityBehaviour? _owner;

    [FromTemplate]
    public ModelVisual Target { get; set; } = null!;

    public float Seconds { get; set; } = 0.8f;

    public float Size { get; set; } = 0.6f;

    public float Depth { get; set; } = 5;

    public float Roll { get; set; } = 160;

    public float Pitch { get; set; } = 50;

    public float Behind { get; set; } = 1;

    /// <summary>True for enemies that stand on the ground or swim.</summary>
    public bool Rests { get; set; }

    /// <summary>True for a boss that comes back in a later stage: it burns, but flies on over the player's aircraft.</summary>
    public bool Escapes { get; set; }

    /// <summary>True for a boss that gives in: it comes down in one piece.</summary>
    public bool Lands { get; set; }

    public override void OnEvent(ZWorldBehaviour world)
    {
        if (Lands)
        {
            world.Wrecks.Add(new Way(Seconds, Size, Depth, Roll, Pitch, Behind, 0, 0, false, false, Whole: true), Target);
            return;
        }

        if (Escapes)
        {
            world.Wrecks.Add(new Way(Seconds, Size, -1.5f, Roll, Pitch, Behind, 16, 0, false, true), Target);
            return;
        }

        _owner ??= Object.GetInParents<ZEntityBehaviour>();
        bool boss = _owner?.Entity?.Tags.Any(ZTags.BOSS) == true;
        world.Wrecks.Add(boss
            ? new Way(2.2f, Size * 1.3f, Depth * 0.5f, Roll * 0.08f, Pitch * 0.15f,
                Behind * 0.25f, 14, MathF.Max(2.4f, Size * 1.8f), false, true)
            : new Way(Seconds, Size, Depth, Roll, Pitch, Behind, 0, Rests ? 0 : Size * 0.5f, Rests, false), Target);
    }
}
