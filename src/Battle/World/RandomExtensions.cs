namespace Zentor.Battle;

internal static class RandomExtensions
{
    /// <summary>Both bounds can come out, and they may stand the wrong way round.</summary>
    public static Fixed NextF(this Random rnd, Fixed minValue, Fixed maxValue) =>
        Fixed.Lerp(minValue, maxValue, rnd.Next() / 2147483647.0);
}
