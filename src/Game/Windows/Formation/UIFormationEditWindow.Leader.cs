/*
 * Fills the lists of special equipment and skills and handles clicks on their cards. A click
 * changes only _result, then calls ShowSpEquip or ShowSkills with load false, which derives the
 * marks and the info panel again from _result. With load true these methods first build the cards.
 * Both skill pages share one adapter, and IsSkillA decides which of the two skills is edited.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Lists of the leader's equipment and skills. Locked ones tell how to unlock them.
public sealed partial class UIFormationEditWindow
{
    [FromTemplate] private readonly UISpEquipInfo _spEquipInfo = null!;
    [FromTemplate] private readonly UISpEquipTesselGridAdapter _spEquipAdapter = null!;
    [FromTemplate] private readonly UISkillInfo _skillInfo = null!;
    [FromTemplate] private readonly UISkillTesselGridAdapter _skillAdapter = null!;

    private const int FirstSkill = 810005507, SecondSkill = 810005508;

    private bool IsSkillA => _pageType == UIPageType.SkillA;

    private void ShowSpEquip(bool load)
    {
        if (load)
        {
            List<ZSpEquipGridItemData> items = [.. ZUtility.GetAllSpEquipData()
                .OrderBy(piece => piece.UnlockLevel).ThenBy(piece => piece.DesignID)
                .Select(piece => new ZSpEquipGridItemData { Data = piece, OnClick = SpEquipItemOnClick })];
            // The empty card is offered only if nothing is selected at loading. A list that was
            // loaded with a piece selected lets the player exchange that piece but not take it
            // off.
            if (_result.SelectedSpEquip == 0)
                items.Insert(0, new ZSpEquipGridItemData { OnClick = SpEquipItemOnClick });
            _spEquipAdapter.SetNewData(items);
        }

        // Items with data but no entity match neither branch and keep their marks. If the place
        // came with piece 7 and the player picks 9, then 9 is selected and 7 is shown as equipped
        // under its user's name.
        foreach (ZSpEquipGridItemData item in _spEquipAdapter.Data)
            if (item.Data?.Entity is { } entity)
            {
                item.IsSelected = entity.SerialNumber == _result.SelectedSpEquip;
                item.IsEquipped = !item.IsSelected && entity.SerialNumber == _cmd.UsingSpEquip.ID;
                item.UserName = _cmd.UsingSpEquip.UserName;
            }
            else if (item.Data == null)
            {
                item.IsSelected = _result.SelectedSpEquip == 0;
            }

        // Comes after the marking, because the position to scroll to is that of the selected card.
        if (load)
        {
            _spEquipAdapter.ResetItems();
            ScrollTo(_spEquipAdapter, _spEquipAdapter.Data.FindIndex(item => item.IsSelected)).Forget();
        }

        _spEquipAdapter.RefreshItems();
        _spEquipInfo.Assign(_spEquipAdapter.Data.Find(item => item.IsSelected)?.Data);
    }

    private void ShowSkills(bool load)
    {
        if (load)
        {
            Action<ZSkillGridItemData> choose = item => SkillItemOnClick(item).Forget();
            _skillAdapter.SetNewData(
            [
                new ZSkillGridItemData { OnClick = choose },
                .. ZUtility.GetAllSkillData().OrderBy(skill => skill.UnlockCommissionLevel).ThenBy(skill => skill.DesignID)
                    .Select(skill => new ZSkillGridItemData { Data = skill, OnClick = choose }),
            ]);
        }

        (long own, long other) = IsSkillA
            ? (_result.SelectedSkillA, _result.SelectedSkillB)
            : (_result.SelectedSkillB, _result.SelectedSkillA);
        // When the first skill is edited with 11 in it and 12 in the second, 11 is selected and 12
        // is equipped, labelled with the second skill's name. The label is set on each owned
        // skill, even if it isn't equipped.
        foreach (ZSkillGridItemData item in _skillAdapter.Data)
            if (item.Data?.Entity is { } entity)
            {
                item.IsSelected = entity.SerialNumber == own;
                item.IsEquipped = !item.IsSelected && entity.SerialNumber == other;
                item.UserName = LocalizationManager.Get(IsSkillA ? SecondSkill : FirstSkill);
            }
            else if (item.Data == null)
            {
                item.IsSelected = own == 0;
            }

        if (load)
            _skillAdapter.ResetItems();
        _skillAdapter.RefreshItems();
        _skillInfo.Assign(_skillAdapter.Data.Find(item => item.IsSelected)?.Data);
    }

    private void SpEquipItemOnClick(ZSpEquipGridItemData item)
    {
        // The empty card has no data, so it passes this check and sets the selection to 0.
        if (item.Data is { Unlocked: false } locked)
        {
            Explain(ZDefine.LOCALIZATION_UNLOCK_HINT_TECH_LEVEL, locked.UnlockLevel);
            return;
        }

        _result.SelectedSpEquip = item.Data?.Entity?.SerialNumber ?? 0;
        ShowSpEquip(load: false);
    }

    private async Task SkillItemOnClick(ZSkillGridItemData item)
    {
        if (item.Data is { Unlocked: false } locked)
        {
            Explain(ZDefine.LOCALIZATION_LEADER_TRAINING_SKILL_REQUIRED_RANK,
                ZContentManager.Assets.GetCommission(locked.UnlockCommissionLevel).Name);
            return;
        }

        // The player is asked before a skill is taken from the other slot; refusing leaves both
        // slots as they are.
        if (item.IsEquipped && !await MaySwap())
            return;
        long skill = item.Data?.Entity?.SerialNumber ?? 0;
        // A skill can fill only one slot, so taking it from the other empties that one; the two
        // aren't exchanged. With 11 and 12 chosen, picking 12 for the first slot gives 12 and 0,
        // and 11 is in neither.
        bool moves = skill != 0 && skill == (IsSkillA ? _result.SelectedSkillB : _result.SelectedSkillA);
        if (IsSkillA)
        {
            _result.SelectedSkillA = skill;
            if (moves)
                _result.SelectedSkillB = 0;
        }
        else
        {
            _result.SelectedSkillB = skill;
            if (moves)
                _result.SelectedSkillA = 0;
        }

        ShowSkills(load: false);
    }

    private static void Explain(int text, object value) =>
        ZUtility.ShowFloatingWindow(LocalizationManager.Format(text, value), true);
}
