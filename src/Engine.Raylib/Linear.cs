using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zentor.Engine.Raylib;

/// <summary>Colours as painters write them, made ready for light: each number to the power of 2.2.</summary>
internal static class Linear
{
    private static readonly ConditionalWeakTable<Vector4[], Vector4[]> _palettes = [];

    /// <summary>Half the way: squared, it is there.</summary>
    public static byte[] Half { get; } = [.. Enumerable.Range(0, 256).Select(i => (byte)MathF.Round(MathF.Pow(i / 255f, 1.1f) * 255))];

    /// <summary>Remembered for each palette, since palettes never change.</summary>
    public static Vector4[] Of(Vector4[] palette) => _palettes.GetValue(palette,
        static colours => [.. colours.Select(colour => new Vector4(MathF.Pow(colour.X, 2.2f), MathF.Pow(colour.Y, 2.2f), MathF.Pow(colour.Z, 2.2f), colour.W))]);
}
