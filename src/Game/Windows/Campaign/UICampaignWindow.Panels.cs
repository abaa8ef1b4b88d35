/*
 * Fills the panel about the stage that is selected on the campaign map and decides whether that
 * stage may be entered. Refresh redraws everything from StageID and _selectedStageItem, so both
 * must be up to date before it runs, and _chapterMap must exist because the last step moves the
 * map to the stage. RefreshRewardInfo can also run alone, as it does after a story has given its
 * reward. CheckOpen is the question that a button's handler asks before it acts. Separately,
 * dragging the map slides the panel down and fades it out through PlayFadeEffect.
 */
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// Information about the selected stage.
public sealed partial class UICampaignWindow
{
    /// <summary>
    /// The values are indexes into _stageReward, so reordering them requires the same change in the
    /// template's array. The order on screen comes from the call to ShowRewards instead.
    /// </summary>
    private enum StageRewardDefine
    {
        STAGE_REWARD,
        DAILY_REWARD,
        FIRST_REWARD,
        SRANK_REWARD,
    }

    private const int WinsOfTheDay = 810005553, WinFirst = 810005554;

    private const float FadeSeconds = 0.2f;

    /// <summary>Width for all rewards, gap between two kinds, and width of one icon with its gap.</summary>
    private const float RewardsWidth = 812, RewardGap = 20, RewardSize = 94;

    [FromTemplate] private readonly UIMightInfo _recommendMight = null!;
    [FromTemplate] private readonly UIMightInfo _recommendSpeed = null!;
    [FromTemplate] private readonly SceneObject _recommended = null!;

    /// <summary>Tick that is shown when the fleet has enough combat power.</summary>
    [FromTemplate] private readonly SceneObject _goEnoughMight = null!;

    [FromTemplate] private readonly SceneObject _goEnoughSpeed = null!;

    /// <summary>Fades out while the player moves the map.</summary>
    [FromTemplate] private readonly CanvasGroup _briefing = null!;

    /// <summary>In the order of <see cref="StageRewardDefine"/>.</summary>
    [FromTemplate] private readonly UIStageReward[] _stageReward = null!;

    [FromTemplate] private readonly UIStageBonusReward _stageBonusReward = null!;

    private readonly List<Tween> _tweenList = [];
    /// <summary>
    /// Resting place of the panel, taken at the first fade; null until then.
    /// </summary>
    private Vector2? _briefingPlace;

    private void Refresh()
    {
        RefreshTitle();
        RefreshRewardInfo();
        RefreshRecommendInfo();
        // Without a selected stage, story and open are both false: the formation button shows and
        // looks disabled.
        bool story = _selectedStageItem is { IsStory: true };
        _formationBtn.Object.SetActive(!story);
        _storyBtn.Object.SetActive(story);
        _recommended.SetActive(!story);
        bool open = _selectedStageItem is { IsUnlocked: true };
        _formationBtn.Interactable = _storyBtn.Interactable = StageID != 0;
        _formationBtn.LooksDisabled = _storyBtn.LooksDisabled = !open; // a tap on a disabled button explains what comes first
        _chapterMap!.FocusOnStageItem(_selectedStageItem);
    }

    /// <summary>True when the selected stage is open. Otherwise a message tells which stage or level comes first.</summary>
    private bool CheckOpen()
    {
        // Having nothing selected also passes, so a caller that needs a stage must check for one
        // itself.
        if (_selectedStageItem is not { IsUnlocked: false })
            return true;
        string hint = "";
        if (_selectedDifficulty > 1 && !_chapterMap!.EntryStageItem.IsStageUnlocked(_selectedDifficulty))
        {
            // Difficulties count from 1 and the array from 0: difficulty 2 reads item 1.
            hint = _difficultyItems[_selectedDifficulty - 1].WhatOpens();
        }
        else if (_stageItems.Find(item => item is { IsUnlocked: true, IsCleared: false, IsStory: false }) is { } next)
        {
            // Stories are left out: nothing waits for them.
            hint = LocalizationManager.Format(WinFirst, ZUtility.GetStageNumber(next.GetCurrentStgaeID()));
        }
        else if (_stageItems.Find(item => !item.IsUnlocked) is { } shut)
        {
            // Reached when each open stage is cleared or a story. The first locked stage then
            // names its first unmet condition that has a text; conditions with an empty hint are
            // passed over.
            hint = ZUtility.GetStage(shut.GetCurrentStgaeID()).UnlockID.Where(id => !ZUtility.IsUnlockIDPassed(id))
                .Select(ZUtility.GetUnlockHint).FirstOrDefault(text => text.Length > 0, "");
        }

        // Without a hint the answer is still false, but the player sees no message.
        if (hint.Length > 0)
            ZUtility.ShowFloatingWindow(hint, showIcon: true);
        return false;
    }

    private void RefreshTitle()
    {
        _title.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_CHAPTER_TITLE, Chapter);
        _name.Text = ZContentManager.Assets.GetChapter(Chapter).Name;
    }

    private void RefreshRewardInfo()
    {
        if (!ZentorDocument.Instance!.Stages.TryGetValue(StageID, out Design.Stage? stage))
        {
            foreach (UIStageReward strip in _stageReward)
                strip.Object.SetActive(false);
            return;
        }

        StageStatus status = ZUtility.GetStageStatus(StageID);
        bool dailyDone = false;
        if (stage.ExtraReward >= 1 && ZentorDocument.Instance.StageGroups.TryGetValue(stage.GroupID, out Design.StageGroup? group))
        {
            // With a total of 3 and 1 earned, 2 are left; the daily reward counts as earned once
            // both numbers are equal.
            int total = (int)group.ExtraRewardNumber, earned = ZUtility.GetStageGroupCount(stage.GroupID);
            _stageBonusReward.Assign(total, total - earned);
            _stageReward[(int)StageRewardDefine.DAILY_REWARD].SetTitle(LocalizationManager.Format(WinsOfTheDay, total));
            dailyDone = earned == total;
        }

        ShowRewards(
            (StageRewardDefine.STAGE_REWARD, stage.StageReward, false),
            (StageRewardDefine.FIRST_REWARD, stage.FirstReward, status.Pass),
            (StageRewardDefine.SRANK_REWARD, stage.SReward, status.RankS == 0),
            (StageRewardDefine.DAILY_REWARD, stage.ExtraReward, dailyDone));
    }

    /// <summary>Lists the rewards from left to right in one size, without gaps for missing ones.</summary>
    private void ShowRewards(params (StageRewardDefine Kind, long Give, bool Earned)[] rewards)
    {
        int[] things = [.. rewards.Select(reward => ZUtility.WhatComesFrom(reward.Give, reward.Earned).Length)];
        // Icons shrink only when they would overflow. Counts of 5, 3, 0 and 2 leave 812 - 40 = 772
        // for 10 icons, so each gets 77.2 and the strips start at 0, 406, 657.6 and 657.6 from the
        // first. The lower bound of 1 prevents a division by zero when there are no rewards.
        float gaps = RewardGap * (things.Count(count => count > 0) - 1),
            size = Math.Min(RewardSize, (RewardsWidth - gaps) / Math.Max(things.Sum(), 1));
        // The first strip is the anchor and keeps its own position, so repeated calls don't shift
        // the row.
        float x = _stageReward[(int)rewards[0].Kind].Rect.AnchoredPosition.X;
        for (int i = 0; i < rewards.Length; i++)
        {
            UIStageReward strip = _stageReward[(int)rewards[i].Kind];
            strip.Rect.AnchoredPosition = strip.Rect.AnchoredPosition with { X = x };
            strip.Room = size * things[i];
            strip.Assign(rewards[i].Give, rewards[i].Earned).Forget();
            x += things[i] > 0 ? strip.Room + RewardGap : 0;
        }
    }

    private void RefreshRecommendInfo()
    {
        Design.Stage? stage = ZentorDocument.Instance!.Stages.GetValueOrDefault(StageID);
        _recommendMight.Assign((long)(stage?.DefaultPower ?? 0), 0, 0);
        _recommendSpeed.Assign((long)(stage?.DefaultThrust ?? 0), 0, 0);
        if (stage == null || _selectedStageItem is { IsStory: true })
            return;
        // A missing fleet counts as 0, and a value equal to the recommended one is enough for the
        // tick.
        ZFleetData? fleet = ZUtility.GetFleetToFly(EFleetType.EFleetType_FleetMain, GetFleetIndex(StageID));
        _goEnoughMight.SetActive((fleet?.Might ?? 0) >= stage.DefaultPower);
        _goEnoughSpeed.SetActive((fleet?.Speed ?? 0) >= stage.DefaultThrust);
    }

    private void OnMapBeginDrag() => PlayFadeEffect(isFadeIn: false);

    private void PlayFadeEffect(bool isFadeIn)
    {
        // Tweens still running from an earlier fade would pull the panel towards their own target,
        // so they end first.
        KillAllTween();
        if (!isFadeIn)
            AudioManager.PlaySound("panel-close");
        // Remembered once, because a later call can come while the panel is moved or moving, and
        // its position then would be wrong as the place to return to.
        Vector2 shown = _briefingPlace ??= _briefing.Rect.AnchoredPosition;
        _tweenList.Add(_briefing.Rect.MoveTo(isFadeIn ? shown : shown - new Vector2(0, _briefing.Rect.Height), FadeSeconds).Unscaled());
        _tweenList.Add(_briefing.FadeTo(isFadeIn ? 1 : 0, FadeSeconds).Unscaled());
    }

    private void KillAllTween()
    {
        foreach (Tween tween in _tweenList)
            tween.Kill();
        _tweenList.Clear();
    }
}
