/*
 * Opens the express window of a stage in a headless game and checks what it offers against what
 * the player owns. The first test hands the window its stage directly and follows the number of
 * runs, the energy and the stamps. The second goes the player's way for an event, from formation
 * through the express window to the results. Both sign in first, give goods on the test's own
 * servers and then have the client fetch them before they count on them.
 */
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Campaign;

public sealed class StageExpressTests
{
    [Fact]
    public void Nobody_sends_more_than_stamps_and_energy_allow()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        UIStageExpressWindow window =
            game.Open<UIStageExpressWindow>(window => window.Assign(20000101, EFleetType.EFleetType_FleetMain, 0));
        Assert.True(game.Shows("0 / 0")); // a new player has no stamps
        Assert.False(game.Find("Confirm").Get<UIButton>()!.Interactable);

        game.Servers.Patron.Give(Game.Client.ZClient.Account!.ID.ID, 50600001, 25);
        // Both figures are written the same way.
        game.Servers.Patron.Give(Game.Client.ZClient.Account.ID.ID, ZDefine.ITEM_ACTION_POINT, 2000);
        // The gifts were made on the servers, so the client has to fetch them, and the window is
        // assigned again to reckon with them.
        game.Run(Game.Client.ZClient.Instance!.GetPlayerUpdate);
        game.Do(() => window.Assign(20000101, EFleetType.EFleetType_FleetMain, 0));
        Assert.True(game.Shows("1 / 10"));
        game.Tap("Plus");
        Assert.True(game.Shows("2 / 10"));
        Assert.True(game.Find("Confirm").Get<UIButton>()!.Interactable);
        int energy = GameTools.GetCurrentAP(),
            cost = (int)ZUtility.GetGiveCostData(ZUtility.GetStage(20000101).StageCost)!.Item[ZDefine.ITEM_ACTION_POINT];
        // Two runs are chosen here, so the window shows the energy less two costs, and 25 - 2 = 23
        // stamps.
        Assert.True(game.Shows($"{energy - 2 * cost:N0}") && game.Shows("23"));
        // Twelve taps from 2 would lead to 14, but the number stops at 10.
        for (int i = 0; i < 12; i++)
            game.Tap("Plus");
        Assert.True(game.Shows("10 / 10"));
        // Too little energy doesn't lower the number, it locks the button.
        Assert.Equal(energy >= 10 * cost, game.Find("Confirm").Get<UIButton>()!.Interactable);
    }

    [Fact]
    public void Each_result_of_an_event_has_its_name()
    {
        const long Lessons = 39000002, Stage = 20100102;
        using var game = new HeadlessGame();
        // A fixed weekday keeps the outcome from depending on the day of the run.
        game.SignIn(MovedClock.On(DayOfWeek.Tuesday));
        game.Servers.Patron.Endow(Game.Client.ZClient.Account!.ID.ID);
        game.Run(Game.Client.ZClient.Instance!.GetPlayerInfo);
        game.Do(() => ZUtility.HandOverFlight(Stage, EFleetType.EFleetType_FleetActivity, activity: Lessons));
        game.Open<UIFormationWindow>();
        int stamps = Stamps();
        // The second round starts from the formation window that the closed results uncover.
        for (int i = 0; i < 2; i++)
        {
            game.Tap("btnSkip");
            game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIStageExpressWindow { Performing: false }));
            game.Tap("Confirm");
            game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIBattleResultWindow { Performing: false }));
            Assert.True(game.Shows(Game.App.ZContentManager.Assets.GetActivity(Lessons).Name));
            Assert.Equal(--stamps, Stamps()); // one letter was chosen
            game.Close(game.Windows.TopWindow!);
        }

        static int Stamps() => ZItemManager.Instance.GetOwnedItemCount(ZentorDocument.Instance!.GameConfigs.DirectWinToken);
    }
}
