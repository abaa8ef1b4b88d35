/*
 * Cell of the workshop's list for one piece of special equipment. A piece without an Entity is not
 * owned yet and appears locked. UITechWindow compares the Data of the last Assign with the new
 * piece to notice an unlocking, so Assign must wait until that animation has played.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Special equipment with its level, or the technology level that unlocks it.</summary>
public sealed class UITechSpEquipItem : Component
{
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textLevel = null!;
    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate] private readonly SceneObject _goLock = null!;
    [FromTemplate] private readonly UIText _textUnLockHint = null!;
    [FromTemplate] private readonly UIEffectPlayer _uiEffectPlayer = null!;
    [FromTemplate] private readonly SceneObject _goUpgradeable = null!;

    private Func<UITechSpEquipItem, Task>? _onClickAction;

    public ZSpEquipData? Data { get; private set; }

    public void SetOnClickAction(Func<UITechSpEquipItem, Task> action) => _onClickAction = action;

    public void Assign(ZSpEquipData data)
    {
        Data = data;
        // A locked piece has no level of its own; level 1 supplies its name and icon.
        int level = data.Entity?.Lv ?? 1;
        bool locked = data.Entity == null;
        _textName.Text = data.GetName(level);
        // For example "3 / 10" for an owned piece at level 3 of 10.
        _textLevel.Text = locked ? "- / -" : $"{level} / {data.GetMaxLevel()}";
        ZUtility.SetImageAsync(_imageIcon, data.GetUpgradeDesignID(level)).Forget();
        _goLock.SetActive(locked);
        _textUnLockHint.Object.SetActive(locked);
        // Written for owned pieces too, but the line above hides it for them.
        _textUnLockHint.Text = data.GetLockHint();
        _goUpgradeable.SetActive(ZUtility.IsSpEquipUpgradable(data));
    }

    public void PlayEffect() => _uiEffectPlayer.Play();

    /// <summary>
    /// The action is looked up at the click, so the window can set it after the cell was created.
    /// </summary>
    protected override void OnCreated() => _btn.Click.AddOnce(() => _onClickAction?.Invoke(this) ?? Task.CompletedTask);
}
