using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Base of the questions before an aircraft is sold or taken apart. Each risk has to be confirmed by a checkbox.</summary>
public abstract class UIWarehouseAircraftConfirmWindow : UIGenericWindow
{
    /// <summary>Number of stars from which on an aircraft counts as valuable.</summary>
    private const int Precious = 4;

    [FromTemplate] private readonly UIAircraftUnit _uiAricraftUnit = null!;
    [FromTemplate] private readonly UICheck _uiCheckPart = null!;
    [FromTemplate] private readonly UICheck _uiCheckRarity = null!;
    [FromTemplate] private readonly UIButton _btnCancel = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    protected ZAircraftData? Aircraft { get; private set; }

    /// <summary>Items of the installed components. An item that is installed several times is listed as often.</summary>
    protected List<long> EquippedParts { get; private set; } = [];

    public void Assign(ZAircraftData aircraft)
    {
        Aircraft = aircraft;
        EquippedParts = aircraft.EquippedParts;
        _uiAricraftUnit.Assign(aircraft, "", 0);
        _uiCheckPart.SetActive(EquippedParts.Count > 0);
        _uiCheckRarity.SetActive(aircraft.Design.Star >= Precious);
        _uiCheckPart.SetSelected(false);
        _uiCheckRarity.SetSelected(false);
        Refresh();
        RefreshConfirm();
    }

    protected static Item? ItemOf(long id) => ZentorDocument.Instance!.Items.GetValueOrDefault(id);

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(Close);
        _btnConfirm.Click.AddOnce(Confirm);
        foreach (UICheck check in (UICheck[])[_uiCheckPart, _uiCheckRarity])
            check.Btn.Click.Add(() => UICheckOnCkick(check));
    }

    /// <summary>Cancels the reminders of upgrades that were still running. Call it when the aircraft is gone.</summary>
    protected void CancelReminders()
    {
        foreach (EAirplaneEquipmentType part in ZAircraftData.Parts)
            ZUtility.RemoveAirplaneUpgradeCooldown(Aircraft!.Entity!.SerialNumber, (int)part);
    }

    /// <summary>Updates what the player gets or pays.</summary>
    protected abstract void Refresh();

    protected abstract Task Confirm();

    private void UICheckOnCkick(UICheck check)
    {
        check.SetSelected(!check.IsSelected);
        RefreshConfirm();
    }

    private void RefreshConfirm() => _btnConfirm.Interactable = (!_uiCheckPart.IsActive || _uiCheckPart.IsSelected)
        && (!_uiCheckRarity.IsActive || _uiCheckRarity.IsSelected);
}
