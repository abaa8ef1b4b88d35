using System.Globalization;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>What a part does, as the player reads it. Tenths count: what is added up of rounded numbers would be one too many or too few.</summary>
internal static class PartFigures
{
    /// <summary>Behind the point.</summary>
    public static int PlacesOf(EAirplaneEquipmentType part, double value) =>
        part == EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl ? 2 : value < 1000 ? 1 : 0;

    /// <summary>A half goes up, also one that a float can't hold exactly.</summary>
    public static double Round(double value, int places) => (double)Math.Round((decimal)(float)value, places, MidpointRounding.AwayFromZero);

    /// <summary>Two places are those of a factor, which reads as a share.</summary>
    public static string Write(double value, int places) => Round(value, places).ToString(places == 0 ? "N0" : places == 1 ? "0.#" : "0%", CultureInfo.CurrentCulture);

    /// <summary>As the player reckons, who sees both values rounded.</summary>
    public static double Growth(double before, double after, int places) =>
        Round(after, places) - Round(before, places);

    /// <summary>As a share where it would be no more than a rounding.</summary>
    public static string WriteGrowth(double before, double growth, int places) =>
        before <= 0 || growth > 0 ? Write(growth, places) : string.Create(CultureInfo.CurrentCulture, $"{growth / before * 100:0.#}%");
}
