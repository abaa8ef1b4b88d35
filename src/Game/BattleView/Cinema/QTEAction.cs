using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>What a cinema asks the player to do.</summary>
public abstract class QTEAction : Component
{
    private static QTEAction? _current;

    /// <summary>The one that runs now.</summary>
    public static QTEAction? Current
    {
        get => _current.OrNone();
        protected set => _current = value;
    }

    /// <summary>Done, and in time.</summary>
    public bool Activated { get; protected set; }

    /// <param name="answer">Known beforehand when nobody is there to do it.</param>
    public abstract Task Run(bool? answer, CancellationToken token);
}
