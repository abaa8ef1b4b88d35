using System.Globalization;

namespace Zentor.Game.BattleView;

/// <summary>Texts of whole numbers, kept because a battle shows the same ones again and again.</summary>
internal static class WholeNumbers
{
    private static readonly string[] _known = [.. Enumerable.Range(0, 10_000)
        .Select(number => number.ToString(CultureInfo.InvariantCulture))];

    private static readonly string[] _percents = [.. Enumerable.Range(0, 101).Select(number => $"{number}%")];

    public static string Percent(int share) => _percents[Math.Clamp(share, 0, 100)];

    public static string Text(long number) =>
        number >= 0 && number < _known.Length ? _known[number] : number.ToString(CultureInfo.InvariantCulture);
}
