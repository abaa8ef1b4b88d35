using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Rules;

// How far the player is in each stage, as the servers told it last: known at any time without asking them again.
public static partial class ZUtility
{
    /// <summary>The last digits of a stage's number count within its chapter and difficulty.</summary>
    private const long StagesOfChapter = 100;

    private static StageRecords _stages = new(0);

    public enum StageUnlock
    {
        NOT_EXIST = -1,
        LOCKED = 0,
        UNLOCKED = 1,
    }

    /// <summary>Another account begins with nothing known.</summary>
    private static StageRecords Stages
    {
        get
        {
            long account = ZClient.Account?.ID.ID ?? 0;
            return _stages.Account == account ? _stages : _stages = new StageRecords(account);
        }
    }

    /// <summary>Asks the servers. What they refuse to tell stays as it was known.</summary>
    /// <param name="stageIDList">Empty for all stages of the kind.</param>
    /// <param name="subType">The kind of stage: a <see cref="StageSubType"/>.</param>
    public static async Task<IReadOnlyList<StageStatus>> UpdateStageStatus(IReadOnlyList<long> stageIDList, int subType)
    {
        NetStageStatusAck ack = await ZClient.Instance!.StageStatus(stageIDList, subType);
        if (!ack.Succeed())
            return [];
        ClearGroupCount(ack.StageStatusList); // a group that isn't counted any more reads 0
        UpdateStageStatus(ack.StageStatusList);
        UpdateGroupCount(ack.StageGroupList);
        return ack.StageStatusList;
    }

    public static void UpdateStageStatus(IEnumerable<StageStatus> statuses)
    {
        foreach (StageStatus status in statuses)
            Stages.Status[status.Stage_id] = status;
    }

    public static void UpdateGroupCount(IEnumerable<IdNumber> counts)
    {
        foreach (IdNumber count in counts)
            Stages.GroupCount[count.id] = count.num;
    }

    public static void ClearGroupCount(IEnumerable<StageStatus> statuses)
    {
        foreach (StageStatus status in statuses)
            if (Sheets.Stages.TryGetValue(status.Stage_id, out Stage? stage))
                ClearGroupCount(stage.GroupID);
    }

    public static void ClearGroupCount(long stageGroupID) => Stages.GroupCount.Remove(stageGroupID);

    /// <summary>The row of a stage that must be there.</summary>
    public static Stage GetStage(long stageID) => Row(Sheets.Stages, stageID, "Stage");

    /// <summary>The energy that a flight takes.</summary>
    public static long GetEnergyCost(Stage stage) => stage.StageCost == 0 ? 0 : GetGiveCostData(stage.StageCost)?.Item.GetValueOrDefault(ZDefine.ITEM_ACTION_POINT) ?? 0;

    /// <summary>Those of the campaign after which a thing always comes along.</summary>
    public static IEnumerable<long> GetStagesWithReward(long itemID) => Sheets.Stages
        .Where(row => row.Value.GameMode == GameMode.Main && GetGiveReceivableItemList(row.Value.StageReward).Exists(item => item.DesignID == itemID))
        .Select(row => row.Key).Order();

    /// <summary>Chapter and flight, "1-1".</summary>
    public static string GetStageNumber(long stageID) => $"{GetStage(stageID).SubType - StageSubType.Tier1 + 1}-{stageID % StagesOfChapter}";

    /// <summary>As the campaign's maps have it, "1-1 First Collection" or "1-1 First Collection (Hard)".</summary>
    public static string GetStageTitle(long stageID)
    {
        const int WithDifficulty = 810003767;
        Stage stage = GetStage(stageID);
        string name = $"{GetStageNumber(stageID)} {ZContentManager.Assets.GetStage(stageID).Name}";
        int difficulty = stage.Difficulty - Difficulty.Normal;
        return difficulty <= 0 ? name : LocalizationManager.Format(WithDifficulty, name, LocalizationManager.Get(ZDefine.LOCALIZATION_STAGE_DIFFICULTY_NORMAL + difficulty));
    }

    /// <summary>A stage that was never told about is locked.</summary>
    public static StageStatus GetStageStatus(long stageID) => Stages.Status.GetValueOrDefault(stageID);

    /// <summary>Of how many bonus rewards of the group's day the player has had.</summary>
    public static int GetStageGroupCount(long groupID) => Stages.GroupCount.GetValueOrDefault(groupID);

    public static bool Unlocked(StageStatus status) => status.Unlock == (int)StageUnlock.UNLOCKED;

    /// <summary>Stages with a quick-time event. Null when there is none, or nobody tells.</summary>
    public static async Task<IReadOnlyList<StageStatus>?> GetOwnedQTEStage()
    {
        long[] stages = [.. Sheets.Stages.Where(stage => stage.Value.QTEFlag).Select(stage => stage.Key)];
        if (stages.Length == 0)
            return null;
        NetStageStatusAck ack = await ZClient.Instance!.StageStatus(stages, 0);
        return ack.Succeed() ? ack.StageStatusList : null;
    }

    private sealed record StageRecords(long Account)
    {
        public Dictionary<long, StageStatus> Status { get; } = [];

        public Dictionary<long, int> GroupCount { get; } = [];
    }
}
