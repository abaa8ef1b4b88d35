/*
 * Shows a badge for each open event of one stage type while its extra rewards aren't used up.
 * MarkActivities runs at registration and on each new day: it lists the open events, remembers
 * their stages by node and gives each node a count. Stage results have these nodes counted again,
 * and IsLeft compares the servers' number of used rewards with the limit of the stage group. The
 * subclasses choose the stage type and the parent node, and the one for the noticeboard also ends
 * its badges when the window is closed.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>Events that still have rewards for today.</summary>
public abstract class StageBonusHighlight(StageSubType type) : ZHighlight
{
    protected const string NodeOfActivity = "Mission.Activity.{0}", NodeOfBonus = "Mission.Activity.{0}.Bonus";

    /// <summary>
    /// Stages of each event by the key of its bonus node. Entries stay when an event closes,
    /// because its node must still be counted down to 0.
    /// </summary>
    private readonly Dictionary<string, long[]> _stages = [];

    protected override async Task OnRegister()
    {
        Listen(EGameEvent.DAY_CHANGED, MarkActivities);
        Listen<ZentorEventStageResultArgs>(EGameEvent.STAGE_RESULTED, args =>
        {
            foreach ((string node, long[] stages) in _stages)
                if (Array.IndexOf(stages, args.StageID) >= 0)
                    Notify(node);
        });
        Listen(EGameEvent.STAGE_EXPRESSED, () =>
        {
            foreach (string node in _stages.Keys)
                Notify(node);
        });
        await MarkActivities();
    }

    /// <summary>Key of the parent for the event's node.</summary>
    protected abstract string ParentOf(long activity);

    /// <summary>False when the player has seen the badge often enough.</summary>
    protected virtual bool IsWanted => true;

    private async Task MarkActivities()
    {
        List<ZActivityData> open = await Ask(() => ZUtility.GetActivities(type));
        // For an event that has closed, IsLeft no longer finds its number in the open list, so the
        // new count is 0.
        foreach (string closed in _stages.Keys.Except(open.Select(activity => Key(NodeOfBonus, activity.DesignID))))
            Notify(closed);
        foreach (ZActivityData activity in open)
        {
            long[] stages = [.. activity.Design!.ActivityType.StageEnable.ID];
            if (GroupOf(stages) is not { } group)
                continue; // an event without daily rewards
            string node = Key(NodeOfBonus, activity.DesignID);
            _stages[node] = stages;
            // IsWanted is tested first, so an unwanted badge costs no request.
            Count(node, ParentOf(activity.DesignID), async () => IsWanted && await IsLeft(activity.DesignID, stages, group) ? 1 : 0);
        }
    }

    private async Task<bool> IsLeft(long activity, long[] stages, StageGroup group)
    {
        if (!(await Ask(() => ZUtility.GetActivities(type))).Exists(open => open.DesignID == activity))
            return false;
        NetStageStatusAck ack = await Ask(() => ZClient.Instance!.StageStatus(stages, 0));
        // With a limit of 3, the badge shows at 2 used rewards and goes at 3. An answer without
        // groups counts as 0 used, a failed one as nothing left.
        return ack.Succeed() && (int)group.ExtraRewardNumber > (ack.StageGroupList is [var used, ..] ? used.num : 0);
    }

    /// <summary>
    /// The first stage stands for the whole event, so the list must not be empty. Null when the
    /// stage or its group is unknown.
    /// </summary>
    private static StageGroup? GroupOf(long[] stages) =>
        ZentorDocument.Instance!.Stages.TryGetValue(stages[0], out Stage? stage)
            ? ZentorDocument.Instance.StageGroups.GetValueOrDefault(stage.GroupID) : null;
}

/// <summary>The events of the noticeboard, until the player has opened it.</summary>
public sealed class ZHighlight_Mission_Activity_Bonus() : StageBonusHighlight(StageSubType.Activity)
{
    private readonly HashSet<string> _nodes = [];
    /// <summary>
    /// Once true it stays true for the life of this object, so events that open later get no bonus
    /// badge either.
    /// </summary>
    private bool _isNotifyOnce;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY;

    protected override bool IsWanted => !_isNotifyOnce;

    protected override Task OnRegister()
    {
        Group("Mission", "Mission.Activity");
        ListenToWindow(ZHighlight_Mission_Activity_New.Window, closed: () =>
        {
            _isNotifyOnce = true;
            foreach (string node in _nodes)
                Notify(node);
        });
        return base.OnRegister();
    }

    /// <summary>
    /// Besides giving the key, it creates the group and records the bonus node, which the window's
    /// handler needs to reach it.
    /// </summary>
    protected override string ParentOf(long activity)
    {
        string parent = Key(NodeOfActivity, activity);
        Group("Mission", "Mission.Activity", parent);
        _nodes.Add(Key(NodeOfBonus, activity));
        return parent;
    }
}

/// <summary>The endless stage.</summary>
public sealed class ZHighlight_Mission_Endless_Bonus() : StageBonusHighlight(StageSubType.Unlimited)
{
    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_UNLIMITED;

    protected override string ParentOf(long activity)
    {
        Group("Mission", "Mission.Endless");
        return "Mission.Endless";
    }
}
