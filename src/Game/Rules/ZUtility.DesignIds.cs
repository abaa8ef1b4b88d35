/*
 * Sorts design ids into kinds by number range alone, without checking that such a row exists.
 */
namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Kinds of design ids. Each kind has its own range of numbers.</summary>
    public enum DesignType
    {
        Not_Define,
        Airplane,
        Item,
        Wingman,
        AirplaneSkin,
        Upgrade,
    }

    /// <summary>
    /// The first match wins, so 10,000,000 is already a skin; 30,000,000 to 49,999,999 belongs to
    /// no kind, and 0 counts as Wingman.
    /// </summary>
    public static DesignType GetDesignType(long designID) => designID switch
    {
        < 100_000 => DesignType.Wingman,
        < 10_000_000 => DesignType.Airplane,
        < 20_000_000 => DesignType.AirplaneSkin,
        < 30_000_000 => DesignType.Upgrade,
        >= 50_000_000 and < 60_000_000 => DesignType.Item,
        _ => DesignType.Not_Define,
    };
}
