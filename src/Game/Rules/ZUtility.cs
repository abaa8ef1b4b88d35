using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Account = Zentor.Networking.Account;

namespace Zentor.Game.Rules;

/// <summary>
/// The rules that windows ask about the player's things: what they own, what it is worth, what it costs, what is still
/// locked. Each file holds one family. What is asked for is made anew each time and doesn't change later.
/// </summary>
public static partial class ZUtility
{
    /// <summary>Stars from which buying an aircraft brings the question whether the player wants to rate the game.</summary>
    public const int AIRCRAFT_STAR_TRIGGER_APP_STORE = 4;

    /// <summary>Added to a star chest's index it gives the key of its <see cref="ZRankingPVPContent"/>.</summary>
    public const long PVP_STAR_CHEST_CONTENT_START_INDEX = 100;

    /// <summary>Names of tabs.</summary>
    public static readonly Colour ColorTabPageSelected = new(35 / 255f, 60 / 255f, 82 / 255f), ColorTabPageNonSelected = new(63 / 255f, 218 / 255f, 247 / 255f);

    private static Account Account => ZClient.Account ?? throw new InvalidOperationException("nobody is signed in");

    private static AllDataSheet Sheets => ZentorDocument.Instance ?? throw new InvalidOperationException("the design data isn't loaded");

    private static BattleConfig Config => Sheets.BattleConfigs;

    /// <summary>A row that the design data must have.</summary>
    private static T Row<T>(IDictionary<long, T> sheet, long id, string missing) where T : class =>
        sheet.TryGetValue(id, out T? row) ? row : throw new ArgumentException($"missing {missing} reference #{id}");
}
