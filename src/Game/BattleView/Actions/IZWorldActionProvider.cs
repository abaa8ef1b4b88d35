namespace Zentor.Game.BattleView;

/// <summary>Something that takes the battle over for a while: a menu, a dialogue.</summary>
public interface IZWorldActionProvider
{
    /// <summary>It still holds the battle.</summary>
    bool ActionOccupied { get; }

    void StartAction(CancellationToken token);
}
