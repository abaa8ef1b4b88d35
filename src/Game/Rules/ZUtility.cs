using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Account = Zentor.Networking.Account;

namespace Zentor.Game.Rules;

/// <summary>
/// The game's rules for windows, badges and requests: what the player has, what it is worth and costs, what is locked. Each file holds one
/// family of rules. Returned objects are created for each call and don't change later.
/// </summary>
public static partial class ZUtility
{
    /// <summary>From this number of stars on, the player is asked to rate the game after buying an aircraft.</summary>
    public const int AIRCRAFT_STAR_TRIGGER_APP_STORE = 4;

    /// <summary>A star chest's index plus this number is the key of its <see cref="ZRankingPVPContent"/>.</summary>
    public const long PVP_STAR_CHEST_CONTENT_START_INDEX = 100;

    /// <summary>Colours of the names of tabs.</summary>
    public static readonly Colour ColorTabPageSelected = new(35 / 255f, 60 / 255f, 82 / 255f),
        ColorTabPageNonSelected = new(63 / 255f, 218 / 255f, 247 / 255f);

    private static Account Account => ZClient.Account ?? throw new InvalidOperationException("nobody is signed in");

    private static AllDataSheet Sheets => ZentorDocument.Instance ?? throw new InvalidOperationException("the design data isn't loaded");

    private static BattleConfig Config => Sheets.BattleConfigs;

    /// <summary>A row of the design data. Throws when it is missing.</summary>
    private static T Row<T>(IDictionary<long, T> sheet, long id, string missing) where T : class =>
        sheet.TryGetValue(id, out T? row) ? row : throw new ArgumentException($"missing {missing} reference #{id}");
}
