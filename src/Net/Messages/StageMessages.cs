/*
 * Carries the exchanges for flying stages and arranging the fleets that fly them. NetFleetChange
 * sends the fleets of one type, and NetStageEnter picks one by FleetType and FleetIndex.
 * NetStageResult repeats that choice with the battle's figures, and its answer lists the rewards
 * by their cause. NetStageExpress gets similar rewards without a flight. NetStageStatus only asks
 * which stages are passed and open, so its answer is the one here without a CoSync.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_STAGE_ENTER)]
public readonly record struct NetStageEnter(NetHeader header, long StageID, EFleetType FleetType, int FleetIndex);

[EventIdentifier(NetEventID.EVTID_STAGE_ENTER_ACK)]
public readonly record struct NetStageEnterAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// StageID, FleetType and FleetIndex lead here as in NetStageEnter, so a client has to remember
/// what it entered with until the battle ends.
/// </summary>
[EventIdentifier(NetEventID.EVTID_STAGE_RESULT)]
public readonly record struct NetStageResult(
    NetHeader header,
    long StageID,
    EFleetType FleetType,
    int FleetIndex,
    int BaseReputation,
    int GradeRank1,
    int GradeRank2,
    int GradeRank3,
    int TotalKill,
    int TotalMileage);

/// <summary>
/// PrestigeBonus is the only double among the int figures. The five reward lists share one type, so
/// a swap in positional arguments compiles and shows up only as rewards under the wrong heading.
/// </summary>
[EventIdentifier(NetEventID.EVTID_STAGE_RESULT_ACK)]
public readonly record struct NetStageResultAck(
    NetResult responseResult,
    int Prestige,
    double PrestigeBonus,
    int TotalPrestige,
    int TotalRanking,
    int PlayerExp,
    int WingmanExp,
    int DropCoin,
    RewardItem[] StageReward,
    RewardItem[] FirstReward,
    RewardItem[] SReward,
    RewardItem[] BonusReward,
    RewardItem[] AdReward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_STAGE_CONTINUE)]
public readonly record struct NetStageContinue(NetHeader header, long StageID);

[EventIdentifier(NetEventID.EVTID_STAGE_CONTINUE_ACK)]
public readonly record struct NetStageContinueAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_STAGE_STATUS)]
public readonly record struct NetStageStatus(NetHeader header, long[] StageIDList, int SubType);

[EventIdentifier(NetEventID.EVTID_STAGE_STATUS_ACK)]
public readonly record struct NetStageStatusAck(
    NetResult responseResult,
    StageStatus[] StageStatusList,
    IdNumber[] StageGroupList) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>Sweeps a cleared stage without flying it.</summary>
[EventIdentifier(NetEventID.EVTID_STAGE_EXPRESS)]
public readonly record struct NetStageExpress(NetHeader header, long StageID, EFleetType FleetType, int FleetIndex, int ItemCount);

/// <summary>
/// StageReward is grouped by id here, unlike the flat list in NetStageResultAck, so code that shows
/// one can't take the other unchanged. There is also no DropCoin, FirstReward or SReward.
/// </summary>
[EventIdentifier(NetEventID.EVTID_STAGE_EXPRESS_ACK)]
public readonly record struct NetStageExpressAck(
    NetResult responseResult,
    int Prestige,
    double PrestigeBonus,
    int TotalPrestige,
    int TotalRanking,
    int PlayerExp,
    int WingmanExp,
    IDtoRewardItems[] StageReward,
    RewardItem[] BonusReward,
    RewardItem[] AdReward,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// FleetType applies to the whole list, so fleets of two types need two requests.
/// </summary>
[EventIdentifier(NetEventID.EVTID_FLEET_CHANGE)]
public readonly record struct NetFleetChange(NetHeader header, EFleetType FleetType, Fleet_t[] FleetList);

[EventIdentifier(NetEventID.EVTID_FLEET_CHANGE_ACK)]
public readonly record struct NetFleetChangeAck(NetResult responseResult, MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// RankS runs against intuition: 0 means reached, while for Unlock 1 means open. A default value
/// therefore reads as not passed, locked and yet with the S rank, so don't use default for a stage
/// without a status.
/// </summary>
public readonly record struct StageStatus(
    long Stage_id,
    bool Pass,
    int RankS, // 0: the S rank has been reached
    int Unlock); // 1: open

/// <summary>
/// The lists are parallel, so a plane and its pilot share an index. A gap stays as 0: planes 7, 0,
/// 9, 0 keep the third pilot with plane 9.
/// </summary>
public readonly record struct Fleet_t(
    long Leader,
    long LeaderEquipment,
    long LeaderS1,
    long LeaderS2,
    long[] AirplaneList, // four places; 0: empty
    long[] WingmanList); // the pilots, place by place

/// <summary>
/// EFleetTypeMax is one above the last type, so it suits a loop's upper bound or an array's length
/// but never a request.
/// </summary>
public enum EFleetType
{
    EFleetType_FleetMain = 0,
    EFleetType_FleetInfinity = 1,
    EFleetType_FleetTotalAttack1 = 2,
    EFleetType_FleetTotalAttack2 = 3,
    EFleetType_FleetActivity = 4,
    EFleetTypeMax = 5,
}
