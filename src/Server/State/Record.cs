namespace Zentor.Server.State;

/// <summary>
/// What the servers remember of a player beside the objects that the client sees; in brackets what the id is. Kept by name:
/// add and reorder freely, rename nothing.
/// </summary>
public enum Record
{
    /// <summary>The number that the player's latest object got.</summary>
    LastObject,

    /// <summary>The last day that was begun for the player.</summary>
    Day,

    /// <summary>The pilot whom the tutorial handed out.</summary>
    TutorialPilot,

    /// <summary>Flown in all stages.</summary>
    Mileage,

    /// <summary>The best reputation of one endless run.</summary>
    BestEndless,

    /// <summary>[a case of UnlockType] What the player has done, since the beginning.</summary>
    Deed,

    /// <summary>[stage] How often it was won.</summary>
    StageWins,

    /// <summary>[stage] 1 once the highest grade was reached.</summary>
    StageS,

    /// <summary>[stage group] Extra rewards taken today.</summary>
    GroupRewards,

    /// <summary>[shop item] Bought in the shop's present period.</summary>
    Bought,

    /// <summary>[shop item] When its shop's present period began.</summary>
    BoughtSince,

    /// <summary>[shop] When it was first seen: a shop of limited duration opens for each player on its own.</summary>
    ShopOpened,

    /// <summary>[pass] 1 for its owner.</summary>
    PassOwned,

    /// <summary>[pass] Levels collected on the free track.</summary>
    PassFree,

    /// <summary>[pass] Levels collected on the paid track.</summary>
    PassPaid,

    /// <summary>The stage that was entered and has no result yet.</summary>
    Entered,

    /// <summary>[leaderboard] The best score of the present term.</summary>
    Score,

    /// <summary>[leaderboard] The term that the score belongs to.</summary>
    ScoreTerm,

    /// <summary>[leaderboard] The last term whose reward was taken.</summary>
    ScoreRewarded,
}
