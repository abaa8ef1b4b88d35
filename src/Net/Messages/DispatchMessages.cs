/*
 * Defines the messages of dispatch missions: list them, accept one with a team, fetch its reward
 * or exchange it. A mission is named by DispatchID in the last three requests, and the acks all
 * bring a CoSync beside their NetResult.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_GET_DISPATCH_MISSION)]
public readonly record struct NetDispatchMission(NetHeader header);

[EventIdentifier(NetEventID.EVTID_GET_DISPATCH_MISSION_ACK)]
public readonly record struct NetDispatchMissionAck(
    NetResult responseResult,
    sDispatchMissionInfo[] Infos,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_ACCEPT_DISPATCH_MISSION)]
public readonly record struct NetAcceptDispatchMission(
    NetHeader header,
    long DispatchID,
    long[] AirplaneList, // place by place
    long[] WingmanList); // the pilots, place by place

[EventIdentifier(NetEventID.EVTID_ACCEPT_DISPATCH_MISSION_ACK)]
public readonly record struct NetAcceptDispatchMissionAck(
    NetResult responseResult,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Sends just the mission's id, not the team that was given on accepting it.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GET_DISPATCH_REWARD)]
public readonly record struct NetDispatchReward(NetHeader header, long DispatchID);

/// <summary>
/// HasExtraReward is a single flag for the whole list and doesn't tell which of the Rewards is the
/// extra one.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GET_DISPATCH_REWARD_ACK)]
public readonly record struct NetDispatchRewardAck(
    NetResult responseResult,
    RewardItem[] Rewards,
    bool HasExtraReward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>Replaces a mission by a new offer.</summary>
[EventIdentifier(NetEventID.EVTID_GET_DISPATCH_REFRESH)]
public readonly record struct NetDispatchRefresh(NetHeader header, long DispatchID);

[EventIdentifier(NetEventID.EVTID_GET_DISPATCH_REFRESH_ACK)]
public readonly record struct NetDispatchRefreshAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Labels and Tiers are read by the same index: Labels[1] and Tiers[1] both belong to the second
/// place in the team, so they must keep equal length and order.
/// </summary>
public readonly record struct sDispatchMissionInfo(
    long Mission_CID, // number of the DispatchEntity
    long LeftTime,
    eDispatchStatus Status,
    int[] Labels, // one for each place in the team
    int[] Tiers); // one for each place in the team

public enum eDispatchStatus
{
    eDispatchStatus_Standby = 0,
    eDispatchStatus_Countdown = 1,
    eDispatchStatus_CanReport = 2,
    /// <summary>
    /// Not a state but the number of states before it, 0 to 2. A new state goes before it and
    /// raises it.
    /// </summary>
    eDispatchStatus_Max = 3,
}
