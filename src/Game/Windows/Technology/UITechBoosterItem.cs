/*
 * Cell of the workshop's list for one drop. UITechWindow copies it from a sample, sets the click
 * action once and calls Assign at each update, so the same cell can show new data. A click passes
 * the cell itself to the action, which reads the drop from Data.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A drop that the player's aircraft can collect, with its level.</summary>
public sealed class UITechBoosterItem : Component
{
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textLevel = null!;
    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate] private readonly UIEffectPlayer _uiEffectPlayer = null!;
    [FromTemplate] private readonly SceneObject _goUpgradeable = null!;

    private Func<UITechBoosterItem, Task>? _onClickAction;

    public ZBattleItemData? Data { get; private set; }

    public void SetOnClickAction(Func<UITechBoosterItem, Task> action) => _onClickAction = action;

    /// <summary>Sets the drop. One that has only one level can't be upgraded.</summary>
    public void Assign(ZBattleItemData data)
    {
        // Stored before the early return, so a hidden cell also holds its current data.
        Data = data;
        int level = data.GetCurLevel(), max = data.GetMaxLevel();
        // Set in both directions, because a reused cell may have been hidden by earlier data.
        Object.SetActive(max != 1);
        if (max == 1)
            return;
        _textName.Text = data.GetName(level);
        _textLevel.Text = $"{level} / {max}";
        ZUtility.SetImageAsync(_imageIcon, data.GetUpgradeDesignID(level)).Forget();
        _goUpgradeable.SetActive(ZUtility.IsBattleItemUpgradable(data));
    }

    public void PlayEffect() => _uiEffectPlayer.Play();

    /// <summary>
    /// The action is looked up at the click, so it can be set after creation. Without one the click
    /// does nothing.
    /// </summary>
    protected override void OnCreated() => _btn.Click.AddOnce(() => _onClickAction?.Invoke(this) ?? Task.CompletedTask);
}
