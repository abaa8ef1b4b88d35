using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A difficulty of a chapter. A tap on a locked one tells how to unlock it.</summary>
public sealed class UIDifficultyItem : Component
{
    private const float RoomForLevel = 14;

    private static readonly Colour _grey = new(0.5f, 0.5f, 0.5f);

    [FromTemplate] private readonly UIText _text = null!;
    [FromTemplate] private readonly UIToggle _toggle = null!;
    [FromTemplate] private readonly SceneObject _locking = null!;

    /// <summary>Shows <see cref="_defaultSprite"/> while it is locked.</summary>
    [FromTemplate] private readonly UIImage _lockImg = null!;

    /// <summary>Below the name of a locked difficulty: the player's level that opens it, when only that is missing.</summary>
    [FromTemplate] private readonly UIText _level = null!;

    [FromTemplate] private readonly Sprite _defaultSprite = null!;

    /// <summary>Has the timeline "unlock".</summary>
    [FromTemplate(Optional = true)] private readonly TimelineController? _effect = null;

    private Colour _oriColor = Colour.White;
    private Vector2 _place;

    public bool Selected => _toggle.IsOn;

    /// <summary>The chapter's first stage in this difficulty. Its conditions tell what the player has to do.</summary>
    public long FirstStage { get; set; }

    public void Select() => _toggle.IsOn = true;

    public void AddOnValueChange(Action<bool> listener) => _toggle.Changed.Add(listener);

    public void RemoveOnValueChange(Action<bool> listener) => _toggle.Changed.Remove(listener);

    public void SetLocked(bool isLocked, bool animate)
    {
        if (animate && !isLocked)
            Unlock().Forget();
        else
            SetLockedDisplay(isLocked);
    }

    public void SetLockedDisplay(bool isLocked)
    {
        _locking.SetActive(isLocked);
        _text.Colour = isLocked ? _grey : _oriColor;
        string level = isLocked ? MissingLevel() : "";
        _level.Text = level;
        _text.Rect.AnchoredPosition = _place + new Vector2(0, level.Length > 0 ? RoomForLevel : 0);
        if (isLocked)
        {
            _lockImg.Sprite = _defaultSprite;
            _lockImg.Colour = Colour.White;
        }
    }

    [BoundInTemplate]
    public void OnLockingClicked()
    {
        if (FirstStage == 0 || !ZUtility.Unlocked(ZUtility.GetStageStatus(FirstStage))) // otherwise its lock is about to break
            ZUtility.ShowFloatingWindow(WhatOpens(), showIcon: true);
    }

    /// <summary>Text for what unlocks it: the previous difficulty, and then the player's level.</summary>
    public string WhatOpens() =>
        MissingLevel() is { Length: > 0 } level ? level : LocalizationManager.Get(ZDefine.LOCALIZATION_COMPLETE_PREV_DIFFICULTY);

    /// <summary>Text for the level that is missing; empty while the previous difficulty comes first.</summary>
    private string MissingLevel()
    {
        foreach (long id in FirstStage == 0 ? [] : ZUtility.GetStage(FirstStage).UnlockID)
        {
            if (ZentorDocument.Instance!.Unlocks.GetValueOrDefault(id)?.UnlockCondition is { StageID: > 0 and var before })
            {
                if (!ZUtility.GetStageStatus(before).Pass)
                    return "";
            }
            else if (!ZUtility.IsUnlockIDPassed(id) && ZUtility.GetUnlockHint(id) is { Length: > 0 } hint)
            {
                return hint;
            }
        }

        return "";
    }

    protected override void OnCreated()
    {
        _oriColor = _text.Colour;
        _place = _text.Rect.AnchoredPosition;
    }

    protected override void OnDestroyed() => _toggle.Changed.Clear();

    private async Task Unlock()
    {
        _locking.SetActive(true);
        using ZMonitor.Lockable entry = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Destroyed);
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            if (_effect != null)
                await _effect.Play(ZDefine.UI_UNLOCK_ANIMATION_NAME);
            await _text.ColourTo(_oriColor, 0.3f).Unscaled().Task;
        }
        finally
        {
            SetLockedDisplay(false);
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }
}
