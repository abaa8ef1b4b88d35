/*
 * Fills the slot items of the shown level and decides which automatic and navigation buttons
 * appear. RefreshComponentInfo combines the slot counts from the design data with the components
 * installed in the aircraft's entity, then sets up the slots one by one. ShowAutoInstall is called
 * at the end of RefreshEquipDetail, with the answer to whether the level has been reached. Neither
 * keeps state of its own; both start again from Data.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// The slots of the level: common ones first, then rare, then epic.
public sealed partial class UIEquipTesselItem
{
    private const int OpenFrom = 810003756, OnOtherLevels = 810003759, ModulesOf = 810003701;

    [FromTemplate] private readonly UIComponentsItem[] _componentsItemList = null!;

    /// <summary>Whose components fit: each series has its own.</summary>
    [FromTemplate] private readonly UIText _textSlots = null!;

    [FromTemplate] private readonly UIText _textSlotCount = null!;

    /// <summary>Number of components on other levels. Each level has its own slots, and those of lower levels still count.</summary>
    [FromTemplate] private readonly UIText _textOnOtherLevels = null!;

    [FromTemplate] private readonly UIButton _btnAutoInstallComponents = null!;
    [FromTemplate] private readonly UIButton _btnAutoInstallComponentsFully = null!;

    [FromTemplate] private readonly UIButton _btnNextLevel = null!;

    private void RefreshComponentInfo()
    {
        if (Data is not { AircraftData: { Entity: { } entity } aircraft } data)
            return;
        int part = (int)data.EquipType;
        // Levels count from 1, but this lookup and the list below take level - 1. Without a row
        // the counts are zero and the slots get hidden.
        EquipmentSlot counts = ZUtility.GetAircraftEquipmentSlotCount(aircraft.DesignID, data.Level - 1, part) ?? default;
        IList<LevelSlot> levels = entity.GetParsedAirplaneSlots().SlotsOf(data.EquipType);
        // The list can be shorter than the level. Null then means that nothing is installed here.
        LevelSlot? installed = data.Level <= levels.Count ? levels[data.Level - 1] : null;
        bool isReached = data.Level <= aircraft.GetEquipmentLevel(data.EquipType);
        AircraftSlots slots = new(aircraft);
        for (int i = 0; i < _componentsItemList.Length; i++)
        {
            UIComponentsItem slot = _componentsItemList[i];
            (Rarity rarity, int place) = AircraftSlots.At(counts, i);
            slot.Object.SetActive(i < counts.Total);
            // Must precede the calls below, because the setter doesn't redraw, while
            // setItemDesignID and Assign pick the sprite and colour by rarity.
            slot.setItemRarity(i < counts.Total ? (int)rarity : 0);
            if (i >= counts.Total)
                continue;
            IList<long>? filled = installed == null ? null : AircraftSlots.ListOf(installed, rarity);
            // The place counts within its rarity. With one rare component installed, place 0 is
            // filled, and place 1 is empty because 1 < 1 fails.
            bool isFilled = place < (filled?.Count ?? 0);
            slot.setItemDesignID(isFilled ? filled![place] : -1);
            slot.Assign(!isFilled);
            // Has to follow Assign, which would overwrite the locked state.
            if (!isReached)
                slot.Locked();
            // Comes last, since the redraws before it switch the sign on for an empty slot. It
            // leaves filled and locked slots alone.
            slot.SetComponentsEnough(slots.Fillable(data.EquipType, rarity) > 0);
        }

        _textSlots.Text = LocalizationManager.Format(ModulesOf, ZUtility.GetSeriesTitle(aircraft.Design.Series));
        _textSlotCount.Text = isReached
            ? $"{aircraft.GetFilledSLotCount(data.EquipType, data.Level)} / {counts.Total}"
            : LocalizationManager.Format(OpenFrom, data.Level);
        // Skips the shown level by its index: with 2, 3 and 1 components on levels 1 to 3, level 2
        // gives 2 + 1 = 3.
        int elsewhere = levels.Where((_, i) => i != data.Level - 1).Sum(slot => slot.Common.Count + slot.Rare.Count + slot.Epic.Count);
        _textOnOtherLevels.Object.SetActive(elsewhere > 0);
        _textOnOtherLevels.Text = LocalizationManager.Format(OnOtherLevels, elsewhere);
    }

    /// <summary>
    /// Shows the buttons that fill slots automatically. The one for the whole aircraft appears only when it would fill more than this
    /// level.
    /// </summary>
    private void ShowAutoInstall(bool isReached)
    {
        if (Data?.AircraftData is not { } aircraft)
            return;
        AircraftSlots slots = new(aircraft);
        _btnAutoInstallComponents.Object.SetActive(isReached && slots.FreeAndFillable(Data.EquipType, Data.Level).Any());
        _btnAutoInstallComponentsFully.Object.SetActive(isReached
            && slots.AllFreeAndFillable().Any(slot => slot.Part != Data.EquipType || slot.Level != Data.Level));
        _btnNextLevel.Object.SetActive(isReached && Data.Level < UIHangarAircraftUpgradeWindow.EQUIP_MAX_LEVEL);
    }
}
