/*
 * Logs a new player in through the client fixture and checks what ZUtility tells about their
 * aircraft, items, pilots and fleets. Changes go to the server and are then read back from the
 * client's account, so each save has to finish before its assertion. The second test starts two
 * announcements together to show that neither overwrites the other.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.Rules;

/// <summary>The rules for a new player of the real server.</summary>
public sealed class OwnedThingsTests : IDisposable
{
    private readonly ClientFixture _game = new();

    [Fact]
    public void A_new_player_owns_things_and_saves_fleets_of_them()
    {
        _game.LogIn();
        Account account = ZClient.Account!;
        List<ZAircraftData> aircraft = ZUtility.GetOwnedAircraft();
        Assert.All(aircraft, one => Assert.True(one.SpeedValue > 0 && one.ArmorValue > 0 && one.TotalDPS > 0 && one.MightGun > 0));
        // Looking the count up by DesignID has to agree with the stacks themselves, item by item
        // in the sum.
        Assert.Equal(ZUtility.GetOwnedItem().Sum(item => item.Count),
            ZUtility.GetOwnedItem().Sum(item => ZItemManager.Instance.GetOwnedItemCount(item.DesignID)));
        Assert.NotEmpty(ZUtility.GetAllPilot());
        Assert.NotEmpty(ZUtility.GetAllSkillData());
        Assert.NotEmpty(ZUtility.GetAllSpEquipData());

        int before = account.FleetMain?.Count ?? 0;
        ZFleetData fleet = ZUtility.GetLatestMainFleetData() ?? new ZFleetData();
        fleet.LeaderAircraft = aircraft[0].Entity!.SerialNumber;
        // Might and speed of the leader are read after Refresh, which has to follow the change of
        // LeaderAircraft.
        fleet.Refresh();
        Assert.True(fleet.LeaderMight > 0 && fleet.LeaderSpeed > 0);
        // The index counts from zero and one place is skipped on purpose: with no fleets before,
        // saving at 1 leaves a list of 2.
        Assert.True(_game.Run(() => ZUtility.ServerNormalFleetChange(fleet, EFleetType.EFleetType_FleetMain, before + 1)));
        Assert.Equal(before + 2, account.FleetMain!.Count);
        Assert.Equal(fleet.LeaderAircraft, ZUtility.GetLatestMainFleetData()!.LeaderAircraft);
        Assert.True(_game.Run(() => ZUtility.ServerPVPFleetChange(fleet, 0)));
        Assert.Equal(fleet.LeaderMight, ZUtility.GetPVPFleetData(0)!.LeaderMight);

        long system = ZentorDocument.Instance!.SystemUnlock.First(row =>
            row.Value.SaveFlag > 0 && !ZUtility.SystemUnlockPlayed(row.Key, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW)).Key;
        _game.World.Run(_game.Start(() => ZUtility.SyncSystemUnlockInfo(system, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW)));
        Assert.True(ZUtility.SystemUnlockPlayed(system, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW));
        // The two announcements are separate marks, so telling of the window leaves the item
        // untold.
        Assert.False(ZUtility.SystemUnlockPlayed(system, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM));
        Assert.Empty(_game.World.Errors);
    }

    [Fact]
    public void Two_things_that_are_told_at_once_are_both_remembered()
    {
        const long Both = ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW | ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM;
        _game.LogIn();
        long[] systems = [.. ZentorDocument.Instance!.SystemUnlock
            .Where(row => row.Value.SaveFlag > 0 && !ZUtility.SystemUnlockPlayed(row.Key, Both)).Select(row => row.Key).Take(2)];
        // Both calls are under way before either is awaited. If one saved marks it had read before
        // the other's change, that change would be lost.
        _game.World.Run(_game.Start(() => Task.WhenAll(systems.Select(system => ZUtility.SyncSystemUnlockInfo(system, Both)))));
        // Finding fewer than two untold systems would fail here too, so the test can't pass on an
        // empty list.
        Assert.Equal(2, systems.Count(system => ZUtility.SystemUnlockPlayed(system, Both)));
    }

    public void Dispose() => _game.Dispose();
}
