/*
 * Carries the exchanges for the bar, where pilots are listed, given items and offered free shots,
 * and for raising pilots and skills. Requests name their target by a number or a CoreID, and the
 * answers return the outcome mainly as changed objects in CoSync. Since the header's Guid is
 * always 0, an answer is matched to its request by type and order. Some answers repeat the
 * WingmanID, but the star and skill upgrades don't.
 */
namespace Zentor.Networking;

/// <summary>
/// Reading the list and refreshing it share this message and its answer; only the type tells them
/// apart, and an unset one means Get.
/// </summary>
[EventIdentifier(NetEventID.EVTID_BAR_WINGMAN_LIST)]
public readonly record struct NetBarWingmanList(NetHeader header, EBarWingmanListType type);

[EventIdentifier(NetEventID.EVTID_BAR_WINGMAN_LIST_ACK)]
public readonly record struct NetBarWingmanListAck(
    NetResult responseResult,
    long[] WingmanList,
    long remainingSec,
    RewardItem[] Cost,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Gives an item to a pilot: one who has joined ("WingmanEntity" and the object) or not yet ("Wingman" and the design id).
/// </summary>
[EventIdentifier(NetEventID.EVTID_BAR_GIVE_STU)]
public readonly record struct NetBarGiveSTU(NetHeader header, CoreID wingmanTarget, CoreID itemUse);

/// <summary>
/// WingmanID is a plain number, while the request names its target by a CoreID that may be either
/// an object or a design, so don't compare the two directly.
/// </summary>
[EventIdentifier(NetEventID.EVTID_BAR_GIVE_STU_ACK)]
public readonly record struct NetBarGiveSTUAck(
    NetResult responseResult,
    long WingmanID,
    RewardItem[] FeedbackRewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_BAR_FREESHOT_COOLDOWN)]
public readonly record struct NetBarFreeShotCoolDown(NetHeader header);

/// <summary>
/// FreeShotAvailable is an int, not a bool, and has the same type and place as FreeShotGet in
/// NetBarFreeShotGetAck. The two answers stay separate types because each has its own event id.
/// </summary>
[EventIdentifier(NetEventID.EVTID_BAR_FREESHOT_COOLDOWN_ACK)]
public readonly record struct NetBarFreeShotCoolDownAck(
    NetResult responseResult,
    long remainingSec,
    int FreeShotAvailable,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_BAR_FREESHOT_GET)]
public readonly record struct NetBarFreeShotGet(NetHeader header);

[EventIdentifier(NetEventID.EVTID_BAR_FREESHOT_GET_ACK)]
public readonly record struct NetBarFreeShotGetAck(
    NetResult responseResult,
    long remainingSec,
    int FreeShotGet,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// RewardItem serves here as a plain pair of id and count, for the items to be used up rather than
/// gained.
/// </summary>
[EventIdentifier(NetEventID.EVTID_WINGMAN_GIVE_EXP)]
public readonly record struct NetWingmanGiveExp(NetHeader header, long WingmanID, RewardItem[] UseItems);

[EventIdentifier(NetEventID.EVTID_WINGMAN_GIVE_EXP_ACK)]
public readonly record struct NetWingmanGiveExpAck(
    NetResult responseResult,
    long WingmanID,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_WINGMAN_STAR_UPGRADE)]
public readonly record struct NetWingmanStarUpgrade(NetHeader header, long WingmanID);

/// <summary>
/// Nothing here names the pilot. With upgrades for pilots 5 and 8 sent in that order, the first
/// answer belongs to 5, so a client must keep its requests in order.
/// </summary>
[EventIdentifier(NetEventID.EVTID_WINGMAN_STAR_UPGRADE_ACK)]
public readonly record struct NetWingmanStarUpgradeAck(
    NetResult responseResult,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Names the skill by its index within one pilot, whereas NetSkillUpgrade takes a skill's own id;
/// the two numbers can't stand in for each other.
/// </summary>
[EventIdentifier(NetEventID.EVTID_WINGMAN_SKILL_UPGRADE)]
public readonly record struct NetWingmanSkillUpgrade(NetHeader header, long WingmanID, int SkillIndex);

[EventIdentifier(NetEventID.EVTID_WINGMAN_SKILL_UPGRADE_ACK)]
public readonly record struct NetWingmanSkillUpgradeAck(
    NetResult responseResult,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_SKILL_UPGRADE)]
public readonly record struct NetSkillUpgrade(NetHeader header, long SkillID);

[EventIdentifier(NetEventID.EVTID_SKILL_UPGRADE_ACK)]
public readonly record struct NetSkillUpgradeAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

public enum EBarWingmanListType
{
    BarWingmanListType_Get = 0,
    BarWingmanListType_Refresh = 1,
}
