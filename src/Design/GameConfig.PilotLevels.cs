namespace Zentor.Design;

public sealed partial class GameConfig
{
    /// <summary>No star leads beyond it. It holds for a star of which no row says how far it leads, too.</summary>
    public const int HighestPilotLevel = 50;

    /// <summary>The highest level that a pilot with that many stars can reach.</summary>
    public int GetPilotLevelMax(int stars) => (int)(Star2LevelMax.FirstOrDefault(row => row.Star == stars)?.LevelMax ?? HighestPilotLevel);
}
