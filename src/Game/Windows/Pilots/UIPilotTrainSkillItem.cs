using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>One of a pilot's two skills, with its current and highest level.</summary>
public sealed class UIPilotTrainSkillItem : Component
{
    [FromTemplate] private readonly UIButton _buttonUpgrade = null!;
    [FromTemplate] private readonly SceneObject _skillUpgraded = null!;
    [FromTemplate] private readonly SceneObject _goMaximum = null!;
    [FromTemplate] private readonly UIText _textCurrentLevel = null!;
    [FromTemplate] private readonly UIText _textMaxLevel = null!;
    [FromTemplate] private readonly UIImage _skillImage = null!;
    [FromTemplate] private readonly UIText _textSkillName = null!;
    [FromTemplate] private readonly UIText _textSkillDescription1 = null!;
    [FromTemplate] private readonly UIText _textFigures = null!;
    [FromTemplate] private readonly UIEffectPlayer _uiEffectPlayer = null!;

    private Func<int, Task>? _onClickAction;
    private int _skillIndex;

    public void SetOnClickAction(Func<int, Task> action) => _onClickAction = action;

    /// <param name="level">Level of the skill; 0 when it isn't learnt.</param>
    /// <param name="star">Stars of the pilot, which change the skill's text.</param>
    public void Assign(int index, Skillinfo track, int level, int star, bool canUpgrade)
    {
        _skillIndex = index;
        long id = track.UpgradeID[Math.Max(level - 1, 0)];
        bool isMax = level >= track.MaxLV;
        _textCurrentLevel.Text = $"{Math.Max(level, 1)}";
        _textMaxLevel.Text = $"/ {track.MaxLV}";
        _textSkillName.Text = ZUtility.GetUpgradePilotSkillName(id, star, false, "");
        _textSkillDescription1.Text = ZUtility.GetUpgradePilotSkillDesc(id, star, false, "");
        _textFigures.Text = SkillFigures.Describe(id, star);
        ZUtility.SetImageAsync(_skillImage, id).Forget();
        _buttonUpgrade.Object.SetActive(canUpgrade && level > 0 && !isMax);
        _goMaximum.SetActive(isMax);
        _skillUpgraded.SetActive(!isMax && ZUtility.IsUpgradeConsumedItemEnough(id));
    }

    public void PlayEffect() => _uiEffectPlayer.Play();

    protected override void OnCreated() => _buttonUpgrade.Click.AddOnce(() => _onClickAction?.Invoke(_skillIndex) ?? Task.CompletedTask);
}
