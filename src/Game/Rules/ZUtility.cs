using Zentor.Design;
using Zentor.Game.Client;
using Account = Zentor.Networking.Account;

namespace Zentor.Game.Rules;

/// <summary>
/// The rules that windows ask about the player's things: what they own, what it is worth, what it costs, what is still
/// locked. Each file holds one family. What is asked for is made anew each time and doesn't change later.
/// </summary>
public static partial class ZUtility
{
    private static Account Account => ZClient.Account ?? throw new InvalidOperationException("nobody is signed in");

    private static AllDataSheet Sheets => ZentorDocument.Instance ?? throw new InvalidOperationException("the design data isn't loaded");

    private static BattleConfig Config => Sheets.BattleConfigs;

    /// <summary>A row that the design data must have.</summary>
    private static T Row<T>(IDictionary<long, T> sheet, long id, string missing) where T : class =>
        sheet.TryGetValue(id, out T? row) ? row : throw new ArgumentException($"missing {missing} reference #{id}");
}
