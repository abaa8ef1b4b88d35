/*
 * Compares a pilot's present star with the next one: stars, highest level and one skill's texts.
 * Assign takes the star from the pilot's entity and lets FindChange pick the skill, then either
 * fills both skill columns or shows the notice that nothing changes. FindChange looks at the
 * skills in order and stops at the first whose text differs, so a second changed skill isn't
 * shown.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Shows what a pilot's next star changes: a skill before and after, with the new parts in colour.</summary>
public sealed class UIPilotStarPreviewWindow : UIGenericWindow
{
    private const string NewWords = "#ffca4c";

    [FromTemplate] private readonly SceneObject _goSkillUpgradeInfoRoot = null!;
    [FromTemplate] private readonly SceneObject _goNothingChanges = null!;
    [FromTemplate] private readonly UIImage _imageSkillBefore = null!;
    [FromTemplate] private readonly UIText _textSkillLevelBefore = null!;
    [FromTemplate] private readonly UIText _textSkillNameBefore = null!;
    [FromTemplate] private readonly UIText _textSkillDescBefore = null!;
    [FromTemplate] private readonly UIImage _imageSkillAfter = null!;
    [FromTemplate] private readonly UIText _textSkillLevelAfter = null!;
    [FromTemplate] private readonly UIText _textSkillNameAfter = null!;
    [FromTemplate] private readonly UIText _textSkillDescAfter = null!;
    [FromTemplate] private readonly UIRarity _starsBefore = null!;
    [FromTemplate] private readonly UIRarity _starsAfter = null!;
    [FromTemplate] private readonly UIText _textLevelBefore = null!;
    [FromTemplate] private readonly UIText _textLevelAfter = null!;
    [FromTemplate] private readonly UIButton _btnClose = null!;

    public void Assign(ZPilotData pilot)
    {
        // Only a pilot who has joined has a star to count from. Without an entity this throws
        // before anything is drawn.
        WingmanEntity entity = pilot.Entity ?? throw new ArgumentException($"pilot {pilot.DesignID} has not joined");
        int star = entity.Star;
        _starsBefore.Rarity = star;
        _starsAfter.Rarity = star + 1;
        Design.GameConfig config = ZentorDocument.Instance!.GameConfigs;
        _textLevelBefore.Text = $"{config.GetPilotLevelMax(star)}";
        _textLevelAfter.Text = $"{config.GetPilotLevelMax(star + 1)}";
        (long id, int level) = FindChange(pilot.Design, entity, star);
        // FindChange returns default, so an id of 0, when no skill changes. One of the two roots
        // is active at a time, and the skill fields are left unfilled in that case.
        _goSkillUpgradeInfoRoot.SetActive(id != 0);
        _goNothingChanges.SetActive(id == 0);
        if (id == 0)
            return;
        ZUtility.SetImageAsync(_imageSkillBefore, id).Forget();
        ZUtility.SetImageAsync(_imageSkillAfter, id).Forget();
        // A star changes a skill's text and not its level, so both columns show the same level.
        _textSkillLevelBefore.Text = _textSkillLevelAfter.Text = $"Lv. {level}";
        _textSkillNameBefore.Text = ZUtility.GetUpgradePilotSkillName(id, star, true, "");
        _textSkillDescBefore.Text = ZUtility.GetUpgradePilotSkillDesc(id, star, true, "");
        _textSkillNameAfter.Text = ZUtility.GetUpgradePilotSkillName(id, star + 1, true, NewWords);
        _textSkillDescAfter.Text = ZUtility.GetUpgradePilotSkillDesc(id, star + 1, true, NewWords);
    }

    protected override void OnWindowAwake() => _btnClose.Click.Add(Close);

    /// <summary>The first learnt skill whose text changes with one more star.</summary>
    private static (long Upgrade, int Level) FindChange(Wingman design, WingmanEntity entity, int star)
    {
        for (int i = 0; i < design.UpgradeSkill.Count; i++)
        {
            // The entity has only two skill levels, SLv1 and SLv2. A third entry would be read
            // with SLv2 below, so it is logged and skipped.
            if (i >= 2)
            {
                Log.Error($"Unexpected length({i + 1}) in upgrade skill detected");
                continue;
            }

            int level = i == 0 ? entity.SLv1 : entity.SLv2;
            // Levels start at 1 and the list at 0, so level 3 reads UpgradeID[2]. The bounds come
            // first because level 0, a skill not learnt, would read index -1. The var pattern
            // matches any value and only names the id.
            if (level > 0 && level <= design.UpgradeSkill[i].UpgradeID.Count && design.UpgradeSkill[i].UpgradeID[level - 1] is var id
                && ZUtility.IsUpgradePilotSkillContentChanged(id, star, star + 1))
            {
                return (id, level);
            }
        }

        return default;
    }
}
