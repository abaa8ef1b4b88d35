/*
 * Defines the messages that change airplanes, their equipment and skins, and the items of the
 * player. Each request starts with a NetHeader, and each ack brings a NetResult, handed on as
 * Result, and a CoSync. Some acks add what a caller may want to show at once, such as a price or a
 * list of rewards. Two kinds of airplane id occur, AirplaneID and AirplaneEntityID, both long, so
 * the language won't notice when they are mixed up.
 */
namespace Zentor.Networking;

/// <summary>
/// Enum_ItemType is a plain int whose meanings begin at 1, so an unset 0 names neither coin nor
/// stone.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_BUY)]
public readonly record struct NetAirplaneBuy(
    NetHeader header,
    long AirplaneID,
    int Enum_ItemType); // what is paid with: 1 coin, 2 stone

[EventIdentifier(NetEventID.EVTID_AIRPLANE_BUY_ACK)]
public readonly record struct NetAirplaneBuyAck(
    NetResult responseResult,
    long AirplaneEntityID,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Both enums start at 0, so a request with nothing set means the engine and Pay. Set both on
/// purpose.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_EQUIP_UPGRADE)]
public readonly record struct NetAirplaneEquipUpgrade(
    NetHeader header,
    long AirplaneID,
    EAirplaneEquipmentType EquipType,
    EEquipUpMode UpgradeMode);

[EventIdentifier(NetEventID.EVTID_AIRPLANE_EQUIP_UPGRADE_ACK)]
public readonly record struct NetAirplaneEquipUpgradeAck(
    NetResult responseResult,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// The amounts are told apart only by their position, and all three are int, so swapped arguments
/// would compile.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PROPERTYPOINT_USE)]
public readonly record struct NetPropertyPointUse(NetHeader header, int PointUse1, int PointUse2, int PointUse3);

[EventIdentifier(NetEventID.EVTID_PROPERTYPOINT_USE_ACK)]
public readonly record struct NetPropertyPointUseAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_SPECIAL_EQUIPMENT_UPGRADE)]
public readonly record struct NetSpecialEquipmentUpgrade(NetHeader header, long SpecialEquipmentID);

[EventIdentifier(NetEventID.EVTID_SPECIAL_EQUIPMENT_UPGRADE_ACK)]
public readonly record struct NetSpecialEquipmentUpgradeAck(
    NetResult responseResult,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_BATTLEITEM_UPGRADE)]
public readonly record struct NetBattleItemUpgrade(NetHeader header, long BattleItemID);

[EventIdentifier(NetEventID.EVTID_BATTLEITEM_UPGRADE_ACK)]
public readonly record struct NetBattleItemUpgradeAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// The array isn't copied by the record: changing it after the request was made changes the request
/// too.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_SELLING)]
public readonly record struct NetAirplaneSelling(NetHeader header, long[] AirplaneList);

/// <summary>
/// TotalSellingPrice is one int for the whole list, so a price for each airplane can't be worked
/// out from it.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_SELLING_ACK)]
public readonly record struct NetAirplaneSellingAck(
    NetResult responseResult,
    int TotalSellingPrice,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_AIRPLANE_DECOMPOSE)]
public readonly record struct NetAirplaneDecompose(NetHeader header, long[] AirplaneList);

/// <summary>
/// DecomposeReward is one list for all the airplanes sent and doesn't say which airplane gave which
/// item.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_DECOMPOSE_ACK)]
public readonly record struct NetAirplaneDecomposeAck(
    NetResult responseResult,
    RewardItem[] DecomposeReward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// AirplaneEntityID and ItemUse are both long and stand next to each other, so passing them in the
/// wrong order would compile.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_SLOT_IN)]
public readonly record struct NetAirplaneSlotIn(
    NetHeader header,
    long AirplaneEntityID,
    long ItemUse,
    EAirplaneEquipmentType EquipType,
    int Lv);

/// <summary>
/// Repeats the AirplaneEntityID of the airplane, so a caller can tell which one an answer is about.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_SLOT_IN_ACK)]
public readonly record struct NetAirplaneSlotInAck(
    NetResult responseResult,
    long AirplaneEntityID,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Lv, rarity and Index are three ints in a row; named arguments keep them from being swapped.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_SLOT_OUT)]
public readonly record struct NetAirplaneSlotOut(
    NetHeader header,
    long AirplaneEntityID,
    EAirplaneEquipmentType EquipType,
    int Lv,
    int rarity,
    int Index);

[EventIdentifier(NetEventID.EVTID_AIRPLANE_SLOT_OUT_ACK)]
public readonly record struct NetAirplaneSlotOutAck(
    NetResult responseResult,
    long AirplaneEntityID,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Names the skin but no airplane: buying a skin and putting it on are two steps, the second being
/// NetAirplaneSkinPaint.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_SKIN_BUY)]
public readonly record struct NetAirplaneSkinBuy(NetHeader header, long AirplaneSkinID, int CurrencyType);

[EventIdentifier(NetEventID.EVTID_AIRPLANE_SKIN_BUY_ACK)]
public readonly record struct NetAirplaneSkinBuyAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Joins an airplane, by its entity id, with a skin. The airplane comes first, and both are long.
/// </summary>
[EventIdentifier(NetEventID.EVTID_AIRPLANE_SKIN_PAINT)]
public readonly record struct NetAirplaneSkinPaint(NetHeader header, long AirplaneEntityID, long AirplaneSkinID);

[EventIdentifier(NetEventID.EVTID_AIRPLANE_SKIN_PAINT_ACK)]
public readonly record struct NetAirplaneSkinPaintAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Each element is an IdNumber, so one request can sell several kinds of item.
/// </summary>
[EventIdentifier(NetEventID.EVTID_ITEM_SELL)]
public readonly record struct NetItemSelling(NetHeader header, IdNumber[] ItemNumList);

[EventIdentifier(NetEventID.EVTID_ITEM_SELL_ACK)]
public readonly record struct NetItemSellingAck(
    NetResult responseResult,
    int TotalSellingPrice,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Names a single item. What else is used up isn't chosen here but reported in the Cost of the ack.
/// </summary>
[EventIdentifier(NetEventID.EVTID_SYNTHESIS)]
public readonly record struct NetSynthesis(NetHeader header, long ItemEntityID);

/// <summary>
/// Cost and Reward have the same type and stand side by side, so take care not to swap them: the
/// first is what was given up.
/// </summary>
[EventIdentifier(NetEventID.EVTID_SYNTHESIS_ACK)]
public readonly record struct NetSynthesisAck(
    NetResult responseResult,
    RewardItem[] Cost,
    RewardItem[] Reward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

public enum EAirplaneEquipmentType
{
    /// <summary>
    /// The zero value, so an unset EquipType means the engine and can't be told from a choice of
    /// it.
    /// </summary>
    EAirplaneEquipmentType_Engine = 0,
    EAirplaneEquipmentType_Armor = 1,
    EAirplaneEquipmentType_FireControl = 2,
    EAirplaneEquipmentType_Gun = 3,
    EAirplaneEquipmentType_Rocket = 4,
    EAirplaneEquipmentType_Missile = 5,
    /// <summary>
    /// Not a part but the number of parts, 0 to 5. It can size an array or end a loop, and mustn't
    /// be sent as an EquipType.
    /// </summary>
    EAirplaneEquipmentTypeMax = 6,
}

public enum EEquipUpMode
{
    /// <summary>
    /// The zero value, so an UpgradeMode left unset asks for the paid way.
    /// </summary>
    Pay = 0,
    CD = 1,
}
