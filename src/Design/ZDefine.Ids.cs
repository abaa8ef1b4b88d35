namespace Zentor;

// Ids of rows in the design data.
public static partial class ZDefine
{
    // First and last ids of ranges in the design data: levels, random names, talk in the bar.
    public const int TABLE_PLAYER_EXP_START_INDEX = 21040000;
    public const int TABLE_WINGMAN_EXP_START_INDEX = 21040100;
    public const int TABLE_PLAYER_RANDOM_NAME_START_INDEX = 800040001;
    public const int TABLE_PLAYER_RANDOM_NAME_END_INDEX = 800040100;
    public const int TABLE_BAR_RANDOM_CHAT_START_INDEX = 805090000;
    public const int TABLE_BAR_RANDOM_CHAT_END_INDEX = 805090003;
    public const int TABLE_TECH_EXP_START_INDEX = 15000000;
    public const int TABLE_SEASON_MISSION_EXP_START_INDEX = 21041101;

    // Items that rules and windows know by id.
    public const int ITEM_COIN = 50000001;
    public const int ITEM_STONE = 50000002;
    public const int ITEM_ACTION_POINT = 50000003;
    public const int ITEM_BAR_FREE_SHOT = 50000004;
    public const int ITEM_GOLD_GACHA_TICKET = 50990001;
    public const int ITEM_SILVER_GACHA_TICKET = 50990002;
    public const int ITEM_COPPER_GACHA_TICKET = 50990003;
    public const int ITEM_GOLD_MEDALS = 800600016;
    public const int ITEM_SILVER_MEDALS = 800600017;
    public const int ITEM_COPPER_MEDALS = 800600018;
    public const int ITEM_ENERGY_CANISTER = 50980002;
    public const int ITEM_ENERGY_CHARGING_BY_STONE = 50980004;
    public const int ITEM_ELITE_PASS_INTEGRAL = 50991036;
    public const int ITEM_RDRES_COMMON = 50990010;
    public const int ITEM_RDRES_RARE = 50990011;
    public const int ITEM_RDRES_EPIC = 50990012;
    public const int SHOPITEM_ELITE_PASS = 38300001;
}
