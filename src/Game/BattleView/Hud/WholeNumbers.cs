using System.Globalization;

namespace Zentor.Game.BattleView;

/// <summary>Texts of the numbers that come again and again in a battle.</summary>
internal static class WholeNumbers
{
    private static readonly string[] Known = [.. Enumerable.Range(0, 10_000).Select(number => number.ToString(CultureInfo.InvariantCulture))];

    public static string Text(long number) => number >= 0 && number < Known.Length ? Known[number] : number.ToString(CultureInfo.InvariantCulture);
}
