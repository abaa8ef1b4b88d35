/*
 * Defines the vocabulary of the resource events: what was moved, in which direction, and where it
 * came from or went. The typed methods that log these events write the member names as text, and
 * the Raw methods compare some of those names to decide which fields an event gets. Gains and uses
 * have separate enums, for currencies as well as for resources, so a source of the wrong kind
 * doesn't compile in a typed call.
 */
namespace Zentor.Game.Platform;

// These names are written into the events, so they never change, misspelt ones included.
public sealed partial class QVAnalytics
{
    /// <summary>
    /// Callers of the typed methods don't pass this; the choice between a Collected and a Used
    /// method sets it.
    /// </summary>
    public enum FlowType
    {
        Collected,
        Used,
    }

    public enum CurrencyType
    {
        Credits,
        Stone_Points,
        Supply_Vouchers,
        Standard_Fighter_Plane_Vouchers,
        Advanced_Fighter_Plane_Vouchers,
    }

    /// <summary>
    /// The type decides the shape of the event: the component is written for both kinds of
    /// components, the level only for the general ones.
    /// </summary>
    public enum PlaneResourceType
    {
        Blueprints,
        Plane_Components_General,
        Plane_Components_Level6,
    }

    public enum GeneralResourceType
    {
        Gifts,
        Experience_Manuals,
        Skill_Manuals,
        RD_Resources,
        /// <summary>
        /// This name is also a source and a purpose of resources, so its meaning in an event
        /// depends on the field it stands in.
        /// </summary>
        Energy_Cannister,
        Energy,
        Plane_Skins,
        Drink_Vouchers,
        Property_Points,
        Medal_Gold,
        Medal_Sliver,
        Medal_Copper,
    }

    /// <summary>Sources of coins, stones and vouchers.</summary>
    public enum CurrencyCollectSourceType
    {
        Unknown,
        /// <summary>
        /// The members after this one count on from 2, so Daily_Challenges is 3 and Mail is 35. A
        /// member inserted between them would shift the numbers of those below it, though not the
        /// names in the events.
        /// </summary>
        Daily_Login_Reward = 2, // 1 isn't used
        Daily_Challenges,
        Weekly_Challenges,
        Season_Challenges,
        Campaign_Missions,
        Item_Search_Missions,
        Endless_Run_Missions,
        Test_Flight_Missions,
        Exp_Drill_Missions,
        Credits_Missions,
        Challenge_Kettle_Missions,
        Challenge_Chalk_Missions,
        Activity_Missions,
        Level_Packs,
        Rank_Packs,
        Story_Reward,
        Elite_Pass_Reward,
        Elite_Pass_Reward_Free,
        Deployment,
        PvP_Missions,
        PvP_StarChest,
        PvP_RankReward,
        PvP_DailyReward,
        PvP_PreviousSeasons,
        Watch_AD,
        Selling_Plane,
        Selling_Component,
        Selling_Blueprint,
        Selling_Manual,
        Selling_Gift,
        Selling_EnergyCannister,
        Selling_RDResources,
        Leaderboard_Reward,
        Mail,
    }

    /// <summary>Purposes of coins, stones and vouchers.</summary>
    public enum CurrencyUseSourceType
    {
        Unknown,
        Purchase_Plane,
        Purchase_Skin,
        Purchase_Item,
        Upgrade_Plane_Equipment,
        Upgrade_Plane_Equipment_Paid,
        Upgrade_Plane_Equipment_Speedup,
        Upgrade_Player_Skill,
        Upgrade_Wingman_Skill,
        Upgrade_Elite_Pass_Level,
        Upgrade_Tech,
        Buy_Drinks,
        /// <summary>
        /// The spelling differs from Personnel_Item among the sources of resources, so a search
        /// through the events for both needs both spellings.
        /// </summary>
        Persionnel_Item,
        Deployment_Reset,
        Energy_Recharge,
        Restore_HP,
        Dismantle_Plane,
        Supply_Drop,
        Standard_Shipments,
        Advanced_Shipments,
    }

    /// <summary>Sources of aircraft, parts, items and energy.</summary>
    public enum ResourceCollectSourceType
    {
        /// <summary>
        /// As the first member this is 0, which is also what an unset variable of this type holds.
        /// </summary>
        Unknown,
        Leaderboard_Reward,
        Elite_Pass_Reward,
        Elite_Pass_Reward_Free,
        Daily_Challenges,
        Weekly_Challenges,
        Season_Challenges,
        Level_Packs,
        Rank_Packs,
        Deployment,
        Supply_Drop,
        Supply_Drop_Free,
        Supply_Drop_AD,
        Personnel_Item,
        Personnel_Item_Free,
        Personnel_Item_AD,
        Dismantle_Plane,
        Campaign_Missions,
        Item_Search_Missions,
        Endless_Run_Missions,
        Test_Flight_Missions,
        Exp_Drill_Missions,
        Credits_Missions,
        Challenge_Kettle_Missions,
        Challenge_Chalk_Missions,
        Activity_Missions,
        /// <summary>
        /// Numbers don't carry over between the enums: this is 26 here but 2 among the currency
        /// sources, and 2 here is Elite_Pass_Reward. Convert by name, not by cast.
        /// </summary>
        Daily_Login_Reward,
        Story_Reward,
        Daily_Offer,
        Stone_Points,
        Watch_AD,
        Energy_Cannister,
        Level_Up,
        Purchase,
        Fighter_Plane_Sale,
        /// <summary>
        /// Here the vouchers are what an aircraft was obtained with; as a CurrencyType the same
        /// name is the thing that is gained or spent.
        /// </summary>
        Standard_Fighter_Plane_Vouchers,
        Advanced_Fighter_Plane_Vouchers,
        Build_From_Blueprints,
        Unequip,
        PvP_Missions,
        PvP_StarChest,
        PvP_RankReward,
        PvP_DailyReward,
        PvP_PreviousSeasons,
        Mail,
        Free_Drink_Vouchers,
        Achievement,
    }

    /// <summary>Purposes of aircraft, parts, items and energy.</summary>
    public enum ResourceUseSourceType
    {
        Unknown,
        Sell,
        Build_Plane,
        Equip,
        Use_On_Wingman,
        Upgrade_Tech,
        Energy_Recharge,
        Play_Mission,
        Buy_Drinks,
        Dismantle,
        Energy_Cannister,
        Property_Assign,
    }
}
