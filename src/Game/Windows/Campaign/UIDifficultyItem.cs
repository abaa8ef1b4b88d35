using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>One of the difficulties of a chapter. What covers a locked one says how it opens.</summary>
public sealed class UIDifficultyItem : Component
{
    private static readonly Colour _grey = new(0.5f, 0.5f, 0.5f);

    [FromTemplate] private readonly UIText _text = null!;
    [FromTemplate] private readonly UIToggle _toggle = null!;
    [FromTemplate] private readonly SceneObject _locking = null!;

    /// <summary>Has the timeline "unlock".</summary>
    [FromTemplate(Optional = true)] private readonly TimelineController? _effect = null;

    private Colour _oriColor = Colour.White;

    public bool Selected => _toggle.IsOn;

    public void Select() => _toggle.IsOn = true;

    public void AddOnValueChange(Action<bool> listener) => _toggle.Changed.Add(listener);

    public void RemoveOnValueChange(Action<bool> listener) => _toggle.Changed.Remove(listener);

    public void SetLocked(bool isLocked, bool animate)
    {
        if (animate && !isLocked)
            Unlock().Forget(nameof(Unlock));
        else
            SetLockedDisplay(isLocked);
    }

    public void SetLockedDisplay(bool isLocked)
    {
        _locking.SetActive(isLocked);
        _text.Colour = isLocked ? _grey : _oriColor;
    }

    [BoundInTemplate]
    public void OnLockingClicked() => ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_COMPLETE_PREV_DIFFICULTY), showIcon: true);

    protected override void OnCreated() => _oriColor = _text.Colour;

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
