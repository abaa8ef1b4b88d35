/*
 * Fills the skill list of the training window, runs upgrades and plays unlock animations.
 * InitSkillArea makes a card for each skill in the design data, and RefreshSkillArea then assigns
 * skills to those cards by position, so it shows nothing before the cards exist. A tap goes
 * through traingingSkill and the confirm window to updateSkillToServer. A pending number in
 * SaveManager keeps a skill locked until CheckUnlockedCommissionUpgradeSkill has cleared it and
 * refreshed the list.
 */
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// The leader's skills, which ranks unlock.
public sealed partial class UILeaderTraining
{
    [FromTemplate] private readonly UIScrollView _skills = null!;

    /// <summary>Inactive sample of a card.</summary>
    [FromTemplate] private readonly UILeaderTrainSkillItem _scrollViewPrefab = null!;

    private readonly List<UILeaderTrainSkillItem> _SkillEnhancementArray = [];
    private bool _IsCommissionChanged;

    /// <summary>
    /// The saved number is 0 when nothing is pending; otherwise it is the value handed to the
    /// unlock window.
    /// </summary>
    private static string PendingKey(long skill) => $"{ZDefine.KEY_LEADER_SKILL_UNLOCKED}.{skill}";

    private void InitSkillArea()
    {
        foreach (long id in ZentorDocument.Instance!.PlayerSkills.Keys)
        {
            UILeaderTrainSkillItem card = _scrollViewPrefab.Copy();
            card.Object.Name = $"Skill_{id}";
            card.Object.SetActive(true);
            card.SetOnClickAction(traingingSkill);
            _SkillEnhancementArray.Add(card);
        }
    }

    /// <summary>
    /// Lists the player's skills, then the others by their rank. After a promotion the new skill is shown as locked until its animation has
    /// played.
    /// </summary>
    private void RefreshSkillArea()
    {
        if (!Object.ActiveSelf)
            return;
        // Unlocked skills get key 0 and locked ones at least 1, so a locked skill with unlock rank
        // 0 still comes after them. OrderBy is stable: locked skills of ranks 0, 3 and 1 get keys
        // 1, 3 and 1, and the two with key 1 keep their order.
        ZSkillData[] skills = [.. ZUtility.GetAllSkillData()
            .OrderBy(skill => IsLocked(skill) ? Math.Max(skill.UnlockCommissionLevel, 1) : 0)];
        // Cards are reused by position, so a card may hold another skill after an unlock.
        for (int i = 0; i < skills.Length && i < _SkillEnhancementArray.Count; i++)
            _SkillEnhancementArray[i].Assign(skills[i], IsLocked(skills[i]));

        static bool IsLocked(ZSkillData skill) =>
            skill.Entity == null || Player.Commission < skill.UnlockCommissionLevel || SaveManager.GetInt(PendingKey(skill.DesignID)) != 0;
    }

    private async Task traingingSkill(UILeaderTrainSkillItem card)
    {
        foreach (UILeaderTrainSkillItem other in _SkillEnhancementArray)
            other.Select(other == card);
        ZSkillData skill = card.Data!;
        int level = skill.Entity?.Lv ?? 1, max = skill.GetMaxLevel();
        long id = skill.GetUpgradeDesignID(level), next = level < max ? skill.GetUpgradeDesignID(level + 1) : 0;
        // Without a row for the next level there is nothing to offer. Locked skills and those at
        // the top still open the window, which then tells the reason.
        if (!card.IsSkillLocked && level < max && next <= 0)
            return;
        await UIWindowManager.Instance!.OpenWindow<UILevelUpConfirmWindow>(window =>
        {
            // Show has to come first, because it clears the action and resets the tips. The
            // identity can be 0, since the action below ignores it and uses the captured card.
            window.Show(0, level, id, level + 1, next);
            window.setTitle(LocalizationManager.Get(ZDefine.LOCALIZATION_SKILL_UPGRADE_TITLE));
            window.showOfferItemArray(card.IsSkillLocked ? null : ZUtility.GetGiveCostOwnedItem(ZUtility.GetGiveCost(id)));
            window.showMessage(!card.IsSkillLocked, LocalizationManager.Get(ZDefine.LOCALIZATION_SKILL_UPGRADE_MESSAGE_TITLE),
                LocalizationManager.Get(ZDefine.LOCALIZATION_SKILL_UPGRADE_MESSAGE_CONTENT));
            // Comes after the price and the message, because at the top level showMaxLevel hides
            // both again.
            if (card.IsSkillLocked)
                window.showMaxLevel(true, LocalizationManager.Format(ZDefine.LOCALIZATION_LEADER_TRAINING_SKILL_REQUIRED_RANK,
                    ZUtility.GetCurrentRankName(skill.UnlockCommissionLevel)));
            else
                window.showMaxLevel(level >= max, LocalizationManager.Get(ZDefine.LOCALIZATION_MAX_RANK));
            // An unlocked skill has an entity, as IsLocked counts a missing one as locked.
            if (!card.IsSkillLocked)
                window.SetOnClickAction(_ => updateSkillToServer(card, skill.Entity!.SerialNumber).Forget());
        });
    }

    private async Task updateSkillToServer(UILeaderTrainSkillItem card, long skill)
    {
        if (!(await ZClient.Instance!.SkillUpgrade(skill)).Succeed() || !this.Exists())
            return;
        AudioManager.PlaySound("levelup");
        RefreshSkillArea();
        card.setEffectPlay();
        new ZentorEventPlayerInfoArgs().SendEvent();
        new ZentorEventPlayerTrainingSkillArgs().SendEvent();
    }

    /// <summary>Plays the animations of skills that were unlocked by promotions.</summary>
    private async Task CheckUnlockedCommissionUpgradeSkill()
    {
        foreach (long skill in ZentorDocument.Instance!.PlayerSkills.Keys)
        {
            long upgrade = SaveManager.GetInt(PendingKey(skill));
            if (upgrade == 0)
                continue;
            SaveManager.SetInt(PendingKey(skill), 0); // saved first, so that the animation isn't repeated, even after an error
            UIEquipmentSkillUnlockedWindow? window =
                await UIWindowManager.Instance!.OpenWindow<UIEquipmentSkillUnlockedWindow>(opened => opened.Assign(upgrade));
            if (window == null)
                continue;
            window.PlayTimelineEffect();
            // Waiting here plays several unlocks one after another, and each card opens only when
            // its own animation has ended.
            await window.WaitFinish();
            if (!this.Exists())
                return;
            new ZentorEventLeaderTrainingSkillUnlockArgs().SendEvent();
            RefreshSkillArea();
        }
    }
}
