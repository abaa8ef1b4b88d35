using Zentor.Game.Client;

namespace Zentor.Windows.Tests;

/// <summary>Finds all buttons by itself, so that a new window is tested automatically.</summary>
public sealed class LeavingTests
{
    /// <summary>An evening on which races are flown.</summary>
    private static readonly DateTimeOffset _evening = new(2030, 8, 15, 21, 0, 0, TimeSpan.Zero);

    [Fact]
    public void Who_leaves_in_the_middle_finds_the_lobby_awake()
    {
        using var game = new HeadlessGame();
        game.SignIn(new MovedClock(_evening));
        long player = ZClient.Account!.ID.ID;
        game.Servers.Patron.Endow(player);
        game.Servers.Patron.Look(player, rich => rich.Account.PVPStar = 99);
        do
            game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        while (!game.Servers.Patron.HasHeardAll(player));
        IReadOnlyList<string> faults = new HastyVisitor(game).VisitAll();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
