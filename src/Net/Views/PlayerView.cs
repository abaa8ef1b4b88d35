/*
 * Gives typed access to the figures shown for a player. They are stored in this object under their
 * own names, so reading them needs no Account or Career, and changing those classes' properties
 * does not set the ones here. Resolve finds a profile by id and may return null.
 */
namespace Zentor.Networking;

/// <summary>A player's public profile.</summary>
public sealed class PlayerView : CoreObject
{
    public const string Category = "PlayerView";

    /// <summary>
    /// Ids in the same category as Account.Achievements; the list can be null.
    /// </summary>
    [RefersTo(AchievementEntity.Category)]
    public IReadOnlyList<CoreID>? Achievements { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public int BestUnlimitedReputation { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Aircraft collected.</summary>
    public int CareerAirplaneKind { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Corresponds to Kill in Career, but is a separate attribute.
    /// </summary>
    public int CareerKill { get => Get().ToInt32(); set => Set(value); }

    public int CareerMileage { get => Get().ToInt32(); set => Set(value); }

    public int CareerPass { get => Get().ToInt32(); set => Set(value); }

    public int CareerReputation { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Technology developed.</summary>
    public int CareerTechPoint { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Pilots collected.</summary>
    public int CareerWingmans { get => Get().ToInt32(); set => Set(value); }

    public long Commission { get => Get().ToInt64(); set => Set(value); }

    public long GuildID { get => Get().ToInt64(); set => Set(value); }

    /// <summary>
    /// Stored beside GuildID, so the name can be shown without looking up a guild. Set both when
    /// the guild changes.
    /// </summary>
    public string GuildName { get => Get().ToString(); set => Set(value); }

    public long ImageIndex { get => Get().ToInt64(); set => Set(value); }

    public int Level { get => Get().ToInt32(); set => Set(value); }

    public int MedalCopper { get => Get().ToInt32(); set => Set(value); }

    public int MedalGold { get => Get().ToInt32(); set => Set(value); }

    public int MedalSilver { get => Get().ToInt32(); set => Set(value); }

    public int PVPRank { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// An ordinary attribute. Resolve takes the id of the core object and does not consult this
    /// field.
    /// </summary>
    public long PlayerID { get => Get().ToInt64(); set => Set(value); }

    public string PlayerName { get => Get().ToString(); set => Set(value); }

    public int RankingBoss { get => Get().ToInt32(); set => Set(value); }

    /// <summary>0 or less for no place.</summary>
    public int RankingPVP { get => Get().ToInt32(); set => Set(value); }

    public int RankingSurvival { get => Get().ToInt32(); set => Set(value); }

    /// <summary>0 or less for no place.</summary>
    public int RankingUnlimited { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// One of three reputation figures here, with CareerReputation and SeasonReputation. Each has
    /// its own attribute, so choose by scope.
    /// </summary>
    public int Reputation { get => Get().ToInt32(); set => Set(value); }

    public int SeasonRanking { get => Get().ToInt32(); set => Set(value); }

    public int SeasonReputation { get => Get().ToInt32(); set => Set(value); }

    public string ShowID { get => Get().ToString(); set => Set(value); }

    public static PlayerView? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<PlayerView>(Category, id);
}
