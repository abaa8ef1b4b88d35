/*
 * Defines the messages for activities, ads and promotions, and the small records that their lists
 * are made of. Requests carry a NetHeader, and acks hand on their NetResult as Result. The
 * promotion ack is the one without a CoSync, so its data are just what its two lists hold.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_OPEN_ACTIVITIES)]
public readonly record struct NetOpenActivities(NetHeader header);

[EventIdentifier(NetEventID.EVTID_OPEN_ACTIVITIES_ACK)]
public readonly record struct NetOpenActivitiesAck(
    NetResult responseResult,
    ActivityInfo[] ActivityInfoList,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_OPEN_ACTIVITYADS)]
public readonly record struct NetOpenADs(NetHeader header);

[EventIdentifier(NetEventID.EVTID_OPEN_ACTIVITYADS_ACK)]
public readonly record struct NetOpenADsAck(
    NetResult responseResult,
    ActivityInfo[] ActivityInfoList,
    ADInfo[] ADInfoList,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// QueryTypes holds several types at once, so one request can cover them all.
/// </summary>
[EventIdentifier(NetEventID.EVTID_OPEN_PROMOTION)]
public readonly record struct NetOpenPromotion(NetHeader header, long Accid, int[] QueryTypes, bool MyCount);

[EventIdentifier(NetEventID.EVTID_OPEN_PROMOTION_ACK)]
public readonly record struct NetOpenPromotionAck(
    NetResult responseResult,
    TypeToPromotionInfoList[] PromotionList,
    TypeToPromotionCount[] AccountCount) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// The request names a kind of reward, not a certain ad.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GET_AD_REWARD)]
public readonly record struct NetGetAD_Reward(NetHeader header, EADRewardType ADRewardType);

[EventIdentifier(NetEventID.EVTID_GET_AD_REWARD_ACK)]
public readonly record struct NetGetAD_RewardAck(
    NetResult responseResult,
    RewardItem[] Rewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

public readonly record struct ActivityInfo(long ActivityID, int RemainingTime);

public readonly record struct ADInfo(long Serial, int RemainingTime, string URL, int ActionType, string ActionParam);

/// <summary>
/// One entry gathers the promotions of one Type. In a default value Data is null, not empty, so a
/// loop over it would throw.
/// </summary>
public readonly record struct TypeToPromotionInfoList(int Type, PromotionInfo[] Data);

/// <summary>
/// RemainingSec is a long, while the RemainingTime of ActivityInfo and ADInfo is an int; shared
/// code must use the wider type.
/// </summary>
public readonly record struct PromotionInfo(long TargetID, double Value, int Limit, long RemainingSec);

public readonly record struct TypeToPromotionCount(int Type, IdNumber[] Data);

public enum EADRewardType
{
    /// <summary>
    /// The zero value, so an unset ADRewardType asks for this reward.
    /// </summary>
    Battle = 0,
    AP = 1,
}
