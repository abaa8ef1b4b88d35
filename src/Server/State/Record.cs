namespace Zentor.Server.State;

/// <summary>
/// Numbers that the servers remember of a player, beside the objects that the client sees. The meaning of the id stands in
/// brackets. They are stored by name: add and reorder freely, but never rename.
/// </summary>
public enum Record
{
    /// <summary>The number that the player's latest object got.</summary>
    LastObject,

    /// <summary>The last day that was begun for the player.</summary>
    Day,

    /// <summary>
    /// [place from 0] The last few days before that one on which the player took the calendar's reward,
    /// that for newcomers, and was there at all.
    /// </summary>
    CalendarDay,
    NewbieDay,
    PlayedDay,

    /// <summary>The pilot whom the tutorial handed out.</summary>
    TutorialPilot,

    /// <summary>[pilot] 1 for those who were in the bar before the present guests.</summary>
    LastGuest,

    /// <summary>Flown in all stages.</summary>
    Mileage,

    /// <summary>The best reputation of one endless run.</summary>
    BestEndless,

    /// <summary>[a case of UnlockType] How often the player has done it since the beginning.</summary>
    Deed,

    /// <summary>[stage] How often it was won.</summary>
    StageWins,

    /// <summary>[stage] 1 once the highest grade was reached.</summary>
    StageS,

    /// <summary>[stage] One more than the best grade, 0 being an S.</summary>
    StageGrade,

    /// <summary>[stage group] Extra rewards taken today.</summary>
    GroupRewards,

    /// <summary>[shop item] Bought in the shop's present period.</summary>
    Bought,

    /// <summary>[shop item] When its shop's present period began.</summary>
    BoughtSince,

    /// <summary>[shop] When it was first seen: a shop of limited duration opens for each player on its own.</summary>
    ShopOpened,

    /// <summary>[gacha] The number of its object.</summary>
    Gacha,

    /// <summary>The day after the one on which the player's season began.</summary>
    SeasonBegan,

    /// <summary>The first day of the season's term; 0 in older games, -1 for a season that never ends.</summary>
    SeasonTerm,

    /// <summary>[pass] 1 for its owner.</summary>
    PassOwned,

    /// <summary>[pass] Rows collected on the free track.</summary>
    PassFree,

    /// <summary>[pass] Rows collected on the paid track.</summary>
    PassPaid,

    /// <summary>The stage that was entered and has no result yet.</summary>
    Entered,

    /// <summary>The arena's day that is open for the player, and the points of that day.</summary>
    ArenaDay,
    ArenaScore,

    /// <summary>[rival] Races that the rival has flown against the player on that day.</summary>
    ArenaMet,

    /// <summary>The first day of the term that the player is in, and the races flown in it.</summary>
    ArenaTerm,
    ArenaRaces,

    /// <summary>
    /// The result of the last finished day in the arena: the term's row, the rank before (0 once the reward was taken) and after,
    /// the ranks risen, the place in the world.
    /// </summary>
    ArenaOutcome,
    ArenaRankFrom,
    ArenaRankTo,
    ArenaRise,
    ArenaMaster,

    /// <summary>The points with which the player stands in the world ranking on the day of rest; 0 for none.</summary>
    ArenaRestScore,

    /// <summary>[day x 100 + place in the row] The reward of a star chest that was filled and not opened in time.</summary>
    ArenaChest,

    /// <summary>[leaderboard] The best score of the present term.</summary>
    Score,

    /// <summary>[leaderboard] The term that the score belongs to.</summary>
    ScoreTerm,

    /// <summary>[leaderboard] The score of the term before, and which that was.</summary>
    LastScore,
    LastScoreTerm,

    /// <summary>[item] How many of it the last flight's advert offers.</summary>
    Offer,

    /// <summary>[activity] 1 while it is open and the player has been told.</summary>
    EventTold,

    /// <summary>[leaderboard, negative for that of the world] The last term whose reward was taken.</summary>
    ScoreRewarded,

    /// <summary>[leaderboard] The term in which the player first looked at it.</summary>
    ScoreSeen,

    /// <summary>[leaderboard, negative for that of the world, x 1,000,000, + term] The score with which the player won it.</summary>
    ScoreWon,
}
