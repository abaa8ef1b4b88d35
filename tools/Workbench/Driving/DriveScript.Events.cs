/*
 * Reads back the event log that the game keeps in its data folder, prints how often each event
 * occurs, and then holds the currency events against the signed-in account. The counting needs no
 * account, the comparison does. It stops with an error at the first currency whose last recorded
 * balance differs from the account's; a currency without events is passed over.
 */
using System.Text.Json.Nodes;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Workbench.Driving;

// Checks the events that the game records about its player.
public sealed partial class DriveScript
{
    /// <summary>Prints each event with its count, and compares the money after the last gain or payment with the account.</summary>
    private static void CountEvents()
    {
        // Has to come before the reading, or events that still wait to be written would be missing
        // from the counts.
        QVAnalytics.Flush();
        JsonNode[] events = [.. File.ReadLines(Path.Combine(Device.DataFolder, "analytics.jsonl")).Select(line => JsonNode.Parse(line)!)];
        foreach (IGrouping<string, JsonNode> same in events.GroupBy(one => (string)one["event"]!).OrderBy(group => group.Key))
            Console.WriteLine($"{same.Key,-20} {same.Count(),5}");

        Account account = ZClient.Account ?? throw new CommandException("nobody is signed in");
        foreach ((string currency, int has) in new[] { ("Credits", account.Coin), ("Stone_Points", account.Stone) })
        {
            JsonNode[] flow = [.. events.Where(one => (string?)one["parameters"]!["currencyType"] == currency)
                .Select(one => one["parameters"]!)];
            if (flow.Length == 0)
                continue;
            // The balance comes from the last event in the file, not from the sums, which are only
            // printed. After 100 "Collected" and 30 "Used" with 70 remaining, the line says 100
            // in, 30 out, 70 left, and the account must have 70.
            int gained = Sum("Collected"), spent = Sum("Used"), left = (int)flow[^1]["remainingCurrency"]!;
            Console.WriteLine($"{currency,-20} {gained,7} in, {spent,7} out, {left,7} left; the account has {has}");
            if (left != has)
                throw new CommandException($"the last event says {left} of {currency}, the account {has}");

            int Sum(string way) => flow.Where(one => (string?)one["currencyFlow"] == way).Sum(one => (int)one["amount"]!);
        }
    }
}
