/*
 * Shows which teams are back with a reward, whether another could be sent out, and on which side
 * of the selected mission a returned team waits. All checks read one mission list through
 * HighlightAnswers, so several nodes can share a request. ZHighlight_Base_Deployment_Reward is the
 * class here that marks this list dirty, on mission events and when a team is due; the others only
 * read it. Checks that depend on time also plan their own next run with NotifyIn.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

// Badges of missions that a team flies on its own. Their list is loaded when one of them changes and when a team comes back.

public abstract class DeploymentHighlight : ZHighlight
{
    protected const string Window = ZDefine.WINDOW_DEPLOYMENT;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_DISPATCH;

    protected static Task<List<ZUtility.ZDispatchMissionState>?> Missions => HighlightAnswers.Current.Dispatch.Check();

    /// <summary>
    /// The loaded list can still say Countdown after the time has run out, so the clock decides as
    /// well. With a finish at 1000, a team is home at server time 1000 but not at 999.
    /// </summary>
    protected static bool IsHome(ZUtility.ZDispatchMissionState mission) =>
        mission.state == eDispatchStatus.eDispatchStatus_CanReport
        || mission.state == eDispatchStatus.eDispatchStatus_Countdown && SecondsLeft(mission) <= 0;

    /// <summary>0 when none is on its way.</summary>
    protected static long SecondsToNextTeam(List<ZUtility.ZDispatchMissionState> missions) =>
        missions.Where(mission => mission.state == eDispatchStatus.eDispatchStatus_Countdown)
            .Select(SecondsLeft).Where(seconds => seconds > 0).DefaultIfEmpty().Min();

    private static long SecondsLeft(ZUtility.ZDispatchMissionState mission) =>
        mission.FinishTimeStamp - ZDayChangedNotifier.GetCurrentServerTimeStamp();
}

/// <summary>A team has come back with a reward.</summary>
public sealed class ZHighlight_Base_Deployment_Reward : DeploymentHighlight
{
    private const string Node = "Base.Deployment.Reward";

    protected override Task OnRegister()
    {
        Group("Base", "Base.Deployment");
        Count(Node, "Base.Deployment", async () =>
        {
            // A missing answer is handled as an empty list: no badge and 0 seconds to wait.
            List<ZUtility.ZDispatchMissionState> missions = await Missions ?? [];
            // Each count plans the next for the earliest team still flying. Teams with -5, 40 and
            // 90 seconds left give 40, because those already due are left out.
            NotifyIn(Node, SecondsToNextTeam(missions), AskAnew);
            return missions.Exists(IsHome) ? 1 : 0;
        });
        foreach (EGameEvent change in (EGameEvent[])
            [EGameEvent.DEPLOYMENT_START_MISSION, EGameEvent.DEPLOYMENT_RECEIVE_REWARD, EGameEvent.DEPLOYMENT_REFRESH_MISSION])
        {
            Listen(change, () =>
            {
                // Must come before Notify, or the check could answer from the list as it was
                // before the change.
                AskAnew();
                Notify(Node);
            });
        }

        return Task.CompletedTask;
    }

    /// <summary>
    /// Marks two layers dirty: the client's cache of the request and the shared answer built on it.
    /// </summary>
    private static void AskAnew()
    {
        ZClient.Instance!.SetCacheDirty(ZClient.DispatchCache);
        HighlightAnswers.Current.Dispatch.SetDirty();
    }
}

/// <summary>A team could be sent out. Shown until the player has opened the page.</summary>
public sealed class ZHighlight_Base_Deployment_Available : DeploymentHighlight
{
    private const string Node = "Base.Deployment.Available";

    /// <summary>Teams that need more members are treated like this size.</summary>
    private const int LargestTeam = 3;

    /// <summary>
    /// Set when the page opens and not cleared in this class, so the badge stays away for as long
    /// as this object lives.
    /// </summary>
    private bool _isDeploymentNotifyOnce;

    protected override Task OnRegister()
    {
        Group("Base", "Base.Deployment");
        Count(Node, "Base.Deployment", CheckDeploymentState);
        ListenToWindow(Window, opened: () =>
        {
            _isDeploymentNotifyOnce = true;
            Notify(Node);
        });
        return Task.CompletedTask;
    }

    private async Task<int> CheckDeploymentState()
    {
        // The flag is tested first, which spares the request once the page has been seen.
        if (_isDeploymentNotifyOnce || await Missions is not { } missions)
            return 0;
        // Team sizes, under true for missions that wait for a team and under false for the rest,
        // including those back but not yet collected.
        ILookup<bool, int> teams = missions.ToLookup(mission => mission.state == eDispatchStatus.eDispatchStatus_Standby,
            mission => mission.TeamCount);
        // The smallest waiting team, taken as at most LargestTeam, plus everyone already assigned.
        // Waiting sizes 2 and 4 with assigned sizes 3 and 1 need 2 + 4 = 6 pilots and as many
        // aircraft. Append also keeps Min from throwing when nothing waits; the next line then
        // answers 0.
        int needed = teams[true].Append(LargestTeam).Min() + teams[false].Sum();
        return teams[true].Any() && ZUtility.GetJoinedPilot().Count >= needed && ZUtility.GetOwnedAircraft().Count >= needed ? 1 : 0;
    }
}

/// <summary>A team has come back, and its mission is further along the row.</summary>
/// <param name="side">1 for missions after the selected one, -1 for those before it.</param>
public abstract class DeploymentArrowHighlight(string node, int side) : DeploymentHighlight
{
    /// <summary>
    /// Counts from 1, while Index() below counts from 0, hence the + 1 in the comparison.
    /// </summary>
    private int _selectedMissionIndex = 1;

    protected override Task OnRegister()
    {
        Count(node, "", async () =>
        {
            List<ZUtility.ZDispatchMissionState> missions = await Missions ?? [];
            // Needs no new list when the time comes, since IsHome accepts a countdown that has run
            // out.
            NotifyIn(node, SecondsToNextTeam(missions));
            // CompareTo on int gives -1, 0 or 1, which is matched with side. With mission 2
            // selected, the third gives 1 and the first -1; the selected one gives 0 and so marks
            // neither arrow.
            return missions.Index().Any(mission => (mission.Index + 1).CompareTo(_selectedMissionIndex) == side && IsHome(mission.Item))
                ? 1 : 0;
        });
        Listen<ZentorEventDeploymentStartMissionArgs>(EGameEvent.DEPLOYMENT_START_MISSION, args => Select(args.MissionIndex));
        Listen<ZentorEventDeploymentSelectMissionArgs>(EGameEvent.DEPLOYMENT_SELECT_MISSION, args => Select(args.MissionIndex));
        NotifyAt(EGameEvent.DEPLOYMENT_RECEIVE_REWARD, node);
        ListenToWindow(Window, opened: () => Notify(node));
        return Task.CompletedTask;
    }

    private void Select(int missionIndex)
    {
        _selectedMissionIndex = missionIndex;
        Notify(node);
    }
}

public sealed class ZHighlight_Base_Deployment_Next() : DeploymentArrowHighlight("Base.Deployment.Next", 1);

public sealed class ZHighlight_Base_Deployment_Prev() : DeploymentArrowHighlight("Base.Deployment.Prev", -1);
