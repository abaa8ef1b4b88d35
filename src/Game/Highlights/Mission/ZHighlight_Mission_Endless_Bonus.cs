/*
 * Shows a badge while the first open endless run has extra rewards left. Registration needs an
 * open run to form the node's key; after that, a stage result or a new day has GetRun and
 * CountBonus work out the state again.
 */
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>The endless run still has rewards of the day to give.</summary>
public sealed class ZHighlight_Mission_Endless_Bonus : ZHighlight
{
    private const string NodeOfActivity = "Mission.Activity.{0}.Bonus";

    public override long RequireSystemUnlockID => 41000700;

    protected override async Task OnRegister()
    {
        Group("Mission", "Mission.Endless");
        if (await GetRun() is not { } run)
            return;
        string node = Key(NodeOfActivity, run.DesignID);
        // The run is fetched anew for each count, so the result is 0 once none is open.
        Count(node, "Mission.Endless", async () => await GetRun() is { Design.ActivityType.StageEnable.ID: { } stages } ? await CountBonus([.. stages]) : 0);
        NotifyAt(EGameEvent.STAGE_RESULTED, node);
        NotifyAt(EGameEvent.DAY_CHANGED, node);
    }

    private async Task<ZActivityData?> GetRun() => (await Ask(() => ZUtility.GetActivities(StageSubType.Unlimited))).FirstOrDefault();

    private async Task<int> CountBonus(long[] stages)
    {
        if (!ZentorDocument.Instance!.Stages.TryGetValue(stages[0], out Stage? stage) || !ZentorDocument.Instance.StageGroups.TryGetValue(stage.GroupID, out StageGroup? group))
            return 0; // a run without such rewards
        NetStageStatusAck ack = await Ask(() => ZClient.Instance!.StageStatus(stages, 0));
        // With a limit of 5 and 4 used the result is 1, with 5 used it is 0. A missing group entry
        // means 0 used.
        return ack.Succeed() && (int)group.ExtraRewardNumber > (ack.StageGroupList is [var used, ..] ? used.num : 0) ? 1 : 0;
    }
}
