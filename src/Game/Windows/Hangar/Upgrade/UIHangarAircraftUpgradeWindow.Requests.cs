using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Windows;

// Upgrades a part: starts the upgrade for coins and fits the part when the time is up, or does both at once for stones.
public sealed partial class UIHangarAircraftUpgradeWindow
{
    private UIEquipTesselItem? _selectedEquipTesselItem;
    private bool _isUpgrading;

    public void ButtonUpgradeCoinOnClick(UIEquipTesselItem item) => Upgrade(item, EEquipUpMode.CD);

    public void ButtonUpgradeStoneOnClick(UIEquipTesselItem item) => Upgrade(item, EEquipUpMode.Pay);

    public void ButtonUpgradeItemOnClick(UIEquipTesselItem item) => Upgrade(item, EEquipUpMode.Pay);

    public void ButtonSpeedUpOnClick(UIEquipTesselItem item)
    {
        if (!_isUpgrading)
            GameData.SetData(ZDefine.KEY_LOG_SPEEDUP_EQUIPMENT_UPGRADE, true);
        Upgrade(item, EEquipUpMode.Pay);
    }

    public void ButtonUpgradeCompleteOnClick(UIEquipTesselItem item) => Upgrade(item, EEquipUpMode.CD);

    private void Upgrade(UIEquipTesselItem item, EEquipUpMode mode)
    {
        _selectedEquipTesselItem = item;
        ServerAirplaneEquipUpgrade(mode).Forget();
    }

    /// <summary>
    /// Sends one request at a time. It contains the part but not the level, so a second one would upgrade the part again.
    /// </summary>
    private async Task ServerAirplaneEquipUpgrade(EEquipUpMode mode)
    {
        if (_isUpgrading)
            return;
        _isUpgrading = true;
        Kind part = _curViewingEquipType; // the player may look at another one before the answer comes
        try
        {
            if (!(await ZClient.Instance!.AirplaneEquipUpgrade(_aircraftData.Entity!.SerialNumber, part, mode)).Succeed())
                return;
            if (_selectedEquipTesselItem.Exists())
                _selectedEquipTesselItem.PlayEffect();
            // A new object, because the old one caches its values.
            _given = ZUtility.GetAircraftData(_aircraftData.Entity.SerialNumber) ?? _aircraftData;
            foreach (ZEquipGridItemData level in _uiEquipAdapter.Data)
                level.AircraftData = _aircraftData;
            UIOptionNoticeWindow.RegisterAirplaneUpgradeNotification(
                _aircraftData.GetEquipmentUpgradeCD(part) - ZDayChangedNotifier.GetCurrentServerTimeStamp(),
                _aircraftData.Entity.SerialNumber, part);
            if (mode != EEquipUpMode.CD || _aircraftData.GetEquipmentUpgradeCD(part) <= 0)
                QVAnalytics.LogPlaneUpgrade(_aircraftData.Entity.SerialNumber, part);
            EquipLevelUpgraded();
        }
        finally
        {
            _isUpgrading = false;
        }
    }
}
