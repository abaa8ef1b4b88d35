/*
 * Carries out what the player orders for a mission: sending teams, claiming the reward, or paying
 * for another mission. Each order runs inside Act, which holds IsBusy until it ends, and follows
 * one path: check the state, ask the server, reload all missions, then animate and send events.
 * Claiming differs, as it marks and shows the claimed mission before the reload replaces it.
 * Methods called within an action must not call and await Act themselves, because the inner call
 * would return without doing anything.
 */
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// Sends teams, claims rewards and replaces missions. Only one action runs at a time.
public sealed partial class UIDeploymentWindow
{
    /// <summary>Seconds between two teams that take off, and after the last one.</summary>
    private const double NextCrew = 0.1, LastCrew = 0.5;

    /// <summary>
    /// Pages count from 0 and Index from 1. The result is null when the page isn't visible, so
    /// callers skip the animation then.
    /// </summary>
    private UIDeploymentPrefab? CardOf(ZDeploymentGridItemData mission) =>
        (_grid.FindVisible((int)mission.Index - MIN_DEPLOYMENT) as ZTesselGridItemViewsHolder<UIDeploymentTesselItem>)?.Item.Card;

    private Task ButtonStartMissionOnClick() => Act(async () =>
    {
        if (Viewed is not { IsFree: true } mission)
            return;
        // The start button only looks disabled while something is missing, so this case is reached
        // by a tap.
        if (!mission.IsReady)
        {
            ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_CAN_NOT_START_MISSION), true);
            return;
        }

        // Both arrays follow the order of the teams, so entry i of each belongs to team i. Only
        // the first Number places are used, and the null-forgiving reads rely on the IsReady check
        // above.
        long[] aircraft = [.. mission.AirplaneArray.Take(mission.Number).Select(plane => plane!.Entity!.SerialNumber)];
        long[] pilots = [.. mission.PilotArray.Take(mission.Number).Select(pilot => pilot!.Entity!.SerialNumber)];
        if (!(await ZClient.Instance!.AcceptDispatchMission(mission.DispatchEntityID, aircraft, pilots)).Succeed())
            return;
        await RefreshMissionDataFromServer();
        await UIOptionNoticeWindow.RegisterDeploymentNotification();
        await StartMissionAnimation(mission.Number);
        new ZentorEventDeploymentStartMissionArgs((int)mission.Index).SendEvent();
    });

    private async Task StartMissionAnimation(int teams)
    {
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            // The reload has already marked the teams as running, so they are hidden first and
            // then shown one by one.
            foreach (UIDeploymentTeam team in _teams)
                team.SetRunning(false);
            for (int i = 0; i < teams; i++)
            {
                _teams[i].SetRunning(true);
                _TimelineController.Play($"Init{i + 1}").Forget($"{this}, crew {i + 1}");
                await Wait.Seconds(NextCrew, Destroyed);
            }

            await Wait.Seconds(LastCrew, Destroyed);
        }
        finally
        {
            // Also reached when a wait is cancelled or a timeline fails. Otherwise the mask would
            // keep blocking input.
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    private Task ButtonReceiveRewardOnClick() => Act(async () =>
    {
        if (Viewed is not { State: eDispatchStatus.eDispatchStatus_CanReport, IsMissionFinish: false } mission)
            return;
        NetDispatchRewardAck ack = await ZClient.Instance!.GetDispatchReward(mission.DispatchEntityID);
        if (!ack.Succeed())
            return;
        // Besides changing the view, this makes the reload below build a new item for this place,
        // even if the server sends the same mission again.
        mission.IsMissionFinish = true;
        // Set before ShowClaim, which picks its timeline by this value.
        mission.IsExtraReward = ack.HasExtraReward;
        Refresh();
        new ZentorEventDeploymentReceiveRewardArgs().SendEvent();
        if (CardOf(mission) is { } card)
            await card.ShowClaim();
        await ShowRewards(ack);
        new ZentorEventPlayerInfoArgs().SendEvent();
        await RefreshMissionDataFromServer();
    });

    /// <summary>Shows the rewards. An extra reward has a window of its own.</summary>
    private static async Task ShowRewards(NetDispatchRewardAck ack)
    {
        // Returns before waiting for the lock that full-screen effects share.
        if (ack.Rewards.Length == 0)
            return;
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        string message = LocalizationManager.Get(ZDefine.LOCALIZATION_DEFAULT_REWARD_WINDOW_MESSAGE);
        await ZUtility.ShowRewardWindow(
            ack.HasExtraReward ? ZDefine.WINDOW_CAMPAIGN_REWARD : ZDefine.WINDOW_REWARD, ZUtility.LinesOf(ack.Rewards),
            LocalizationManager.Get(ZDefine.LOCALIZATION_MAIL_RECEIVE_SUCCESS_TITLE),
            ack.HasExtraReward ? message : $"{message}\n{LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_NO_EXTRA)}");
    }

    private Task OnClickActionRefreshMission(ZDeploymentGridItemData mission) => Act(async () =>
    {
        if (!mission.IsFree)
            return;
        // The free case calls RefreshMissionConfirm directly, since this code already runs inside
        // Act.
        if (mission.Cost < 1)
            await RefreshMissionConfirm(mission);
        else if (ZClient.Account!.Stone < mission.Cost)
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, isRequiredItemEnough: false, needed: mission.Cost);
        else
            await UIWindowManager.Instance!.OpenWindow<UIMaterialConsumedConfirmWindow>(window =>
            {
                window.SetWindowTitle(LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_REFRESH_CONFIRM_TITLE),
                    LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_REFRESH_CONFIRM_MESSING));
                window.SetMessage(false, "");
                window.SetCoin(false, 0);
                window.SetStone(true, mission.Cost);
                window.AssignItem(false, [], [], []);
                // Runs later as an action of its own, so it is ignored if another action is busy
                // at that moment.
                window.SetOnClickAction(_ => Act(() => RefreshMissionConfirm(mission)).Forget());
            });
    });

    private async Task RefreshMissionConfirm(ZDeploymentGridItemData mission)
    {
        // The reload is attempted only after the server accepted the refresh. If either fails, no
        // event is sent and no arrival is shown.
        if (!(await ZClient.Instance!.DispatchRefresh(mission.DispatchEntityID)).Succeed() || !await RefreshMissionDataFromServer())
            return;
        new ZentorEventPlayerInfoArgs().SendEvent();
        new ZentorEventDeploymentRefreshMissionArgs().SendEvent();
        // Viewed is read again because the reload may have put a new item in the place of the
        // mission passed in.
        if (Viewed is { } arrived && CardOf(arrived) is { } card)
            await card.ShowArrival();
    }

    /// <summary>Runs an action. A tap during another one is ignored.</summary>
    private async Task Act(Func<Task> action)
    {
        if (IsBusy)
            return;
        // No await lies between the check and this line, so a second tap on the same thread can't
        // slip in between.
        IsBusy = true;
        try
        {
            await action();
        }
        finally
        {
            IsBusy = false;
        }
    }
}
