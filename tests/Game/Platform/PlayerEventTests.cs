/*
 * Checks what QVAnalytics tells about a signed-in player and how event data and AccountSnapshot
 * look as text. Events are flushed and then read back from analytics.jsonl in Device.DataFolder.
 * The speed-up test instead follows a flag in GameData through a request that is refused.
 */
using System.Text.Json.Nodes;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Tests;

public sealed class PlayerEventTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public PlayerEventTests() => _game.SignIn();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_pilot_who_joins_and_a_race_that_is_lost_are_told()
    {
        _game.Do(() => QVAnalytics.LogWingmanAcquired(ZClient.Account!.WingmanBackpack![0].ID));
        _game.Do(() => QVAnalytics.LogWingmanAcquired(5)); // not a pilot of the player
        _game.Do(() => QVAnalytics.LogPvPEndedFail(0));
        QVAnalytics.Flush();
        JsonNode[] told = [.. File.ReadAllLines(Path.Combine(Device.DataFolder, "analytics.jsonl")).Select(line => JsonNode.Parse(line)!)];
        // Single throws unless there is exactly one such event, which also proves that the call
        // with ID 5 wrote none.
        JsonNode joined = told.Single(one => (string?)one["event"] == "wingman_acquired")["parameters"]!;
        Assert.Equal("Common", (string?)joined["rarityLevel"]);
        Assert.NotEmpty((string)joined["wingmanName"]!);
        JsonObject lost = told.Single(one => (string?)one["event"] == "mission_ended")["parameters"]!.AsObject();
        // Only the beginning is compared, which fixes the first three fields and their order but
        // leaves the rest open.
        Assert.StartsWith("{missionType:pvp, difficultyLevel:0, userLevel:1,", QVAnalytics.DumpDictionary(lost));
        Assert.Equal("Fail", (string?)lost["missionResult"]);
    }

    [Fact]
    public void A_refused_speed_up_isnt_taken_for_the_next_payment()
    {
        // Set by hand, as if a paid speed-up had been announced. The refused request has to remove
        // it, or the next payment would be logged as this speed-up.
        GameData.SetData(ZDefine.KEY_LOG_SPEEDUP_EQUIPMENT_UPGRADE, true);
        Assert.False(_game.Run(() => ZClient.Quietly(() =>
            ZClient.Instance!.AirplaneEquipUpgrade(0, EAirplaneEquipmentType.EAirplaneEquipmentType_Gun, EEquipUpMode.Pay))).Succeed());
        Assert.False(GameData.HasData(ZDefine.KEY_LOG_SPEEDUP_EQUIPMENT_UPGRADE));
    }

    [Fact]
    public void Logs_show_what_is_in_it()
    {
        var snapshot =
            new AccountSnapshot { Credits = 5, SeasonScore = 7, Planes = { [21160001] = 1, [21160002] = 2 }, Gifts = { [50600001] = 3 } };
        // Amounts of zero are shown as well, and the two dictionaries come last without their
        // names, Planes before Gifts.
        Assert.StartsWith("{Credits:5, StonePoints:0, ", snapshot.ToString());
        Assert.EndsWith(", SeasonLV:0, SeasonScore:7, {21160001:1, 21160002:2}, {50600001:3}}", snapshot.ToString());
        Assert.Equal("{a:1, b:{c:x}, d:[{e:2}, {}]}",
            QVAnalytics.DumpDictionary(JsonNode.Parse("""{"a":1,"b":{"c":"x"},"d":[{"e":2},{}]}""")!.AsObject()));
    }
}
