using System.Globalization;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Windows;

/// <summary>
/// Details of an aircraft: its highest values, and the current ones. An aircraft that the player doesn't have is shown with its highest
/// values.
/// </summary>
public sealed class UIHangarAircraftInfoWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIPolygon _polygon = null!;
    [FromTemplate] private readonly UIText _textAircraftTypeDesc = null!;
    [FromTemplate] private readonly UIImage _imageAircraftType = null!;
    [FromTemplate] private readonly UIText _textSeries = null!;
    [FromTemplate] private readonly SceneObject _textLevelTitleNormal = null!;
    [FromTemplate] private readonly SceneObject _textLevelTitleDummy = null!;
    [FromTemplate] private readonly UIText _textUpgradedCount = null!;
    [FromTemplate] private readonly UIText _textUpgradableCount = null!;

    /// <summary>Speed, armour and the three weapons.</summary>
    [FromTemplate] private readonly UIAbilityItem[] _abilities = null!;

    [FromTemplate] private readonly UIEquipmentItem[] _equipments = null!;
    [FromTemplate] private readonly UIAircraftPreview _uiAircraftPreview = null!;

    private ZAircraftData _aData = null!;

    /// <param name="performSkinID">Number of a skin to show; 0 for the aircraft's own.</param>
    public void Assign(ZAircraftData data, long performSkinID)
    {
        _aData = data;
        ShowAircraftTypeInfo();
        ShowUpgradeCountInfo();
        ShowPolygonGraph();
        ShowAbility();
        foreach (UIEquipmentItem part in _equipments)
            part.Assign(data);
        ShowAircraftPreview(performSkinID != 0 ? performSkinID
            : data.Entity is { Skin: not 0 } entity ? entity.Skin
            : data.GetSkinDesignID(0));
    }

    /// <summary>Shows the aircraft in flight, with the weapons of the levels shown beside it.</summary>
    private void ShowAircraftPreview(long skinID)
    {
        Design.BattleConfig battle = ZentorDocument.Instance!.BattleConfigs.Clone();
        battle.Leader.AircraftID = _aData.DesignID;
        battle.Leader.SkinID = skinID;
        AircraftInfo leader = ZWorldConfig.FromDesign(battle, 0).Team.Leader;
        (leader.EngineLevel, leader.EngineBoost) = PartOf(Kind.EAirplaneEquipmentType_Engine);
        (leader.ArmorLevel, leader.ArmorBoost) = PartOf(Kind.EAirplaneEquipmentType_Armor);
        (leader.FireControlLevel, leader.FireControlBoost) = PartOf(Kind.EAirplaneEquipmentType_FireControl);
        (leader.MachineGunLevel, leader.MachineGunBoost) = PartOf(Kind.EAirplaneEquipmentType_Gun);
        (leader.MissileLevel, leader.MissileBoost) = PartOf(Kind.EAirplaneEquipmentType_Missile);
        (leader.RocketLevel, leader.RocketBoost) = PartOf(Kind.EAirplaneEquipmentType_Rocket);
        _uiAircraftPreview.Load(leader);

        (ZLevel, Fixed) PartOf(Kind kind) => (new(GetEquipmentLevel(kind)), _aData.GetEnhancementSlotCurrentBoostValue(kind));
    }

    private void ShowAircraftTypeInfo()
    {
        _textAircraftTypeDesc.Text = ZUtility.GetAircraftOrPilotType(_aData.Design.Label);
        _textSeries.Text = ZUtility.GetSeriesName(_aData.Design.Series);
        ZUtility.SetUnitTypeSprite(_imageAircraftType, (int)_aData.Design.Label);
    }

    private void ShowUpgradeCountInfo()
    {
        bool owned = _aData.Entity != null;
        _title.Text = ZContentManager.Assets.GetAircraft(_aData.DesignID).Name;
        _textLevelTitleNormal.SetActive(owned);
        _textLevelTitleDummy.SetActive(!owned);
        _textUpgradedCount.Text = (owned ? _aData.UpgradedCount : _aData.UpgradableCount).ToString(CultureInfo.InvariantCulture);
        _textUpgradableCount.Text = $"/ {_aData.UpgradableCount}";
    }

    /// <summary>Shows the values with all parts upgraded and all slots filled.</summary>
    private void ShowPolygonGraph()
    {
        _polygon.Clear();
        foreach (Kind kind in ZAircraftData.Parts)
        {
            double value = _aData.GetEquipmentValueOrDPS(kind, _aData.Design.TrackOf(kind).Count, 0, true, out _)
                * _aData.GetEquipmentValueOrDPSForSixGraph(kind);
            _polygon.Add((float)value, (float)ZUtility.GetAircraftEquipmentLimitValue(kind),
                (float)ZUtility.GetAircraftEquipmentMinimumLimitValue(kind));
        }

        _polygon.Show();
    }

    private void ShowAbility()
    {
        foreach (UIAbilityItem bar in _abilities)
            bar.ClearCurrentValue();
        _abilities.ShowCurrent(_aData, GetEquipmentLevel, skipTween: false);
        _abilities.ShowAbilityEffects(this).Forget();
    }

    private int GetEquipmentLevel(Kind kind) => _aData.Entity == null ? _aData.Design.TrackOf(kind).Count : _aData.GetEquipmentLevel(kind);
}
