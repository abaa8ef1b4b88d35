using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>The paint role of a face. The mesh stores its number; a skin changes only the colours.</summary>
public enum Paint { Hull, Panel, Belly, Accent, Dark, Metal, Glass, Glow, Trim, Weapon, Plain, Water }

/// <summary>A colour for each paint role. W is how strongly it glows.</summary>
public sealed class Palette
{
    public const int Size = 12;

    public Vector4[] Colours { get; } = new Vector4[Size];

    /// <summary>The line of light round the silhouette: tells friend from foe before any shape does.</summary>
    public Vector3? Rim { get; private set; }

    public Palette()
    {
        Colours[(int)Paint.Plain] = Colours[(int)Paint.Water] = new Vector4(1, 1, 1, 0);
        Colours[(int)Paint.Glow] = Vector4.One;
    }

    public void Set(Dictionary<string, string> colours)
    {
        foreach ((string role, string hex) in colours)
        {
            if (role == "rim")
            {
                Rim = Rgb(hex);
                continue;
            }

            Paint paint = Parse(role);
            float shine = paint switch { Paint.Glow => 1f, Paint.Accent => 0.22f, _ => 0f };
            Colours[(int)paint] = new Vector4(Rgb(hex), shine);
        }
    }

    public static Paint Parse(string role) =>
        Enum.TryParse(role, ignoreCase: true, out Paint paint) ? paint : throw new InvalidDataException($"no paint role '{role}'");

    public static Vector3 Rgb(string hex)
    {
        int value = Convert.ToInt32(hex.TrimStart('#'), 16);
        return new Vector3(value >> 16 & 255, value >> 8 & 255, value & 255) / 255f;
    }
}
