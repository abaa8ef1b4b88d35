/*
 * Fills the skill rows and upgrades a skill after a confirming window. A row's click goes to
 * DialogConfirmButtonUpgradeOnClick, which looks up the present and next upgrade, and its callback
 * runs traingingSkill to send the request and redraw the pilot. Skills are addressed by index
 * throughout: 0 reads SLv1, anything else SLv2.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// A pilot's two skills.
public sealed partial class UIPilotTrainItem
{
    [FromTemplate] private readonly List<UIPilotTrainSkillItem> _trainingSkillItemList = null!;

    private void RefreshSkillPage()
    {
        for (int i = 0; i < _trainingSkillItemList.Count; i++)
        {
            // A pilot may have fewer skills than the template has rows. The spare rows are hidden
            // and not assigned, since there is no design entry to read.
            bool has = i < _selectedPilot!.Design.UpgradeSkill.Count;
            _trainingSkillItemList[i].Object.SetActive(has);
            if (has)
                _trainingSkillItemList[i].Assign(i, _selectedPilot.Design.UpgradeSkill[i],
                    LevelOf(i), Entity?.Star ?? 0, !IsOuterWindowMode);
        }
    }

    /// <summary>Level of a skill; 0 when it isn't learnt and can't be upgraded.</summary>
    private int LevelOf(int skill) => (skill == 0 ? Entity?.SLv1 : Entity?.SLv2) ?? 0;

    private async Task DialogConfirmButtonUpgradeOnClick(int index)
    {
        Skillinfo track = _selectedPilot!.Design.UpgradeSkill[index];
        int level = LevelOf(index);
        if (level < 1)
            return;
        // Level 3 has its id at UpgradeID[2] and the next at UpgradeID[3]. At MaxLV there is no
        // next entry to read, so next is 0 and the window still opens to show the highest rank.
        // Below MaxLV, an id under 1 means there is no upgrade to offer.
        bool isMax = level >= track.MaxLV;
        long id = track.UpgradeID[level - 1], next = isMax ? 0 : track.UpgradeID[level];
        if (!isMax && next < 1)
            return;
        await UIWindowManager.Instance!.OpenWindow<UILevelUpConfirmWindow>(window =>
        {
            window.Show(index, level, id, level + 1, next, Entity!.Star);
            window.showOfferItemArray(ZUtility.GetGiveCostOwnedItem(ZUtility.GetGiveCost(id)));
            window.setTitle(LocalizationManager.Get(ZDefine.LOCALIZATION_SKILL_UPGRADE_TITLE));
            window.showMessage(true, LocalizationManager.Get(ZDefine.LOCALIZATION_SKILL_UPGRADE_MESSAGE_TITLE),
                LocalizationManager.Get(ZDefine.LOCALIZATION_SKILL_UPGRADE_MESSAGE_CONTENT));
            window.showMaxLevel(isMax, LocalizationManager.Get(ZDefine.LOCALIZATION_MAX_RANK));
            window.SetOnClickAction(skill => traingingSkill((int)skill).Forget());
        });
    }

    private async Task traingingSkill(int index)
    {
        if (!(await ZClient.Instance!.WingmanSkillUpgrade(Entity!.SerialNumber, index)).Succeed() || !this.Exists())
            return;
        AudioManager.PlaySound("levelup");
        // The rows are refilled with the new level before the effect plays on one of them.
        Refresh();
        _trainingSkillItemList[index].PlayEffect();
        new ZentorEventPlayerInfoArgs().SendEvent();
        new ZentorEventTrainingPilotTrainedArgs().SendEvent();
    }
}
