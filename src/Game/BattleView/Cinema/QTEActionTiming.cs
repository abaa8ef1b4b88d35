using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>What a cinema asks the player for, and when.</summary>
public sealed class QTEActionTiming
{
    /// <summary>Seconds after the start.</summary>
    public float Timing;

    /// <summary>A <see cref="QTEAction"/>.</summary>
    public Template Action = null!;
}
