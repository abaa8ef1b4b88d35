/*
 * Draws one skill as a card and hands taps to the owner of the list. Assign keeps the skill and
 * the lock state that the owner has worked out, and the owner's tap handler reads both back
 * through Data and IsSkillLocked. The card doesn't watch for changes, so Assign has to be called
 * again when level, rank or stock change.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A skill of the leader, or the rank that unlocks it.</summary>
public sealed class UILeaderTrainSkillItem : Component
{
    private const int FromRank = 810070081;

    [FromTemplate] private readonly UIButton _button = null!;
    [FromTemplate] private readonly UIText _textSkillName = null!;
    [FromTemplate] private readonly UIText _textCurrentLevel = null!;
    [FromTemplate] private readonly SceneObject _skillLocked = null!;
    [FromTemplate] private readonly UIText _textSkillLocked = null!;
    [FromTemplate] private readonly SceneObject _skillSelected = null!;
    [FromTemplate] private readonly SceneObject _skillUpgraded = null!;
    [FromTemplate] private readonly UIImage _skillImage = null!;
    [FromTemplate] private readonly UIEffectPlayer _uiEffectPlayer = null!;

    private Func<UILeaderTrainSkillItem, Task>? _onClickAction;

    public ZSkillData? Data { get; private set; }

    public bool IsSkillLocked { get; private set; }

    public void SetOnClickAction(Func<UILeaderTrainSkillItem, Task> action) => _onClickAction = action;

    public void Assign(ZSkillData skill, bool isLocked)
    {
        Data = skill;
        IsSkillLocked = isLocked;
        // A skill without an entity is drawn as level 1, so that its name and picture can still be
        // looked up.
        int level = skill.Entity?.Lv ?? 1, max = skill.GetMaxLevel();
        _textSkillName.Text = skill.GetName(level);
        _textCurrentLevel.Text = isLocked ? "" : $"{level} / {max}";
        _skillLocked.SetActive(isLocked);
        _textSkillLocked.Text = LocalizationManager.Format(FromRank, ZUtility.GetCurrentRankName(skill.UnlockCommissionLevel));
        // Needs an unlocked skill below its top level and enough items for the current level's
        // row; at 5 / 5 the mark stays hidden whatever the player owns.
        _skillUpgraded.SetActive(!isLocked && level < max && ZUtility.IsUpgradeConsumedItemEnough(skill.GetUpgradeDesignID(level)));
        ZUtility.SetImageAsync(_skillImage, skill.GetUpgradeDesignID(level)).Forget();
    }

    /// <summary>Shows or hides the frame of the card that was tapped last.</summary>
    public void Select(bool selected) => _skillSelected.SetActive(selected);

    public void setEffectPlay() => _uiEffectPlayer.Play();

    protected override void OnCreated() => _button.Click.AddOnce(() => _onClickAction?.Invoke(this) ?? Task.CompletedTask);
}
