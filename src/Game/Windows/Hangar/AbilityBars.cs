using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Windows;

/// <summary>
/// The five bars of an aircraft: speed, armour and the three weapons. The fire control has no bar, because its effect is included in the
/// weapons'.
/// </summary>
internal static class AbilityBars
{
    private static readonly Kind[] _order =
    [
        Kind.EAirplaneEquipmentType_Engine, Kind.EAirplaneEquipmentType_Armor, Kind.EAirplaneEquipmentType_Gun,
        Kind.EAirplaneEquipmentType_Rocket, Kind.EAirplaneEquipmentType_Missile,
    ];

    /// <param name="levelOf">Returns the level to use for a part.</param>
    public static void ShowCurrent(this UIAbilityItem[] bars, ZAircraftData aircraft, Func<Kind, int> levelOf, bool skipTween)
    {
        for (int i = 0; i < _order.Length; i++)
        {
            Kind kind = _order[i];
            bars[i].SetMaxValue(
                (float)(IsWeapon(kind) ? ZUtility.GetAircraftEquipmentLimitDPS(kind) : ZUtility.GetAircraftEquipmentLimitValue(kind)));
            bars[i].SetAndPlayCurrentValue(ValueOf(aircraft, kind, levelOf), skipTween);
            bars[i].SetFormulaDescription(aircraft.DescribeFire(kind, levelOf(kind), levelOf(Kind.EAirplaneEquipmentType_FireControl)));
        }
    }

    /// <inheritdoc cref="ShowCurrent"/>
    public static void ShowPreview(this UIAbilityItem[] bars, ZAircraftData aircraft, Func<Kind, int> levelOf, bool skipTween)
    {
        for (int i = 0; i < _order.Length; i++)
            bars[i].SetAndPlayPreviewValue(ValueOf(aircraft, _order[i], levelOf), skipTween);
    }

    /// <param name="other">The aircraft to compare with; null for none.</param>
    public static void Compare(this UIAbilityItem[] bars, ZAircraftData? other, Func<Kind, int> levelOf)
    {
        for (int i = 0; i < _order.Length; i++)
            bars[i].Compare(other == null ? null : ValueOf(other, _order[i], levelOf));
    }

    public static bool HasPerformingAbility(this UIAbilityItem[] bars) => Array.Exists(bars, bar => bar.IsPerformingCurrentValue);

    /// <summary>Plays the sound of counting while the bars move.</summary>
    public static async Task ShowAbilityEffects(this UIAbilityItem[] bars, Component window)
    {
        if (!bars.HasPerformingAbility()
            || AudioManager.PlaySound("CommonUI_calculatingLoop", window.Object, autoDestroy: false) is not { } source)
        {
            return;
        }

        source.Loops = true;
        try
        {
            await Wait.While(bars.HasPerformingAbility, window.Disabled);
        }
        finally
        {
            GameTools.Destroy(source.Object);
        }
    }

    private static bool IsWeapon(Kind kind) => kind >= Kind.EAirplaneEquipmentType_Gun;

    private static float ValueOf(ZAircraftData aircraft, Kind kind, Func<Kind, int> levelOf) =>
        (float)aircraft.GetEquipmentValueOrDPS(kind, levelOf(kind), levelOf(Kind.EAirplaneEquipmentType_FireControl), false, out _);
}
