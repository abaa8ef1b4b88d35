using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zentor.Engine.Desktop;

/// <summary>Colours as painters write them, made ready for light: each number to the power of 2.2.</summary>
internal static class Linear
{
    private static readonly ConditionalWeakTable<Vector4[], Vector4[]> _palettes = [];

    /// <summary>Remembered for each palette, since palettes never change.</summary>
    public static Vector4[] Of(Vector4[] palette) => _palettes.GetValue(palette,
        static colours => [.. colours.Select(colour =>
            new Vector4(MathF.Pow(colour.X, 2.2f), MathF.Pow(colour.Y, 2.2f), MathF.Pow(colour.Z, 2.2f), colour.W))]);
}
