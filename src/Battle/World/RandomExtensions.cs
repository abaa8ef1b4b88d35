namespace Zentor.Battle;

internal static class RandomExtensions
{
    /// <summary>A number between two bounds, both included, in any order.</summary>
    public static Fixed NextF(this Random rnd, Fixed minValue, Fixed maxValue) =>
        Fixed.Lerp(minValue, maxValue, rnd.Next() / 2147483647.0);
}
