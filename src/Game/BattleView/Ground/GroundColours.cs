using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Soft shapes aren't lit, so these colours follow the light by themselves: grey in the rain, blue at night.</summary>
internal static class GroundColours
{
    private static readonly Colour _foam = Colour.Parse("#B4D2DC");
    private static readonly Colour _dust = Colour.Parse("#A8938C");
    private static readonly Vector3 _evening = Falling(Light.Default);

    /// <summary>Broken water.</summary>
    public static Colour Foam(Light light) => Under(light, _foam);

    /// <summary>What wheels raise.</summary>
    public static Colour Dust(Light light) => Under(light, _dust);

    private static Colour Under(Light light, Colour colour)
    {
        Vector3 share = Vector3.SquareRoot(Falling(light) / _evening);
        return new Colour(colour.R * share.X, colour.G * share.Y, colour.B * share.Z);
    }

    private static Vector3 Falling(Light light) => light.Sun * light.SunWay.Y + light.Sky;
}
