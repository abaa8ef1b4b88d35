using System.Globalization;

namespace Zentor.Game.BattleView;

/// <summary>Texts of the numbers that come again and again in a battle.</summary>
internal static class WholeNumbers
{
    private static readonly string?[] Known = new string?[10_000];

    public static string Text(long number) => number is >= 0 and < 10_000
        ? Known[number] ??= number.ToString(CultureInfo.InvariantCulture)
        : number.ToString(CultureInfo.InvariantCulture);
}
