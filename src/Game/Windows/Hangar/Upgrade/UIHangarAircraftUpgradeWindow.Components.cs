/*
 * Handles taps on component slots and the two automatic fill buttons of the upgrade window. A tap
 * opens a question window that gets the slot's index and calls InstallSlotIn or RemoveSlotOut with
 * it; the index refers to the list stored in _componentsItemList by the last tap, so that list
 * must be stored before a question opens. The server requests follow, and after a success
 * EquipSlotInfoChanged redraws the window. Automatic filling skips the questions and runs through
 * InstallAll, which sends requests until no fillable slot is found or one fails.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Windows;

// Installs and removes components.
public sealed partial class UIHangarAircraftUpgradeWindow
{
    /// <summary>
    /// SavedTitle and SavedMessage go to the window that shows the components after a removal;
    /// FittedInto formats one line per part in the summary after filling.
    /// </summary>
    private const long
        SavedTitle = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_PRE_DECOMPOSE_TITLE,
        SavedMessage = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_PRE_DECOMPOSE_CONTENT,
        FittedInto = 810003757;

    /// <summary>Slots of the level on which a slot was tapped last.</summary>
    private UIComponentsItem[] _componentsItemList = [];

    public void ButtonCompontentsOnClick(int index, UIComponentsItem[] componentItemList)
    {
        // Stored before any question opens, because the answer brings back just an index into this
        // list.
        _componentsItemList = componentItemList;
        UIComponentsItem slot = componentItemList[index];
        var rarity = (Rarity)slot.getItemRarity();
        AircraftSlots slots = new(_aircraftData);
        switch (slot.getItemType())
        {
            case UIComponentsItem.ComponentsType.INSTALLATION:
                AskToRemove(index, slot, rarity, slots.Required);
                break;
            case UIComponentsItem.ComponentsType.EMPTY_SLOT:
                long component = slots.ComponentOf(_curViewingEquipType, rarity);
                ZItemData? owned = slots.Owned(component);
                // The stack may be missing altogether, which counts as 0. With 3 required, 2 owned
                // opens the shortage window and 3 owned leads to the install question.
                if (owned == null || owned.Count < slots.Required)
                    ZUtility.Open<UIHangarAircraftUpgradeComponentNotEnoughWindow>(window =>
                    {
                        window.Assign(component, owned?.Count ?? 0, slots.Required, _aircraftData.Design.Tier);
                        window.SetOnClickAction(null);
                    });
                else
                    AskToInstall(index, slot, rarity, owned, slots.Required);
                break;
        }
    }

    public void InstallSlotIn(long index) => ServerInstallComponent((int)index).Forget();

    public void RemoveSlotOut(long index) => ServerRemoveComponent((int)index).Forget();

    /// <summary>Fills the slots of the selected level.</summary>
    public Task ButtonAutoInstallCompontentsOnClick(UIComponentsItem[] componentsItemList)
    {
        _componentsItemList = componentsItemList;
        // These slots belong to the level on display, so their effects can be seen and no text
        // summary is needed.
        return InstallAll(slots => slots.FreeAndFillable(_curViewingEquipType, _curViewingEquipLv), playEffect: true);
    }

    /// <summary>Fills the slots of all parts and levels that are reached.</summary>
    public Task ButtonAutoInstallCompontentsFullyOnClick(UIComponentsItem[] componentsItemList)
    {
        _componentsItemList = componentsItemList;
        // The selected level first.
        return InstallAll(
            slots => slots.FreeAndFillable(_curViewingEquipType, _curViewingEquipLv).Concat(slots.AllFreeAndFillable()), playEffect: false);
    }

    private void AskToRemove(int index, UIComponentsItem slot, Rarity rarity, long required)
    {
        // The flag false selects the prices here, while ValueWith passes true for the bonuses. A
        // missing entry counts as zero.
        EquipmentSlotBonus prices =
            ZUtility.GetAircraftEquipmentSlotBonus(_aircraftData.DesignID, (long)_curViewingEquipType, false) ?? default;
        double now = ValueOf(_curViewingEquipType), without = ValueWith(rarity, -1);
        // The decimals are chosen once from the current value, so that the numbers in the window
        // are written alike.
        int places = PartFigures.PlacesOf(_curViewingEquipType, now);
        ZUtility.Open<UIHangarAircraftUpgradeComponentRemoveWindow>(window =>
        {
            window.Assign(index, (int)AircraftSlots.Of(prices, rarity), required, slot.getItemDesignID());
            // Shows the value now, then the value without the component together with the growth
            // from there to now, which is what the player gives up.
            window.ShowGain(UIEquipTesselItem.UnitOf(_curViewingEquipType), PartFigures.Write(now, places),
                PartFigures.WriteGrowth(without, PartFigures.Growth(without, now, places), places));
            window.SetOnClickAction(RemoveSlotOut);
        });
    }

    private void AskToInstall(int index, UIComponentsItem slot, Rarity rarity, ZItemData owned, long required)
    {
        double basic = ValueOf(_curViewingEquipType), with = ValueWith(rarity, 1);
        int places = PartFigures.PlacesOf(_curViewingEquipType, basic);
        // ServerInstallComponent reads this serial number back from the slot after the player
        // confirms, so it has to be set before the window opens.
        slot.setItemCoreID(owned.Entity!.SerialNumber);
        ZUtility.Open<UIHangarAircraftUpgradeComponentInstallWindow>(window =>
        {
            window.Assign(index, owned.DesignID, PartFigures.Round(basic, places), 0,
                PartFigures.Growth(basic, with, places), owned.Count, required, places > 0);
            window.SetOnClickAction(InstallSlotIn);
        });
    }

    /// <summary>Level of the fire control, which only makes weapons faster.</summary>
    private int FireControl => _aircraftData.GetEquipmentLevel(Kind.EAirplaneEquipmentType_FireControl);

    /// <summary>
    /// Uses the level that the part really has, not the level being viewed.
    /// </summary>
    private double ValueOf(Kind part) =>
        _aircraftData.GetEquipmentValueOrDPS(part, _aircraftData.GetEquipmentLevel(part), FireControl, false, out _);

    /// <summary>The part's value with one more or one less component of this rarity.</summary>
    private double ValueWith(Rarity rarity, int more)
    {
        EquipmentSlotBonus bonus =
            ZUtility.GetAircraftEquipmentSlotBonus(_aircraftData.DesignID, (long)_curViewingEquipType, true) ?? default;
        // The sign of more turns the bonus into a gain or a loss: with a bonus of 5, more = -1
        // passes -5.
        return _aircraftData.GetEquipmentValueWith(_curViewingEquipType, FireControl, more * AircraftSlots.Of(bonus, rarity));
    }

    /// <summary>Fills the first free slot of the rarity, whichever was tapped.</summary>
    private async Task ServerInstallComponent(int index)
    {
        UIComponentsItem slot = _componentsItemList[index];
        // Chosen before the request, because another tap may replace _componentsItemList during
        // the wait. First throws if the rarity has no empty slot; the tapped slot itself meets the
        // condition as long as it is still empty.
        UIComponentsItem filled = _componentsItemList.First(other =>
            other.getItemRarity() == slot.getItemRarity() && other.getItemType() == UIComponentsItem.ComponentsType.EMPTY_SLOT);
        // The request names the stack, part and level but no slot position.
        NetAirplaneSlotInAck ack = await ZClient.Instance!.AirplaneSlotIn(
            _aircraftData.Entity!.SerialNumber, slot.getItemCoreID(), _curViewingEquipType, _curViewingEquipLv);
        if (!ack.Succeed())
            return;
        filled.PlayEffect();
        EquipSlotInfoChanged();
    }

    /// <summary>Removes the last component of the rarity, whichever was tapped, because they are all equal.</summary>
    private async Task ServerRemoveComponent(int index)
    {
        UIComponentsItem slot = _componentsItemList[index];
        int rarity = slot.getItemRarity();
        // Read before the request, because the refresh after it may redraw the slot without its
        // component, and the reward window still needs the ID.
        long component = slot.getItemDesignID();
        // A zero-based position among the installed components of this rarity: with 3 installed, 2
        // is sent.
        int last = _componentsItemList.Count(other =>
            other.getItemRarity() == rarity && other.getItemType() == UIComponentsItem.ComponentsType.INSTALLATION) - 1;
        NetAirplaneSlotOutAck ack = await ZClient.Instance!.AirplaneSlotOut(
            _aircraftData.Entity!.SerialNumber, _curViewingEquipType, _curViewingEquipLv, rarity, last);
        if (!ack.Succeed())
            return;
        EquipSlotInfoChanged();
        using ZMonitor.Lockable screen = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        // Shown while the full-screen lock is held, so other effects that wait for the same lock
        // come afterwards. One slot returns as many components as the aircraft's tier requires for
        // it.
        await ZUtility.ShowRewardWindow(
            [new UIRewardWindow.RewardData(RType.Item, component, (int)ZUtility.GetRequiredComponentsByTier(_aircraftData.Design.Tier))],
            SavedTitle, SavedMessage);
    }

    /// <summary>
    /// Fills free slots with one request after the other, with touches blocked. The remaining components are counted again before each.
    /// </summary>
    private async Task InstallAll(Func<AircraftSlots, IEnumerable<AircraftSlots.Free>> find, bool playEffect)
    {
        // The finally block lifts the mask on every way out, including an exception, because
        // otherwise the lobby would stay blocked.
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            using var waiting = new NetworkConnecting.Waiting();
            var installed = new List<AircraftSlots.Free>();
            // Taken before the first request, because Gain later compares these values with the
            // new ones.
            Dictionary<Kind, double> before = ZAircraftData.Parts.ToDictionary(part => part, ValueOf);
            // The slots are evaluated anew in each pass, and just the first match is used, so
            // duplicates in the sequence do no harm. When nothing matches, the default result
            // fails the Rarity pattern and ends the loop.
            while (new AircraftSlots(_aircraftData) is var slots && find(slots).FirstOrDefault() is { Rarity: not Rarity.NotUse } next
                && !installed.Contains(next)) // a server that says yes and does nothing would be asked for ever
            {
                // Relies on find returning slots that the player's stock can fill; for others the
                // stack could be null here.
                long stack = slots.Owned(slots.ComponentOf(next.Part, next.Rarity))!.Entity!.SerialNumber;
                if (!(await ZClient.Instance!.AirplaneSlotIn(_aircraftData.Entity!.SerialNumber, stack, next.Part, next.Level)).Succeed())
                    break; // the player has just read why, and would read it again for each slot

                installed.Add(next);
                // Most of the slots aren't visible, and a server far away takes seconds for them.
                _abilities.ShowCurrent(_aircraftData, _aircraftData.GetEquipmentLevel, skipTween: true);
                // Place indexes the displayed list, which fits because effects are requested only
                // when filling the selected level.
                if (playEffect)
                    _componentsItemList[next.Place].PlayEffect();
            }

            // Nothing changed, so there is nothing to redraw or to report.
            if (installed.Count == 0)
                return;
            // Runs once after the loop, also when a later request failed, so that the slots filled
            // until then appear.
            EquipSlotInfoChanged();
            if (!playEffect) // most of the slots aren't visible
                ZUtility.ShowFloatingWindow(string.Join("\n",
                    installed.GroupBy(slot => slot.Part).Select(part => Gain(part.Key, part.Count(), before[part.Key]))), showIcon: true);
        }
        finally
        {
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }

    private string Gain(Kind part, int count, double before)
    {
        // Taken from the old value, so that the old value and its growth have the same number of
        // decimals.
        int places = PartFigures.PlacesOf(part, before);
        return LocalizationManager.Format(FittedInto,
            ZUtility.GetEquipmentCategoryName((int)part), count, UIEquipTesselItem.UnitOf(part),
            PartFigures.WriteGrowth(before, PartFigures.Growth(before, ValueOf(part), places), places));
    }
}
