namespace Zentor.Journeys.Tests;

public sealed class FlightTests
{
    /// <summary>
    /// Whoever changes the training or its team may have to record it anew, from tests/Journeys/Scripts:
    /// workbench drive first-flight.txt --seed 7 --record
    /// </summary>
    [Fact]
    public async Task A_new_player_wins_the_first_flight_the_same_way_each_time()
    {
        using var display = new TestDisplay();
        string[][] flights = await Task.WhenAll(new[] { "", "-again" }.Select(name => Task.Run(() =>
        {
            using var game = new DrivenGame(name);
            return game.Play("first-flight", "--seed", "7", "--lang", "en_us");
        })));
        Assert.Contains(flights[0], line => line.StartsWith("result: Completed", StringComparison.Ordinal));
        Assert.Equal(flights[0], flights[1]); // score and hash
    }

    [Fact]
    public void A_player_flies_again_and_again_until_it_goes_wrong()
    {
        using var display = new TestDisplay();
        using var game = new DrivenGame();
        game.Play("next-flights", "--seed", "1", "--lang", "en_us", "--tutorial", "10000");
    }

    /// <summary>Whether it is beaten is a matter of balance.</summary>
    [Theory]
    [InlineData("1-5", 20000105)]
    [InlineData("2-5", 20010105)]
    public void Boss_of_a_stage_shows_itself(string name, int stage)
    {
        using var display = new TestDisplay();
        string folder = $"stage-{name}";
        string[] told = DrivenGame.Workbench(folder, "fly", "--stage", $"{stage}", "--seed", "1", "--pilot", "--bosses");
        Assert.DoesNotContain(told, line => line.StartsWith("result: Playing", StringComparison.Ordinal));
        Assert.NotEmpty(Directory.GetFiles(DrivenGame.PicturesOf(folder)));
    }
}
