using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// What the window says about the chosen stage.
public sealed partial class UICampaignWindow
{
    private enum StageRewardDefine
    {
        STAGE_REWARD,
        DAILY_REWARD,
        FIRST_REWARD,
        SRANK_REWARD,
    }

    private const float FadeSeconds = 0.2f, RewardColumn = 207;

    /// <summary>From left to right.</summary>
    private static readonly StageRewardDefine[] _columns = [StageRewardDefine.STAGE_REWARD, StageRewardDefine.FIRST_REWARD, StageRewardDefine.SRANK_REWARD, StageRewardDefine.DAILY_REWARD];

    [FromTemplate] private readonly UIMightInfo _recommendMight = null!;
    [FromTemplate] private readonly UIMightInfo _recommendSpeed = null!;
    [FromTemplate] private readonly SceneObject _recommended = null!;

    /// <summary>Ticks: the player's fleet has as much.</summary>
    [FromTemplate] private readonly SceneObject _goEnoughMight = null!;

    [FromTemplate] private readonly SceneObject _goEnoughSpeed = null!;

    /// <summary>Slides away while the player moves the map.</summary>
    [FromTemplate] private readonly CanvasGroup _briefing = null!;

    /// <summary>In the order of <see cref="StageRewardDefine"/>.</summary>
    [FromTemplate] private readonly UIStageReward[] _stageReward = null!;

    [FromTemplate] private readonly UIStageBonusReward _stageBonusReward = null!;

    private readonly List<Tween> _tweenList = [];
    private Vector2? _briefingPlace;

    private void Refresh()
    {
        RefreshTitle();
        RefreshRewardInfo();
        RefreshRecommendInfo();
        bool story = _selectedStageItem is { IsStory: true };
        _formationBtn.Object.SetActive(!story);
        _storyBtn.Object.SetActive(story);
        _recommended.SetActive(!story);
        _formationBtn.Interactable = _storyBtn.Interactable = _selectedStageItem is { IsUnlocked: true } && StageID != 0;
        _chapterMap!.FocusOnStageItem(_selectedStageItem);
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
            int total = (int)group.ExtraRewardNumber, earned = ZUtility.GetStageGroupCount(stage.GroupID);
            _stageBonusReward.Assign(total, total - earned);
            dailyDone = earned == total;
        }

        Show(StageRewardDefine.STAGE_REWARD, stage.StageReward, earned: false);
        Show(StageRewardDefine.DAILY_REWARD, stage.ExtraReward, dailyDone);
        Show(StageRewardDefine.FIRST_REWARD, stage.FirstReward, status.Pass);
        Show(StageRewardDefine.SRANK_REWARD, stage.SReward, status.RankS == 0);

        float x = _stageReward[(int)_columns[0]].Rect.AnchoredPosition.X;
        foreach (StageRewardDefine column in _columns)
        {
            RectTransform strip = _stageReward[(int)column].Rect;
            strip.AnchoredPosition = strip.AnchoredPosition with { X = x };
            x += strip.Object.ActiveSelf ? RewardColumn : 0; // no gap for what isn't to be had
        }

        void Show(StageRewardDefine strip, long give, bool earned) => _stageReward[(int)strip].Assign(give, earned).Forget();
    }

    private void RefreshRecommendInfo()
    {
        Design.Stage? stage = ZentorDocument.Instance!.Stages.GetValueOrDefault(StageID);
        _recommendMight.Assign((long)(stage?.DefaultPower ?? 0), 0, 0);
        _recommendSpeed.Assign((long)(stage?.DefaultThrust ?? 0), 0, 0);
        if (stage == null || _selectedStageItem is { IsStory: true })
            return;
        ZUtility.GetFleetMightAndSpeed(ZUtility.GetFleetEntity(EFleetType.EFleetType_FleetMain, GetFleetIndex(StageID)), out int might, out int speed);
        _goEnoughMight.SetActive(might >= stage.DefaultPower);
        _goEnoughSpeed.SetActive(speed >= stage.DefaultThrust);
    }

    private void OnMapBeginDrag() => PlayFadeEffect(isFadeIn: false);

    private void PlayFadeEffect(bool isFadeIn)
    {
        KillAllTween();
        if (!isFadeIn)
            AudioManager.PlaySound("panel-close");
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
