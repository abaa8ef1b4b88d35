/*
 * Carries the exchanges for reward passes, season levels and season missions. NetGetAccPassInfoAck
 * describes each pass by the player's level and the highest level collected on each track, from
 * which a client can work out the TargetIndex for NetObtainPassRewards. NetSeasonInfoAck supplies
 * a SeasonID, which NetSeasonLvUpgrade takes. Every answer here has a CoSync for the objects that
 * changed.
 */
namespace Zentor.Networking;

/// <summary>
/// One request covers one track, so collecting on both takes two. With FreeRStep at 3, a RewardType
/// of 0 and a TargetIndex of 6 ask for levels 4 to 6 together.
/// </summary>
[EventIdentifier(NetEventID.EVTID_OBTAIN_PASS_REWARD)]
public readonly record struct NetObtainPassRewards(
    NetHeader header,
    long PassID,
    int RewardType, // 0 free track, 1 pass track
    int TargetIndex); // the level up to which rewards are collected

[EventIdentifier(NetEventID.EVTID_OBTAIN_PASS_REWARD_ACK)]
public readonly record struct NetObtainPassRewardsAck(
    NetResult responseResult,
    RewardItem[] Rewards,
    int[] ObtainIndexList,
    int BeforeObtainIndex,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GET_ACC_PASS_INFO)]
public readonly record struct NetGetAccPassInfo(NetHeader header, long[] PassIDList);

[EventIdentifier(NetEventID.EVTID_GET_ACC_PASS_INFO_ACK)]
public readonly record struct NetGetAccPassInfoAck(
    NetResult responseResult,
    PassInfo[] PassList,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_SEASONLV_UPGRADE)]
public readonly record struct NetSeasonLvUpgrade(NetHeader header, long SeasonID, int TargetLV);

[EventIdentifier(NetEventID.EVTID_SEASONLV_UPGRADE_ACK)]
public readonly record struct NetSeasonLvUpgradeAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_SEASON_MISSION_INFO)]
public readonly record struct NetSeasonInfo(NetHeader header);

/// <summary>
/// WeekRefresh is in server seconds, so compare it with ServerTS rather than with the device's
/// clock, which may be off.
/// </summary>
[EventIdentifier(NetEventID.EVTID_SEASON_MISSION_INFO_ACK)]
public readonly record struct NetSeasonInfoAck(
    NetResult responseResult,
    long SeasonID,
    long WeekRefresh, // server seconds
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_SEASON_MISSION_GETREWARD)]
public readonly record struct NetGetMissionReward(NetHeader header, long[] MissionEntityList);

[EventIdentifier(NetEventID.EVTID_SEASON_MISSION_GETREWARD_ACK)]
public readonly record struct NetGetMissionRewardAck(
    NetResult responseResult,
    long[] MissionEntityList,
    RewardItem[] Rewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Compare the steps with TopIndex to see what is left: a TopIndex of 7 and a FreeRStep of 4 leave
/// levels 5 to 7 on the free track. For the pass track, check ObtainPass first, because levels
/// below TopIndex stay locked without it.
/// </summary>
public readonly record struct PassInfo(
    long PassID,
    bool ObtainPass, // whether the pass is owned; its track is locked otherwise
    int FreeRStep, // highest level collected on the free track
    int PassRStep, // highest level collected on the pass track
    int TopIndex); // the player's level on the pass
