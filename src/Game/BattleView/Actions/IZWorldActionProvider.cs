namespace Zentor.Game.BattleView;

/// <summary>An action that interrupts the battle: the menu, a dialogue, a film.</summary>
public interface IZWorldActionProvider
{
    /// <summary>True while the action runs. No other one may start meanwhile.</summary>
    bool ActionOccupied { get; }

    void StartAction(CancellationToken token);
}
