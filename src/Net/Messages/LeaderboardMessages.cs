/*
 * Carries the exchanges for reading leaderboards and collecting their rewards.
 * NetLeaderboardGetRewardListAck supplies pairs of LB_ID and type, which are what
 * NetLeaderboardGetReward then takes to collect one reward. Each answer exposes its leading
 * NetResult through IZentorNetworkResult, so common code can test for success before reading the
 * rest. Only the answer to a collected reward has a CoSync for changed objects.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_LEADERBOARD_GET)]
public readonly record struct NetLeaderboardGet(NetHeader header, ELeaderboardType type, long LB_ID);

[EventIdentifier(NetEventID.EVTID_LEADERBOARD_GET_ACK)]
public readonly record struct NetLeaderboardGetAck(
    NetResult responseResult,
    SLeaderboardInfo[] previous,
    SLeaderboardInfo[] current,
    SLeaderboardInfo[] HOF,
    SLeaderboardInfo self_LB_Info,
    int totalPlayerCount,
    int totalHOFCount,
    long LeftTime) : IZentorNetworkResult
{
    /// <summary>
    /// Reads responseResult anew on each call, so a copy made by a with expression can't disagree
    /// with it.
    /// </summary>
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_LEADERBOARD_GETREWARD)]
public readonly record struct NetLeaderboardGetReward(NetHeader header, ELeaderboardType type, long LB_ID);

[EventIdentifier(NetEventID.EVTID_LEADERBOARD_GETREWARD_ACK)]
public readonly record struct NetLeaderboardGetRewardAck(
    NetResult responseResult,
    int rank,
    int score,
    long LBR_ID,
    RewardItem[] Rewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_LEADERBOARD_GETREWARDLIST)]
public readonly record struct NetLeaderboardGetRewardList(NetHeader header);

[EventIdentifier(NetEventID.EVTID_LEADERBOARD_GETREWARDLIST_ACK)]
public readonly record struct NetLeaderboardGetRewardListAck(
    NetResult responseResult,
    sACC_LB_REWARD_INFO[] reward_info_list) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// Rank comes before score here but after it in SPVPInfo; both are int, so swapped positional
/// arguments still compile.
/// </summary>
public readonly record struct SLeaderboardInfo(
    long accID,
    int rank,
    int ImageIndex,
    string name,
    long guildID,
    string guildName,
    int score,
    int Commission,
    bool IsElitePassUser,
    string ShowID,
    string guildIcon);

public readonly record struct sACC_LB_REWARD_INFO(long LB_ID, ELeaderboardType type);

/// <summary>
/// Zero is the local board, so a type left unset selects that one.
/// </summary>
public enum ELeaderboardType
{
    Leaderboard_Personal_Local = 0,
    Leaderboard_Personal_Global = 1,
}
