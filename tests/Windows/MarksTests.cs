/*
 * Follows a table of highlight marks through one headless game: a mark has to be lit when its turn
 * comes and gone once its series of taps has been followed. The game is signed in only once, so
 * the rows run in order on the same account, and what one way takes or opens stays done for the
 * rows after it. Before the loop, the tutorial steps, the highlight setup and the gifts of the
 * test server bring the account to a state in which the marks are lit.
 */
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class MarksTests
{
    /// <summary>The lobby's marks, and what a player taps to see or take what is new there.</summary>
    private static readonly (string Mark, string[] Way)[] _ways =
    [
        ("Hangar.Warehouse", ["Row/Hangar", "Warehouse/Button"]),
        ("Base.WingmanTraining.New", ["Row/Base", "btnWingmanTraining"]),
        ("Base.Bar", ["Row/Base", "btnBar"]),
        ("Carrier.Calendar", ["Row/Carrier", "Calendar"]),
        ("Carrier.Leaderboard", ["Row/Carrier", "btnRanking"]),
        ("Carrier.ElitePass.New", ["Row/Carrier", "PassButton"]),
        ("Carrier.ElitePass.Reward", ["Row/Carrier", "PassButton", "TabRewards/btn", "pages/ButtonReceiveAll"]),
        ("Carrier.ElitePass.Mission.Day.Reward", ["Row/Carrier", "PassButton", "TabDaily/btn", "Panel/ButtonReceiveAll"]),
        ("Carrier.ElitePass.Mission.Week.New1", ["Row/Carrier", "PassButton", "TabWeekly/btn"]),
        ("Carrier.ElitePass.Mission.Season.New", ["Row/Carrier", "PassButton", "TabSeason/btn"]),
        ("Mission.Endless", ["Row/Mission", "Endless/Board"]),
        ("Mission.PVP.Group.Chest.Receivable", ["Row/Mission", "Arena/Board", "btnReceivable"]),
        ("PlayerInfo.Helmet.New", ["btnInfo", "Helmet"]),
        ("PlayerInfo.Mail.Reward", ["btnLetters", "receiveAllButton", "btnConfirm"]),
        ("Shop.Package.New", ["Row/Shop", "BundleTab/btn"]),
    ];

    [Fact]
    public void A_mark_goes_when_the_player_has_seen_or_taken_what_it_is_for()
    {
        using var game = new HeadlessGame();
        game.SignIn(new MovedClock(new DateTimeOffset(2030, 8, 15, 21, 0, 0, TimeSpan.Zero))); // an evening on which races are flown
        // There are no marks before the end of the tutorial.
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        game.Do(AccountChangedMonitor.Instance!.Setup);
        game.Run(ZUtility.InitHighlightInfo);
        long player = ZClient.Account!.ID.ID;
        game.Servers.Patron.Endow(player);
        game.Servers.Patron.Look(player, rich => rich.Account.PVPStar = 6); // fill one chest
        game.Run(ZClient.Instance!.GetPVPInfo);
        // A single update may not bring everything the server has to tell, so they are repeated
        // until it reports that the player has heard all. A mark whose cause is still under way
        // would otherwise fail the first check of its row.
        do
            game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        while (!game.Servers.Patron.HasHeardAll(player));
        var visitor = new HastyVisitor(game);
        foreach ((string mark, string[] way) in _ways)
        {
            // Without this check, a mark that was never lit would pass the one after the taps and
            // prove nothing.
            Assert.True(Count(mark) > 0, $"{mark} isn't marked");
            visitor.Follow(way);
            Assert.True(Count(mark) == 0, $"{mark} is still marked after {string.Join(" > ", way)}");
        }

        int Count(string mark) => game.Run(() => Highlight.Manager.Instance!.Check(mark));
    }
}
