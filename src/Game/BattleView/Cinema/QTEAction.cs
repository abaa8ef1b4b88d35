using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A task that a cinema sets the player, such as a tap at the right time.</summary>
public abstract class QTEAction : Component
{
    private static QTEAction? _current;

    /// <summary>The action that runs now.</summary>
    public static QTEAction? Current
    {
        get => _current.OrNone();
        protected set => _current = value;
    }

    /// <summary>True when the player has done it in time.</summary>
    public bool Activated { get; protected set; }

    /// <param name="answer">The answer of a replay or of the autopilot; null to wait for the player.</param>
    public abstract Task Run(bool? answer, CancellationToken token);
}
