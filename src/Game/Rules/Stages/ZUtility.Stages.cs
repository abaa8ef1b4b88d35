using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Rules;

// The player's progress in each stage, from the servers' last answer, so that it can be read without a request.
public static partial class ZUtility
{
    /// <summary>The last two digits of a stage's number are its place in chapter and difficulty.</summary>
    private const long StagesOfChapter = 100;

    private static StageRecords _stages = new(0);

    public enum StageUnlock
    {
        NOT_EXIST = -1,
        LOCKED = 0,
        UNLOCKED = 1,
    }

    /// <summary>The records of the current account. They are empty after a change of account.</summary>
    private static StageRecords Stages
    {
        get
        {
            long account = ZClient.Account?.ID.ID ?? 0;
            return _stages.Account == account ? _stages : _stages = new StageRecords(account);
        }
    }

    /// <summary>Requests the stages' states. After a refusal the old ones are kept.</summary>
    /// <param name="stageIDList">Empty for all stages of the kind.</param>
    /// <param name="subType">The kind of stage: a <see cref="StageSubType"/>.</param>
    public static async Task<IReadOnlyList<StageStatus>> UpdateStageStatus(IReadOnlyList<long> stageIDList, int subType)
    {
        NetStageStatusAck ack = await ZClient.Instance!.StageStatus(stageIDList, subType);
        if (!ack.Succeed())
            return [];
        ClearGroupCount(ack.StageStatusList); // a group that is missing in the answer has the count 0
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

    /// <summary>The stage's row. Throws when there is none.</summary>
    public static Stage GetStage(long stageID) => Row(Sheets.Stages, stageID, "Stage");

    /// <summary>Energy for a flight.</summary>
    public static long GetEnergyCost(Stage stage) =>
        stage.StageCost == 0 ? 0 : GetGiveCostData(stage.StageCost)?.Item.GetValueOrDefault(ZDefine.ITEM_ACTION_POINT) ?? 0;

    /// <summary>Stages of the campaign that always give this item.</summary>
    public static IEnumerable<long> GetStagesWithReward(long itemID) => Sheets.Stages
        .Where(row => row.Value.GameMode == GameMode.Main && Gives(row.Value.StageReward, itemID))
        .Select(row => row.Key).Order();

    /// <summary>
    /// The first stage of the campaign that gives this item for the first win, if that is still to come,
    /// or for wins of each day; 0 for none.
    /// </summary>
    public static long FindStageWithExtra(long itemID) => Sheets.Stages
        .Where(row => row.Value.GameMode == GameMode.Main && (Gives(row.Value.ExtraReward, itemID)
            || Gives(row.Value.FirstReward, itemID) && GetStageStatus(row.Key) is { Stage_id: > 0, Pass: false }))
        .Select(row => row.Key).DefaultIfEmpty().Min();

    /// <summary>Stages of the campaign that give blueprints for the first win.</summary>
    public static IReadOnlyList<long> GetStagesWithBlueprint()
    {
        HashSet<long> blueprints = [.. Sheets.Airplanes.Values.SelectMany(aircraft => aircraft.DesignDiagramID)];
        return
        [
            .. Sheets.Stages
                .Where(row => row.Value is { GameMode: GameMode.Main, FirstReward: > 0 } stage
                    && GetGiveReceivableItemList(stage.FirstReward).Exists(item => blueprints.Contains(item.DesignID)))
                .Select(row => row.Key),
        ];
    }

    /// <summary>Number of chapter and stage, as "1-1".</summary>
    public static string GetStageNumber(long stageID) =>
        $"{GetStage(stageID).SubType - StageSubType.Tier1 + 1}-{stageID % StagesOfChapter}";

    /// <summary>Title as on the campaign's maps: "1-1 First Collection" or "1-1 First Collection (Hard)".</summary>
    public static string GetStageTitle(long stageID)
    {
        const int WithDifficulty = 810003767;
        Stage stage = GetStage(stageID);
        string name = $"{GetStageNumber(stageID)} {ZContentManager.Assets.GetStage(stageID).Name}";
        int difficulty = stage.Difficulty - Difficulty.Normal;
        return difficulty <= 0 ? name : LocalizationManager.Format(WithDifficulty, name,
            LocalizationManager.Get(ZDefine.LOCALIZATION_STAGE_DIFFICULTY_NORMAL + difficulty));
    }

    /// <summary>The stage's state. One that the servers haven't reported is locked.</summary>
    public static StageStatus GetStageStatus(long stageID) => Stages.Status.GetValueOrDefault(stageID);

    /// <summary>Number of bonus rewards that the player has got from the group today.</summary>
    public static int GetStageGroupCount(long groupID) => Stages.GroupCount.GetValueOrDefault(groupID);

    public static bool Unlocked(StageStatus status) => status.Unlock == (int)StageUnlock.UNLOCKED;

    /// <summary>Stages with a quick-time event. Null when there is none, or no answer.</summary>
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

    private static bool Gives(long reward, long itemID) =>
        reward > 0 && GetGiveReceivableItemList(reward).Exists(item => item.DesignID == itemID);
}
