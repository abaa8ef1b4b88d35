namespace Zentor.Design;

public sealed partial class GameConfig
{
    /// <summary>The highest level of any pilot. Also used for a number of stars without a row.</summary>
    public const int HighestPilotLevel = 50;

    /// <summary>The highest level that a pilot with that many stars can reach.</summary>
    public int GetPilotLevelMax(int stars) => (int)(Star2LevelMax.FirstOrDefault(row => row.Star == stars)?.LevelMax ?? HighestPilotLevel);
}
