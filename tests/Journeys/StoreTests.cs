/*
 * Plays the script "store" and checks the table it prints, row by row, for what each step did to
 * the player's money.
 */
namespace Zentor.Journeys.Tests;

public sealed class StoreTests
{
    [Fact]
    public void A_day_at_the_store_is_paid_once_and_the_next_one_brings_everything_again()
    {
        using var game = new DrivenGame();
        // A row begins with a bar, so Split puts an empty text at index 0 and the columns count
        // from 1. Skip drops the heading.
        string[][] lines = [.. game.PlayInLobby("store")
            .Where(line => line.StartsWith("| ", StringComparison.Ordinal))
            .Select(line => line.Split('|', StringSplitOptions.TrimEntries)).Skip(1)];

        // Coins, duskstone, gold tickets, free parcels.
        Assert.Equal(
            [
                ("5000", "100", "12", ""), ("5000", "100", "12", "36000001: 1"),
                ("5000", "100", "12", "36000001: 1"), ("5000", "100", "3", "36000001: 1"),
                ("5000", "40", "4", "36000001: 1"), ("500", "40", "4", "36000001: 1"),
                ("4500", "0", "4", "36000001: 1"), ("4500", "0", "4", ""),
            ],
            lines[..8].Select(line => (line[2], line[3], line[4].Split(',')[0], line[6])));
        Assert.Contains("DAY_CHANGED", lines[7][7]);
        // Columns 2 to 6 have to be the same in both rows.
        Assert.Equal(lines[8][2..7], lines[9][2..7]); // an expired offer takes no money
    }
}
