namespace Zentor.Journeys.Tests;

public sealed class FirstFlightTests
{
    /// <summary>
    /// After a change to the training or its team, record the flight anew, from tests/Journeys/Scripts: workbench drive
    /// first-flight.txt --seed 7 --record
    /// </summary>
    [Fact]
    public async Task A_new_player_wins_the_first_flight_the_same_way_each_time()
    {
        string[][] flights = await Task.WhenAll(new[] { "", "-again" }.Select(name => Task.Run(() =>
        {
            using var game = new DrivenGame(name);
            return game.Play("first-flight", "--seed", "7", "--lang", "en_us");
        })));
        Assert.Contains(flights[0], line => line.StartsWith("result: Completed", StringComparison.Ordinal));
        Assert.Equal(flights[0], flights[1]); // score and hash
    }
}
