/*
 * Carries the player-versus-player exchanges, from the standings through the battle to the
 * rewards. NetPVPInfoAck gives the PVP_id, the ranking entries and flags for waiting rewards.
 * NetPVPFleetChange sends the fleets, NetPVPStageEnter names one by FleetIndex and gets the
 * rivals' replays, and NetPVPStageResult reports the battle with its own replay. Star, daily, rank
 * and expired rewards are each collected by a separate request. All answers but the player view
 * have a CoSync for changed objects.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_PVP_INFO)]
public readonly record struct NetPVPInfo(NetHeader header);

/// <summary>
/// HasDailyReward and HasExpiredReward announce what NetPVPDailyReward and NetPVPExpiredReward
/// collect; those requests carry only a header, so these flags are the cue to send them. The three
/// left times are adjacent and all long, so a mix-up in positional arguments goes unnoticed by the
/// compiler.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PVP_INFO_ACK)]
public readonly record struct NetPVPInfoAck(
    NetResult responseResult,
    long PVP_id,
    SPVPInfo[] GrandMaster,
    SPVPInfo[] Current,
    long LeftTime_Today,
    long LeftTime,
    long LeftTime_TeaTime,
    bool HasDailyReward,
    bool HasExpiredReward,
    int PVP_Day,
    IDtoRewardItems[] YesterdayStarRewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_PVP_PLAYER_VIEW)]
public readonly record struct NetGetPVPPlayerView(
    NetHeader header,
    long Accid,
    bool isMaster); // picked from the world ranking, not from the group

/// <summary>
/// FleetPData takes two steps to read, from Base64 to bytes and from bytes to a PVPPlayerView. Test
/// for an empty text first, since there is no view to parse then.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PVP_PLAYER_VIEW_ACK)]
public readonly record struct NetGetPVPPlayerViewAck(
    NetResult responseResult,
    long PlayerID,
    string PlayerName,
    long PlayerCommission,
    long PlayerHelmet,
    string FleetPData) : IZentorNetworkResult // Base64 of a PVPPlayerView, or empty
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_PVP_FLEET_CHANGE)]
public readonly record struct NetPVPFleetChange(NetHeader header, FleetPVP_t[] FleetList);

[EventIdentifier(NetEventID.EVTID_PVP_FLEET_CHANGE_ACK)]
public readonly record struct NetPVPFleetChangeAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// An empty OpponentList is a valid request, so the rivals to fight have to be taken from the
/// answer's list, not from this one.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PVP_STAGE_ENTER)]
public readonly record struct NetPVPStageEnter(
    NetHeader header,
    long StageID,
    long PVPId,
    int FleetIndex,
    long[] OpponentList); // account ids; empty: the server picks

[EventIdentifier(NetEventID.EVTID_PVP_STAGE_ENTER_ACK)]
public readonly record struct NetPVPStageEnterAck(
    NetResult responseResult,
    SPVPGameData[] OpponentList,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>The header's JSON carries the battle's result header.</summary>
[EventIdentifier(NetEventID.EVTID_PVP_STAGE_RESULT)]
public readonly record struct NetPVPStageResult(
    NetHeader header,
    long StageID,
    int FleetIndex,
    int BaseReputation,
    int GradeRank1,
    int GradeRank2,
    int GradeRank3,
    int TotalKill,
    int TotalMileage,
    int Position,
    string GameData); // the battle's replay in Base64

/// <summary>
/// The seven numbers before the rewards have the same names, types and order as in
/// NetStageResultAck, but two reward lists follow here where that one has five.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PVP_STAGE_RESULT_ACK)]
public readonly record struct NetPVPStageResultAck(
    NetResult responseResult,
    int Prestige,
    double PrestigeBonus,
    int TotalPrestige,
    int TotalRanking,
    int PlayerExp,
    int WingmanExp,
    int DropCoin,
    RewardItem[] Reward,
    RewardItem[] AdReward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_PVP_STAR_REWARD)]
public readonly record struct NetPVPStarReward(NetHeader header, int RewardIDX);

[EventIdentifier(NetEventID.EVTID_PVP_STAR_REWARD_ACK)]
public readonly record struct NetPVPStarRewardAck(
    NetResult responseResult,
    RewardItem[] Reward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_PVP_DAILY_REWARD)]
public readonly record struct NetPVPDailyReward(NetHeader header);

/// <summary>
/// RewardDiff falls from the top band downwards, so the lowest band needs a test for 0 or less: -1
/// belongs to it just as 0 does.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PVP_DAILY_REWARD_ACK)]
public readonly record struct NetPVPDailyRewardAck(
    NetResult responseResult,
    int RankFrom,
    int RankTo,
    int MasterRank,
    int RewardDiff, // place within the group: 2 top band, 1 the next, 0 or less the rest
    RewardItem[] RankRewardList,
    RewardItem[] MasterRewardList,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_PVP_RANK_REWARD)]
public readonly record struct NetPVPRankReward(NetHeader header, int RewardIDX);

[EventIdentifier(NetEventID.EVTID_PVP_RANK_REWARD_ACK)]
public readonly record struct NetPVPRankRewardAck(
    NetResult responseResult,
    RewardItem[] Reward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_PVP_EXPIRED_REWARD)]
public readonly record struct NetPVPExpiredReward(NetHeader header);

/// <summary>
/// Resembles NetPVPDailyRewardAck, but also names the PVP_id that the rewards belong to and adds
/// RankRewards, where each id has its own list of items.
/// </summary>
[EventIdentifier(NetEventID.EVTID_PVP_EXPIRED_REWARD_ACK)]
public readonly record struct NetPVPExpiredRewardAck(
    NetResult responseResult,
    long PVP_id,
    int RankFrom,
    int RankTo,
    int MasterRank,
    int RewardDiff,
    RewardItem[] DailyRankRewards,
    RewardItem[] MasterRewards,
    IDtoRewardItems[] RankRewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// ImageIndex and Commission are long here but int in SLeaderboardInfo, so moving them from here to
/// there needs an explicit narrowing cast.
/// </summary>
public readonly record struct SPVPInfo(
    long accID,
    string name,
    int score,
    int rank,
    long ImageIndex,
    long Commission,
    bool hasElitePass);

/// <summary>
/// The first six fields match Fleet_t. AirplaneList and WingmanList are parallel: the pilot at
/// index 2 belongs to the plane at index 2. To empty a place, write 0 there and keep the array's
/// length, or the later pilots end up with other planes.
/// </summary>
public readonly record struct FleetPVP_t(
    long Leader,
    long LeaderEquipment,
    long LeaderS1,
    long LeaderS2,
    long[] AirplaneList, // four places; 0: empty
    long[] WingmanList, // the pilots, place by place
    long LeaderPower,
    long LeaderSpeed,
    long[] PowerList,
    long[] SpeedList);

/// <summary>
/// A rival can be listed without a replay, so check GameData before decoding it.
/// </summary>
public readonly record struct SPVPGameData(
    long AccID,
    string PlayerName,
    long ImageIndex,
    long Commission,
    string GameData); // the rival's replay in Base64; empty: none
