/*
 * Shows one dispatch mission as a letter and keeps its countdown, refresh cost and chance current.
 * Assign stores the mission and Refresh draws everything from it, while a resource event redraws
 * only the cost. During a countdown Refresh starts CountDown, which at the end changes the
 * mission's State, calls Refresh again and then invokes the callback held in the mission. The
 * mission object is shared with the window, so a State written here is seen there, and button taps
 * go back through callbacks in the same object. Assign must come before ShowClaim, which reads the
 * mission without a null check.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The letter of a dispatch mission: destination, reward, duration, and chance of success.</summary>
public sealed class UIDeploymentPrefab : Component
{
    private const long WhatRaisesTheChance = 810005543;

    [FromTemplate] private readonly UIText _TextMissionName = null!;
    [FromTemplate] private readonly UIButton _ButtonReceive = null!;

    /// <summary>Explains the chance.</summary>
    [FromTemplate] private readonly UIButton _btnChance = null!;

    [FromTemplate] private readonly UIText _TextChance = null!;
    [FromTemplate] private readonly UIText _TextChanceRate = null!;
    [FromTemplate] private readonly UIRewardItem[] _RewardItemArray = null!;
    [FromTemplate] private readonly UIRewardItem[] _RewardExtraArray = null!;
    [FromTemplate] private readonly UIText _TextCountDown = null!;
    [FromTemplate] private readonly SceneObject _progress = null!;
    [FromTemplate] private readonly UIImage _ImageProgressBar = null!;
    [FromTemplate] private readonly UIButton _ButtonRefresh = null!;
    [FromTemplate] private readonly UIText _TextRefreshCost = null!;
    [FromTemplate] private readonly SceneObject _GameObjectImageStone = null!;

    /// <summary>Shown when the teams are back.</summary>
    [FromTemplate] private readonly SceneObject _GameObjectMissionFinish = null!;

    [FromTemplate] private readonly SceneObject _GameObjectMissionCompleted = null!;

    /// <summary>"Refresh" turns the letter over. "Init1" and "Init2" stamp it, the second when there is an extra reward.</summary>
    [FromTemplate] private readonly TimelineController _TimelineController = null!;

    /// <summary>Seconds in which the chance changes to a new value.</summary>
    [FromTemplate] private readonly float _effectDuration = 3;

    private ZDeploymentGridItemData? _Data;
    private Tween? _effectTween;
    /// <summary>
    /// Number of the current countdown. Refresh and OnDisabled raise it, and a CountDown loop that
    /// was started with another number stops at its next check.
    /// </summary>
    private int _run;

    /// <summary>Seconds until the mission ends, by the servers' clock.</summary>
    private long LeftTime => Math.Max(_Data!.FinishTimeStamp - (ZClient.Instance?.ServerTime ?? 0), 0);

    public void Assign(ZDeploymentGridItemData data)
    {
        _Data = data;
        Refresh();
    }

    public void Refresh()
    {
        if (_Data is not { } data)
            return;
        // Index starts at 1, so mission 1 gets the first name ID and mission 3 the one two higher.
        _TextMissionName.Text = LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_MESSION_NAME_1 - 1 + data.Index);
        ShowCost();
        ShowRewards(_RewardItemArray, data.Design.RewardID);
        ShowRewards(_RewardExtraArray, data.Design.SuperRewardID);
        bool back = data.State == eDispatchStatus.eDispatchStatus_CanReport;
        _ButtonRefresh.Object.SetActive(data.IsFree);
        _GameObjectMissionFinish.SetActive(back && !data.IsMissionFinish);
        _ButtonReceive.Object.SetActive(back && !data.IsMissionFinish);
        _GameObjectMissionCompleted.SetActive(data.IsMissionFinish);
        _progress.SetActive(!data.IsFree);
        // A running mission shows the time left, a returned one 0 with a full bar, and one not yet
        // sent its whole duration with an empty bar.
        ShowTime(data.State == eDispatchStatus.eDispatchStatus_Countdown ? LeftTime : back ? 0 : data.Design.Time);
        // Both branches raise _run, so a loop left from an earlier Refresh ends and two loops
        // never compete for the text.
        if (data.State == eDispatchStatus.eDispatchStatus_Countdown)
            CountDown(++_run).Forget($"{this}");
        else
            _run++;
        UpdateChance();
    }

    /// <summary>Shows that another mission has replaced the old one.</summary>
    public Task ShowArrival() => _TimelineController.Play("Refresh");

    /// <summary>Shows that the reward was claimed.</summary>
    public Task ShowClaim() => _TimelineController.Play(_Data!.IsExtraReward ? "Init2" : "Init1");

    /// <summary>Colour for a chance, from grey over yellow to green.</summary>
    public static Colour GetInterpolationColor(float chance)
    {
        // Below 50 the share runs over 0 to 50. A chance of 25 gives 0.5, so red is (151 + 101 *
        // 0.5) / 255, about 0.79. The clamp keeps chances outside 0 to 100 from leaving the colour
        // range.
        float share = Math.Clamp(chance / (chance < 50 ? 50 : 100), 0, 1);
        return chance < 50 ? Mix(151, 252, 168, 206, 178, 66) : Mix(252, 176, 206, 252, 66, 66);

        Colour Mix(float r, float toR, float g, float toG, float b, float toB) =>
            new((r + (toR - r) * share) / 255, (g + (toG - g) * share) / 255, (b + (toB - b) * share) / 255);
    }

    protected override void OnCreated()
    {
        _btnChance.Click.Add(() => ZUtility.ShowFloatingWindow(LocalizationManager.Get(WhatRaisesTheChance), true));
        // The mission is read at the time of the tap, so the handler stays valid when the card is
        // assigned another one.
        _ButtonRefresh.Click.Add(() => Tell(_Data?._ButtonRefreshMissionOnClick));
        _ButtonReceive.Click.Add(() => Tell(_Data?._ButtonReceiveRewardOnClick));
        this.Listen(EGameEvent.RESOURCE_CHANGED, ShowCost);
    }

    protected override void OnDisabled()
    {
        // Ends the countdown loop at its next check. The next Refresh starts a new one if the
        // mission is still under way.
        _run++;
        _effectTween?.Kill();
    }

    /// <summary>
    /// The null-forgiving use of _Data holds because both callers take the action from _Data
    /// itself: without a mission the action is null and nothing is invoked.
    /// </summary>
    private void Tell(Action<ZDeploymentGridItemData>? action) => action?.Invoke(_Data!);

    private void ShowCost()
    {
        // The resource event can arrive before the first Assign.
        if (_Data is not { } data)
            return;
        bool costs = data.Cost > 0;
        string cost = costs
            ? NumberTexts.Grouped[data.Cost]
            : LocalizationManager.Get(ZDefine.LOCALIZATION_DEPLOYMENT_MESSION_REFRESH_COST_FREE);
        // A free refresh always counts as affordable. Without an account the comparison with null
        // is false, so a cost above 0 then counts as not affordable.
        ZUtility.ShowCost(_TextRefreshCost, cost, !costs || ZClient.Account?.Stone >= data.Cost);
        _GameObjectImageStone.SetActive(costs);
    }

    private static void ShowRewards(UIRewardItem[] icons, long give)
    {
        ZGiveContent content = ZContentManager.Assets.GetGive(give);
        // Icons beyond the end of the content get item 0 and an empty count, which clears what an
        // earlier mission left there. IDs and counts are checked separately, so their lengths may
        // differ.
        for (int i = 0; i < icons.Length; i++)
            icons[i].Assign(i < content.rewardItemIDs.Length ? content.rewardItemIDs[i] : 0,
                i < content.itemCount.Length ? content.itemCount[i] : "");
    }

    /// <summary>Updates the time once a second, as long as the card shows this mission.</summary>
    private async Task CountDown(int run)
    {
        // The first pass runs without waiting. If no time is left at the start, the body is
        // skipped and the mission finishes inside the Refresh that called this method.
        for (; LeftTime > 0; await Wait.RealSeconds(1, Destroyed))
        {
            if (run != _run)
                return;
            ShowTime(LeftTime);
        }

        // Checked again because LeftTime reads the current mission: if the card got another one
        // with no time left during the wait, the loop ends through its condition and not through
        // the check inside.
        if (run != _run || _Data is not { } data)
            return;
        // Must be set before Refresh. With the countdown state still in place, Refresh would start
        // another finished countdown, and the two would call each other without end.
        data.State = eDispatchStatus.eDispatchStatus_CanReport;
        Refresh();
        data._ActionMissionFinishOnClick?.Invoke(data);
    }

    private void ShowTime(long seconds)
    {
        seconds = Math.Max(seconds, 0);
        // 3725 seconds give 01:02:05. With a mission time of 7200 the bar is then filled to 1 -
        // 3725 / 7200, about 0.48.
        _TextCountDown.Text = $"{seconds / 3600 % 24:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";
        _ImageProgressBar.FillAmount = _Data!.Design.Time > 0 ? 1 - (float)seconds / _Data.Design.Time : 1;
    }

    private void UpdateChance()
    {
        ZDeploymentGridItemData data = _Data!;
        // An old tween would go on writing CurrentChance against the new one.
        _effectTween?.Kill();
        // Only a mission that can still be edited animates. The tween starts at CurrentChance,
        // which holds the last value shown, so a change in the middle of an animation goes on from
        // there without a jump.
        if (data.IsFree && data.CurrentChance != data.Chance)
            _effectTween = Tween.To(() => data.CurrentChance, SetInterpolationValue, data.Chance, _effectDuration, this).Unscaled();
        else
            SetInterpolationValue(data.Chance);
    }

    private void SetInterpolationValue(float chance)
    {
        _Data!.CurrentChance = chance;
        _TextChance.Text = chance.ToString("0", CultureInfo.InvariantCulture);
        _TextChance.Colour = _TextChanceRate.Colour = GetInterpolationColor(chance);
    }
}
