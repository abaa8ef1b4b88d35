/*
 * Shows a component with its bonuses and counts, and reports the slot's number when the player
 * confirms. The caller provides the figures through Assign and the action through
 * SetOnClickAction; the window itself installs nothing. Assign stores the slot's number, which the
 * confirming button later passes to the action before the window closes.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Asks before a component is installed, and shows what it adds.</summary>
public sealed class UIHangarAircraftUpgradeComponentInstallWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UIRewardItem _rewardItem = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textBasicBonus = null!;
    [FromTemplate] private readonly UIText _textUnit = null!;
    [FromTemplate] private readonly UIText _textLevelBonus = null!;
    [FromTemplate] private readonly UIText _textPartsBonus = null!;
    [FromTemplate] private readonly UIText _textRequiredCount = null!;
    [FromTemplate] private readonly UIText _textCurrentCount = null!;

    private int _ComponentsItemIndex;
    private Action<long>? _onClickAction;

    /// <param name="index">Number of the slot.</param>
    /// <param name="IsShowDetail">True to show decimals.</param>
    public void Assign(int index, long ItemID, double basicBonus, int levelBonus,
        double partsBonus, int ItemCount, long ItemCountRequired, bool IsShowDetail)
    {
        _ComponentsItemIndex = index;
        _rewardItem.Assign(ItemID, NumberTexts.Grouped[ItemCount]);
        _textName.Text = ZContentManager.Assets.GetItem(ItemID).Name;
        // The item's category is one higher than the part's number, so category 1 becomes part 0.
        var part = (EAirplaneEquipmentType)(ZentorDocument.Instance!.Items[ItemID].WeaponCategory - 1);
        // Chosen from the basic bonus and used for the parts bonus too, so both figures have the
        // same number of decimals.
        int places = IsShowDetail ? PartFigures.PlacesOf(part, basicBonus) : 0;
        _textBasicBonus.Text = PartFigures.Write(basicBonus, places);
        _textUnit.Text = UIEquipTesselItem.UnitOf(part);
        _textLevelBonus.Text = $"+{levelBonus}";
        // Switches the parent and not just the text, so everything grouped with a bonus of 0
        // disappears.
        _textLevelBonus.Object.Parent!.SetActive(levelBonus != 0);
        _textPartsBonus.Text = "+" + PartFigures.Write(partsBonus, places);
        _textCurrentCount.Text = NumberTexts.Grouped[ItemCount];
        _textRequiredCount.Text = $"{ItemCountRequired}";
    }

    /// <param name="action">Called for the confirming button, with the slot's number.</param>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(Close);
        // The action runs first, then the window closes. Without an action it just closes.
        _btnConfirm.Click.Add(() =>
        {
            _onClickAction?.Invoke(_ComponentsItemIndex);
            return Close();
        });
    }
}
