using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Asks before a skill is upgraded, and shows it before and after.</summary>
public sealed class UIPilotTrainSkillConfirm : TrainConfirmPanel
{
    [FromTemplate] private readonly UIImage _skillOriginalImage = null!;
    [FromTemplate] private readonly UIText _skillOriginalLevel = null!;
    [FromTemplate] private readonly UIText _skillOriginalName = null!;
    [FromTemplate] private readonly UIText _skillOriginalDescription = null!;
    [FromTemplate] private readonly UIText _skillOriginalDescription2 = null!;
    [FromTemplate] private readonly SceneObject _goNew = null!;
    [FromTemplate] private readonly UIImage _skillNewImage = null!;
    [FromTemplate] private readonly UIText _skillNewLevel = null!;
    [FromTemplate] private readonly UIText _skillNewName = null!;
    [FromTemplate] private readonly UIText _skillNewDescription = null!;
    [FromTemplate] private readonly UIText _skillNewDescription2 = null!;

    private Action<long>? _onClickAction;
    private long _SkillIndex;

    /// <param name="skillIndex">Passed to the confirming action.</param>
    /// <param name="skillID">Upgrade row of the current level; 0 for none. The same for <paramref name="skillNextID"/>.</param>
    /// <param name="skillLevel">From 0.</param>
    public void Show(long skillIndex, long skillID, int skillLevel, long skillNextID)
    {
        _SkillIndex = skillIndex;
        Fill(skillID, skillLevel + 1,
            _skillOriginalImage, _skillOriginalLevel, _skillOriginalName, _skillOriginalDescription, _skillOriginalDescription2);
        _goNew.SetActive(skillNextID != 0);
        if (skillNextID != 0)
            Fill(skillNextID, skillLevel + 2, _skillNewImage, _skillNewLevel, _skillNewName, _skillNewDescription, _skillNewDescription2);
        ZoomIn();
    }

    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    protected override void Confirm() => _onClickAction?.Invoke(_SkillIndex);

    private static void Fill(long upgrade, int level, UIImage picture, UIText levelText, UIText name, UIText line, UIText figures)
    {
        ZUpgradeContent content = ZContentManager.Assets.GetUpgrade(upgrade);
        levelText.Text = $"Lv{level}";
        name.Text = content.Name;
        line.Text = content.Description;
        figures.Text = SkillFigures.Describe(upgrade, -1);
        ZUtility.SetImageAsync(picture, upgrade).Forget();
    }
}
