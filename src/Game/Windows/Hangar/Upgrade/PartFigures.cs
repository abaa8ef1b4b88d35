using System.Globalization;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// Texts for the values of parts. Differences are calculated from the rounded values, so that the shown numbers always add up.
/// </summary>
internal static class PartFigures
{
    /// <summary>Number of decimals.</summary>
    public static int PlacesOf(EAirplaneEquipmentType part, double value) =>
        part == EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl ? 2 : value < 1000 ? 1 : 0;

    /// <summary>Rounds halves up, also those that a float can't represent exactly.</summary>
    public static double Round(double value, int places) =>
        (double)Math.Round((decimal)(float)value, places, MidpointRounding.AwayFromZero);

    /// <summary>Two decimals stand for a factor, which is written in percent.</summary>
    public static string Write(double value, int places) =>
        Round(value, places).ToString(places == 0 ? "N0" : places == 1 ? "0.#" : "0%", CultureInfo.CurrentCulture);

    /// <summary>Difference of the two rounded values.</summary>
    public static double Growth(double before, double after, int places) =>
        Round(after, places) - Round(before, places);

    /// <summary>The difference as text; in percent where the number alone would be too small.</summary>
    public static string WriteGrowth(double before, double growth, int places) =>
        before <= 0 || growth > 0 ? Write(growth, places) : string.Create(CultureInfo.CurrentCulture, $"{growth / before * 100:0.#}%");
}
