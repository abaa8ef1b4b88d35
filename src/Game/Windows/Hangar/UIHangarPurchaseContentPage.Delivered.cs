using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Windows;

// Values of the aircraft without upgrades, compared to the one that was shown before, and the chapters that it can fly.
public sealed partial class UIHangarPurchaseContentPage
{
    private const long AsDelivered = 810210025;

    [FromTemplate] private readonly UIText _textDelivered = null!;
    [FromTemplate] private readonly UIText _textChapter = null!;

    /// <summary>Speed, armour and the three weapons.</summary>
    [FromTemplate] private readonly UIAbilityItem[] _abilities = null!;

    private void ShowAsDelivered(ZAircraftData aircraft)
    {
        ZAircraftData? own = Hangar.SelectedAircraft;
        _textDelivered.Text = own == null ? "" : LocalizationManager.Format(AsDelivered, LocalizationManager.Get(own.Design.NameID));
        int chapter = ZUtility.GetFirstChapter(aircraft.Design.Tier);
        _textChapter.Text = chapter > 1 ? LocalizationManager.Format(ZDefine.LOCALIZATION_AIRCRAFT_FLIES_FROM, chapter) : "";
        _abilities.ShowCurrent(aircraft, kind => LevelOf(aircraft, kind), skipTween: false);
        _abilities.Compare(own, kind => LevelOf(own!, kind));
    }

    private static int LevelOf(ZAircraftData aircraft, Kind kind) => aircraft.Entity == null ? 1 : aircraft.GetEquipmentLevel(kind);
}
