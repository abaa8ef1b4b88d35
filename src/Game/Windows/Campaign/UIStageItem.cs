using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// A stop on a chapter's map, with one stage for each difficulty. It shows the stage of the chosen difficulty, and the way to the next
/// stop.
/// </summary>
public sealed class UIStageItem : Component, IPointerClick
{
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIRank _rank = null!;
    [FromTemplate] private readonly UIImage _icon = null!;
    [FromTemplate] private readonly UIText _number = null!;
    [FromTemplate] private readonly SceneObject _iconLock = null!;
    [FromTemplate(Optional = true)] private readonly SceneObject? _clear = null;

    /// <summary>Marks the selected stop.</summary>
    [FromTemplate] private readonly RectTransform _focusSpot = null!;

    [FromTemplate(Optional = true)] private readonly SceneObject? _dialogueIcon = null;

    /// <summary>The way to the next stop. The template draws it upwards, and the stop rotates and stretches it.</summary>
    [FromTemplate] private readonly RectTransform _routeBase = null!;

    /// <summary>The part of that way that is open.</summary>
    [FromTemplate] private readonly UIImage _route = null!;

    /// <summary>Has the timelines "preunlock" and "unlock".</summary>
    [FromTemplate] private readonly TimelineController _effect = null!;

    /// <summary>"boss", "unlock" and "clear" for the way; "story" and "bossSelected" to "normalUnlock" for the icon.</summary>
    [FromTemplate] private readonly SpriteReference _spriteReferance = new();

    /// <summary>Darkens the number on the bright icon of the selected stop.</summary>
    [FromTemplate] private readonly Colour _chosen = Colour.White;

    [FromTemplate] private readonly long _stageID_Normal = 0;
    [FromTemplate] private readonly long _stageID_Hard = 0;
    [FromTemplate] private readonly long _stageID_Expert = 0;
    [FromTemplate] private readonly bool _isBoss = false;
    [FromTemplate(Optional = true)] private readonly UIStageItem? _nextStage = null;
    [FromTemplate(Optional = true)] private readonly UIStageBonusReward? _stageBonusReward = null;

    private int _difficulty = 1;
    private Action<UIStageItem>? _onClick;
    private Tween? _spot;
    private Tween? _pulse;

    public long StageID_Normal => _stageID_Normal;

    public long StageID_Hard => _stageID_Hard;

    public long StageID_Expert => _stageID_Expert;

    public bool IsBoss => _isBoss;

    public UIStageItem? NextStage => _nextStage;

    /// <summary>True for a story. Stories are the same in all difficulties.</summary>
    public bool IsStory => ZentorDocument.Instance!.Stages.GetValueOrDefault(_stageID_Normal) is { DialogueID.Length: > 0 };

    public bool IsUnlocked => ZUtility.Unlocked(Status);

    public bool IsCleared => Status.Pass;

    public bool IsSRank => Status.RankS == 0;

    private StageStatus Status => ZUtility.GetStageStatus(GetCurrentStgaeID());

    public void OnInit(int difficulty, Action<UIStageItem> onClick)
    {
        _difficulty = difficulty;
        _onClick = onClick;
        RefreshRoute();
    }

    public void SetDifficulty(int difficulty) => _difficulty = difficulty;

    /// <summary>Stage of the chosen difficulty; 0 for none.</summary>
    public long GetCurrentStgaeID() => StageOf(_difficulty);

    public bool IsStageUnlocked(int difficulty) => StageOf(difficulty) is > 0 and var id && ZUtility.Unlocked(ZUtility.GetStageStatus(id));

    public void Refresh(bool selected)
    {
        long id = GetCurrentStgaeID();
        Design.Stage? stage = id == 0 ? null : ZUtility.GetStage(id);
        StageStatus status = Status;
        bool story = stage?.DialogueID.Length > 0, unlocked = IsUnlocked;
        _name.Text = stage == null ? "" : ZContentManager.Assets.GetStage(id).Name;
        _rank.Object.SetActive(status.Pass && !story);
        _rank.Rank = status.RankS;
        _clear?.SetActive(status.Pass);
        _dialogueIcon?.SetActive(story);
        ShowFocus(selected);
        ShowBonus(stage);

        _iconLock.SetActive(!unlocked);
        _icon.Object.SetActive(unlocked);
        _number.Tint = selected ? _chosen : Colour.White;
        if (story)
            _icon.Sprite = _spriteReferance.GetSprite("story");
        else if (unlocked)
            _icon.Sprite = _spriteReferance.GetSprite((_isBoss ? "boss" : "normal")
                + (selected ? "Selected" : status.Pass ? "Clear" : "Unlock"));
    }

    public void RefreshRoute()
    {
        _routeBase.Object.SetActive(_nextStage != null);
        if (_nextStage == null)
            return;
        // A story is the same stage on every difficulty: it may be cleared long before the way leads there on this one.
        bool open = (_nextStage.IsUnlocked || _nextStage.IsCleared) && (IsCleared || !_nextStage.IsStory);
        _route.FillAmount = open ? 1 : 0;
        if (open)
            _route.Sprite = _spriteReferance.GetSprite(_nextStage.IsCleared ? "clear" : _nextStage.IsBoss ? "boss" : "unlock");

        // Measured from edge to edge. Distant stops are drawn smaller, but the way between them isn't.
        float own = Rect.LocalScale.X, radius = GameTools.GetConfiguration<GameConfiguration>()!.stageItemRadius;
        Vector2 way = _nextStage.Rect.AnchoredPosition - Rect.AnchoredPosition, towards = Vector2.Normalize(way);
        float start = radius * own, length = way.Length() - start - radius * _nextStage.Rect.LocalScale.X;
        _routeBase.Size = new Vector2(_routeBase.Size.X, Math.Max(length, 0) / own);
        _routeBase.LocalAngles = new Vector3(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90);
        _routeBase.AnchoredPosition = towards * radius;
    }

    /// <summary>Shows the stop as it was before it opened, for the animation.</summary>
    public void PrepareToAnimate(bool prepareIcon)
    {
        _route.FillAmount = 0;
        if (!prepareIcon)
            return;
        _icon.Object.SetActive(false);
        _iconLock.SetActive(true);
    }

    public Task<bool> PlayEffect(string key)
    {
        if (key == ZDefine.UI_UNLOCK_ANIMATION_NAME)
        {
            _iconLock.SetActive(false);
            _icon.Object.SetActive(true);
        }

        return _effect.Play(key);
    }

    /// <summary>Shows the end of an animation at once.</summary>
    public void StopEffect(string key)
    {
        if (this.Exists())
            _effect.Stop(key, completeTimeline: true);
    }

    public void SelectStage() => _onClick?.Invoke(this);

    public void OnPointerClick(PointerEvent pointer) => SelectStage();

    private long StageOf(int difficulty) => difficulty switch
    {
        1 => _stageID_Normal,
        2 => _stageID_Hard,
        3 => _stageID_Expert,
        _ => 0,
    };

    private void ShowBonus(Design.Stage? stage)
    {
        _stageBonusReward?.Object.SetActive(stage is { ExtraReward: > 0 });
        if (stage is { ExtraReward: > 0 } && ZentorDocument.Instance!.StageGroups.TryGetValue(stage.GroupID, out Design.StageGroup? group))
            _stageBonusReward?.Assign((int)group.ExtraRewardNumber,
                (int)group.ExtraRewardNumber - ZUtility.GetStageGroupCount(stage.GroupID));
    }

    private void ShowFocus(bool selected)
    {
        _spot?.Kill();
        if (selected)
            _focusSpot.Object.SetActive(true);
        _spot = _focusSpot.ScaleTo(selected ? 1 : 0, selected ? 0.2f : 0.1f)
            .Unscaled().OnComplete(() => _focusSpot.Object.SetActive(selected));
        if (selected)
            StartFocusEffect();
        else
            StopFocusEffect();
    }

    /// <summary>Lets the selected stop pulse. A second call has no effect.</summary>
    public void StartFocusEffect()
    {
        if (_pulse is { IsActive: true })
            return;
        _pulse = Tween.To(() => 0f, value => _focusSpot.AnchoredPosition = new Vector2(0, value), 8f, 1f, this)
            .Ease(Ease.InOutSine).Repeat(-1, thereAndBack: true).Unscaled();
    }

    public void StopFocusEffect()
    {
        _pulse?.Kill();
        _focusSpot.AnchoredPosition = Vector2.Zero;
    }
}
