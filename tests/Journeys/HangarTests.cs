namespace Zentor.Journeys.Tests;

public sealed class HangarTests
{
    [Fact]
    public void An_evening_in_the_hangar_is_paid_once_and_lasts()
    {
        using var game = new DrivenGame();
        string[] left = [.. game.Play("hangar", "--lang", "en_us", "--seed", "1", "--tutorial", "10000")
            .Where(line => line.StartsWith("| ", StringComparison.Ordinal) && !line.StartsWith("| moment", StringComparison.Ordinal)).Select(line => line.Split('|', 3)[2])];
        Assert.Equal(left[^2], left[^1]); // the program was killed between them
    }
}
