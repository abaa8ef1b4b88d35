using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Which action a cinema asks the player for, and when.</summary>
public sealed class QTEActionTiming
{
    /// <summary>Seconds after the film's start.</summary>
    public float Timing;

    /// <summary>Template of a <see cref="QTEAction"/>.</summary>
    public Template Action = null!;
}
