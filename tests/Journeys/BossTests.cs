namespace Zentor.Journeys.Tests;

public sealed class BossTests
{
    /// <param name="parts">The level that a player has by then.
    /// Nobody gets into the next chapter past a boss who can't be beaten with it.</param>
    [Theory]
    [InlineData("1-5", 20000105, 1)]
    [InlineData("2-5", 20010105, 2)]
    [InlineData("3-5", 20020105, 3)]
    [InlineData("4-5", 20030105, 4)]
    public void Boss_of_a_stage_shows_itself_and_can_be_beaten(string name, int stage, int parts)
    {
        using var display = new TestDisplay();
        string folder = $"stage-{name}";
        string[] told = DrivenGame.Workbench(display, folder,
            "fly", "--stage", $"{stage}", "--seed", "2", "--pilot", "--bosses", "--parts", $"{parts}");
        Assert.Contains(told, line => line.StartsWith("result: Completed", StringComparison.Ordinal));
        Assert.NotEmpty(Directory.GetFiles(DrivenGame.PicturesOf(folder)));
    }
}
