using System.Text.Json;

namespace Zentor.Server.Lobby;

internal static class BattleReport
{
    /// <summary>Reads a battle's report; an empty text gives an empty one. False for damaged text or negative counts.</summary>
    public static bool TryRead(string json, out Flights.Report report)
    {
        report = new Flights.Report();
        if (json.Length == 0)
            return true;
        try
        {
            report = JsonSerializer.Deserialize<Flights.Report>(json) ?? report;
        }
        catch (JsonException)
        {
            return false;
        }

        return report is { FoundGold: >= 0, QTESucceedTimes: >= 0, ContinueTimes: >= 0 }
            and { KillBossCount: >= 0, SurvivedSeconds: >= 0, TotalDamage: >= 0 };
    }
}
