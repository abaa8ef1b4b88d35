/*
 * Tests what the client keeps between screens: stage results and group counts from the servers,
 * the day's best distances, and the data handed to the next flight. The first belongs to the
 * signed-in account and is dropped by ResetCache. The distances are kept through SaveManager and
 * the flight's data in GameData, both static, so the tests look for leftovers.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;
using Account = Zentor.Networking.Account;

namespace Zentor.Game.Tests.Rules;

public sealed class StageStatusTests : RulesFixture
{
    [Fact]
    public void What_the_servers_said_is_known_until_another_player_signs_in()
    {
        Sheets.Stages[1001] = new Stage { GroupID = 7 };
        ZUtility.UpdateGroupCount([new IdNumber(7, 2), new IdNumber(9, 1)]);
        StageStatus won = new(1001, true, 1, 1);
        // The won stage 1001 belongs to group 7, whose count goes back to 0. Stage 5 wasn't won
        // and has no row, and group 9 keeps its 1.
        ZUtility.ClearGroupCount([won, new StageStatus(5, false, 1, 1)]);
        ZUtility.UpdateStageStatus([won]);
        Assert.Equal((0, 1), (ZUtility.GetStageGroupCount(7), ZUtility.GetStageGroupCount(9)));
        Assert.True(ZUtility.GetStageStatus(1001).Pass && ZUtility.Unlocked(ZUtility.GetStageStatus(1001)));
        // A stage that was never reported still gives a status, one that isn't unlocked.
        Assert.False(ZUtility.Unlocked(ZUtility.GetStageStatus(1002)));

        // No reset is called here: the change of account alone has to hide the earlier player's
        // results.
        ZClient.Account = Make<Account>(Account.Category, 2);
        Assert.False(ZUtility.GetStageStatus(1001).Pass);
        Assert.Equal(0, ZUtility.GetStageGroupCount(9));

        ZUtility.UpdateStageStatus([won]);
        ZUtility.ResetCache(); // a restart leads to other servers, where the player has the same number
        Assert.False(ZUtility.GetStageStatus(1001).Pass);
    }

    [Fact]
    public void Only_the_longest_way_of_this_very_day_counts()
    {
        ZUtility.SetTodayBestRecord(3, 500);
        // A shorter distance doesn't replace the longer one, so 500 stays.
        ZUtility.SetTodayBestRecord(3, 300);
        Assert.Equal((500, 0), (ZUtility.GetTodayBestRecord(3), ZUtility.GetTodayBestRecord(4)));
        // Only the saved year is changed; the same day and month a year ago must not pass for
        // today.
        SaveManager.SetInt("Game.Best.Unlimited.Distance.Record.Today.Year3", System.DateTime.UtcNow.Year - 1);
        Assert.Equal(0, ZUtility.GetTodayBestRecord(3));
    }

    /// <summary>A lost test flight would otherwise be flown and paid in the next one's place.</summary>
    [Fact]
    public void A_flight_takes_nothing_over_from_the_one_before()
    {
        ZUtility.HandOverFlight(1001, fleetIndex: 2, activity: 3, tryout: 4, testMode: true);
        ZUtility.HandOverFlight(1002);
        // The fallbacks differ from the expected values, so the second call must really write 0
        // and false. A key that was merely missing would show up as -1 or true.
        Assert.Equal((1002L, 0, 0L, 0L, false),
            (GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L), GameData.GetData(ZDefine.KEY_FLEET_INDEX, -1),
                GameData.GetData(ZDefine.KEY_GAME_STAGE_ACTIVITY_ID, -1L), GameData.GetData(ZDefine.KEY_GAME_STAGE_TRYOUT_ID, -1L),
                GameData.GetData(ZDefine.KEY_TRYOUT_TEST_MODE, true)));
    }
}
