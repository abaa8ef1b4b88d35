/*
 * Gives typed access to the attributes of the account object. A getter converts the stored value
 * on each read, and a setter hands over a whole new value, so packed values are read, changed and
 * written back by the caller. For example, PVPReceiveRank 5 means ranks 1 and 3, and adding rank 2
 * means writing 7. Lists hold ids; the objects behind them come from the Resolve method of the
 * class that RefersTo names. Fields that belong together, such as energy and its time, have
 * separate setters, so the caller must keep them in step.
 */
namespace Zentor.Networking;

/// <summary>The player's own account. Times are whole seconds since 1970 UTC on the server's clock.</summary>
public sealed class Account : CoreObject
{
    /// <summary>
    /// The same constant serves Resolve and the registration in MigrateCoreObject, so that lookup
    /// and class agree on one category.
    /// </summary>
    public const string Category = "Account";

    /// <summary>Energy refills taken for adverts today.</summary>
    public long ADRewardCount_AP { get => Get().ToInt64(); set => Set(value); }

    /// <summary>
    /// Counted apart from ADRewardCount_AP; setting one leaves the other to its own setter.
    /// </summary>
    public long ADRewardCount_Battle { get => Get().ToInt64(); set => Set(value); }

    /// <summary>
    /// The list can be null, so check it before enumerating. Its ids belong to AchievementEntity
    /// objects, which hold the progress itself.
    /// </summary>
    [RefersTo(AchievementEntity.Category)]
    public IReadOnlyList<CoreID>? Achievements { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>Energy at the time of <see cref="ActionPointRefreshDate"/>. It has grown since.</summary>
    public int ActionPoint { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// The starting point for computing present energy from ActionPoint. Write both together: a new
    /// amount with an old time would count the growth since that time again.
    /// </summary>
    public int ActionPointRefreshDate { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Ids of the aircraft owned. Fleet, FleetPVP and DispatchEntity refer to the same category, so
    /// an aircraft's levels and skin are held once, in its AirplaneEntity.
    /// </summary>
    [RefersTo(AirplaneEntity.Category)]
    public IReadOnlyList<CoreID>? AirplaneBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public int BarFreeShot { get => Get().ToInt32(); set => Set(value); }

    /// <summary>When the next free ticket is due.</summary>
    public long BarFreeShotRefreshDate { get => Get().ToInt64(); set => Set(value); }

    /// <summary>
    /// Handed over as plain text, with no parsing here, unlike the id lists, which go through
    /// ToCoreIDs.
    /// </summary>
    public string BarWingmanList { get => Get().ToString(); set => Set(value); }

    public long BarWingmanRefreshDate { get => Get().ToInt64(); set => Set(value); }

    /// <summary>A JSON object.</summary>
    public string BattleItems { get => Get().ToString(); set => Set(value); }

    public string BundleVersion { get => Get().ToString(); set => Set(value); }

    public long CheckVersion { get => Get().ToInt64(); set => Set(value); }

    public int Coin { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Index of the commission rank.</summary>
    public long Commission { get => Get().ToInt64(); set => Set(value); }

    /// <summary>Purchases that raise a price: "design id:count", separated by commas.</summary>
    public string CostGrowing { get => Get().ToString(); set => Set(value); }

    /// <summary>
    /// Text, although other refresh fields here are numbers, so it can't be compared with a server
    /// time without parsing.
    /// </summary>
    public string CostGrowingRefresh { get => Get().ToString(); set => Set(value); }

    public int CreateDate { get => Get().ToInt32(); set => Set(value); }

    public string DeviceID { get => Get().ToString(); set => Set(value); }

    public long DirectWinID { get => Get().ToInt64(); set => Set(value); }

    /// <summary>
    /// Ids of the missions. The team and the finish time are in the DispatchEntity, not in the
    /// account.
    /// </summary>
    [RefersTo(DispatchEntity.Category)]
    public IReadOnlyList<CoreID>? DispatchBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public string EnteringStage { get => Get().ToString(); set => Set(value); }

    /// <summary>Within the present level.</summary>
    public int Exp { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Each game mode's formations have a list of their own. All the Fleet lists refer to one
    /// category, so Fleet.Resolve serves them all, but FleetPVP below needs its own class.
    /// </summary>
    [RefersTo(Fleet.Category)]
    public IReadOnlyList<CoreID>? FleetActivity { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(Fleet.Category)]
    public IReadOnlyList<CoreID>? FleetInfinity { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(Fleet.Category)]
    public IReadOnlyList<CoreID>? FleetMain { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>
    /// The namespace is written out because inside this class the plain name FleetPVP means the
    /// property below, not the class, and FleetPVP.Category would not compile.
    /// </summary>
    [RefersTo(Networking.FleetPVP.Category)]
    public IReadOnlyList<CoreID>? FleetPVP { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(Fleet.Category)]
    public IReadOnlyList<CoreID>? FleetTotalAttack1 { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(Fleet.Category)]
    public IReadOnlyList<CoreID>? FleetTotalAttack2 { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>A JSON array of helmet ids.</summary>
    public string HelmetsJData { get => Get().ToString(); set => Set(value); }

    /// <summary>The helmet that the player wears.</summary>
    public long ImageIndex { get => Get().ToInt64(); set => Set(value); }

    /// <summary>
    /// One id for each stack, so the length of the list is not the number of items. The amount is
    /// the Count of each ItemEntity: two stacks of 5 and 7 make 12 items in a list of length 2.
    /// </summary>
    [RefersTo(ItemEntity.Category)]
    public IReadOnlyList<CoreID>? ItemBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public string Language { get => Get().ToString(); set => Set(value); }

    public string LastDevice { get => Get().ToString(); set => Set(value); }

    public string LastIP { get => Get().ToString(); set => Set(value); }

    public int LastLoginDate { get => Get().ToInt32(); set => Set(value); }

    public string LastOsVersion { get => Get().ToString(); set => Set(value); }

    public string LastPlatform { get => Get().ToString(); set => Set(value); }

    public int LastSysMailSyncTime { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Exp counts within this level, so a change of level has to set Exp as well, or the old
    /// progress would be read against the new level.
    /// </summary>
    public int Level { get => Get().ToInt32(); set => Set(value); }

    public string Location { get => Get().ToString(); set => Set(value); }

    public int LoginRepeatRefreshDate { get => Get().ToInt32(); set => Set(value); }

    public int LoginRewardCount { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// The newbie rewards have their own count and their own received flag. Code that moves one
    /// series on must set the pair with the same ending, not mix the two.
    /// </summary>
    public int LoginRewardCount_newbie { get => Get().ToInt32(); set => Set(value); }

    public bool LoginRewardReceived { get => Get().ToBoolean(); set => Set(value); }

    public bool LoginRewardReceived_newbie { get => Get().ToBoolean(); set => Set(value); }

    /// <summary>
    /// Kept as a separate number. The ActionPoint accessor makes no comparison with it, so code
    /// that computes the grown energy has to apply the limit itself.
    /// </summary>
    public int MaximumActionPoint { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// The three medal counts are separate attributes with no stored total, so a sum has to be made
    /// from all three.
    /// </summary>
    public int MedalCopper { get => Get().ToInt32(); set => Set(value); }

    public int MedalGold { get => Get().ToInt32(); set => Set(value); }

    public int MedalSilver { get => Get().ToInt32(); set => Set(value); }

    public string NotificationToken { get => Get().ToString(); set => Set(value); }

    public int PVPBattleDay { get => Get().ToInt32(); set => Set(value); }

    public int PVPDailyReceiveDay { get => Get().ToInt32(); set => Set(value); }

    public int PVPDailyReceiveRank { get => Get().ToInt32(); set => Set(value); }

    public int PVPExDailyReceiveRank { get => Get().ToInt32(); set => Set(value); }

    public int PVPExJoin { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// The PVPEx fields are stored beside the plain PVP fields, not in place of them. Setting this
    /// rank does not go through PVPRank.
    /// </summary>
    public int PVPExRank { get => Get().ToInt32(); set => Set(value); }

    public long PVPExReceiveRank { get => Get().ToInt64(); set => Set(value); }

    public int PVPGroup { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Design id of the arena that the player takes part in.</summary>
    public long PVPJoin { get => Get().ToInt64(); set => Set(value); }

    /// <summary>From 1, the first of the arena's ranks.</summary>
    public int PVPRank { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Rank chests taken: rank r is bit r - 1.</summary>
    public long PVPReceiveRank { get => Get().ToInt64(); set => Set(value); }

    /// <summary>
    /// A number, while PVPStarReceive keeps the chests taken as text. Neither accessor looks at the
    /// other, so the check whether a chest was taken must parse that text.
    /// </summary>
    public int PVPStar { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Star chests taken: numbers separated by commas.</summary>
    public string PVPStarReceive { get => Get().ToString(); set => Set(value); }

    public long PVPStarRefresh { get => Get().ToInt64(); set => Set(value); }

    public int PVPSyncDay { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Ids of Passes objects. Holding a certain pass is told by the Template of the resolved
    /// object, not by its position in this list.
    /// </summary>
    [RefersTo(Passes.Category)]
    public IReadOnlyList<CoreID>? PassBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public int Platform { get => Get().ToInt32(); set => Set(value); }

    public string PlayerName { get => Get().ToString(); set => Set(value); }

    /// <summary>A JSON object.</summary>
    public string Prefs { get => Get().ToString(); set => Set(value); }

    /// <summary>Training level of the shooting technique.</summary>
    public int Property1 { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Training level of the critical-hit probability.</summary>
    public int Property2 { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Training level of the critical-hit multiplier.</summary>
    public int Property3 { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Training points not spent yet.</summary>
    public int PropertyPoint { get => Get().ToInt32(); set => Set(value); }

    public string RCode { get => Get().ToString(); set => Set(value); }

    public int Reputation { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// A plain number with no RefersTo, unlike the id lists. The season's level and score follow as
    /// fields of the account itself.
    /// </summary>
    public long SeasonID { get => Get().ToInt64(); set => Set(value); }

    public int SeasonLV { get => Get().ToInt32(); set => Set(value); }

    public int SeasonScore { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Notices of the server, one bit each; 8 is news among the activities.</summary>
    public long ServerNotify { get => Get().ToInt64(); set => Set(value); }

    public string ShopTimesInfo { get => Get().ToString(); set => Set(value); }

    public string ShowID { get => Get().ToString(); set => Set(value); }

    /// <summary>
    /// Ids of SkillEntity objects; the list can be null, as with the other backpacks.
    /// </summary>
    [RefersTo(SkillEntity.Category)]
    public IReadOnlyList<CoreID>? SkillBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>The numbers are the design ids of the skins.</summary>
    [RefersTo(AirplanePainting.Category)]
    public IReadOnlyList<CoreID>? SkinBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public string SocialID { get => Get().ToString(); set => Set(value); }

    /// <summary>
    /// Has its own category, so these ids must not be resolved as ItemEntity stacks, even if the
    /// numbers are equal.
    /// </summary>
    [RefersTo(SpecialEquipmentEntity.Category)]
    public IReadOnlyList<CoreID>? SpEquipBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public int StageContinue { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Read as unsigned, so a value with the top bit set stays positive: 2147483648 fits here but
    /// would overflow an int. Keep the type when masking or copying it.
    /// </summary>
    public uint Status { get => Get().ToUInt32(); set => Set(value); }

    public int Stone { get => Get().ToInt32(); set => Set(value); }

    /// <summary>The numbers are the design ids of the systems.</summary>
    [RefersTo(SystemUnlock.Category)]
    public IReadOnlyList<CoreID>? SystemUnlocks { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public long TechnologyCenter { get => Get().ToInt64(); set => Set(value); }

    public int TechnologyExp { get => Get().ToInt32(); set => Set(value); }

    public int TimeZone { get => Get().ToInt32(); set => Set(value); }

    public string TransferCode { get => Get().ToString(); set => Set(value); }

    /// <summary>
    /// Ids of Tryout objects for the period that began at TryoutStartTs. When a new period starts,
    /// list and time have to change together.
    /// </summary>
    [RefersTo(Tryout.Category)]
    public IReadOnlyList<CoreID>? TryoutIDs { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>When the present try-out period began.</summary>
    public long TryoutStartTs { get => Get().ToInt64(); set => Set(value); }

    /// <summary>The numbers are the design ids of the chests taken.</summary>
    public IReadOnlyList<CoreID>? TutorialChestIDs { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>
    /// A 64-bit number separate from the other two tutorial fields: Tutorial_Steps is compared by
    /// size and Tutorial_SpecialSteps is tested bit by bit, so the three are not interchangeable.
    /// </summary>
    public long Tutorial_Record { get => Get().ToInt64(); set => Set(value); }

    /// <summary>Special guides finished: step s is bit s - 1.</summary>
    public int Tutorial_SpecialSteps { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Above 9 the lobby opens after the login, above 9999 the tutorial is over.</summary>
    public int Tutorial_Steps { get => Get().ToInt32(); set => Set(value); }

    /// <summary>
    /// Ids of the pilots owned, in the category that the formations and dispatch teams also refer
    /// to.
    /// </summary>
    [RefersTo(WingmanEntity.Category)]
    public IReadOnlyList<CoreID>? WingmanBackpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>
    /// The result can be null, so callers have to test it before reading a property.
    /// </summary>
    public static Account? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<Account>(Category, id);
}
