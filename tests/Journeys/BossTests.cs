namespace Zentor.Journeys.Tests;

public sealed class BossTests
{
    /// <summary>Whether it is beaten is a matter of balance.</summary>
    [Theory]
    [InlineData("1-5", 20000105)]
    [InlineData("2-5", 20010105)]
    [InlineData("3-5", 20020105)]
    [InlineData("4-5", 20030105)]
    public void Boss_of_a_stage_shows_itself(string name, int stage)
    {
        using var display = new TestDisplay();
        string folder = $"stage-{name}";
        string[] told = DrivenGame.Workbench(display, folder, "fly", "--stage", $"{stage}", "--seed", "1", "--pilot", "--bosses");
        Assert.DoesNotContain(told, line => line.StartsWith("result: Playing", StringComparison.Ordinal));
        Assert.NotEmpty(Directory.GetFiles(DrivenGame.PicturesOf(folder)));
    }
}
