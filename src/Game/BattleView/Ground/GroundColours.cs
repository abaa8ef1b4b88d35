using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Colours of foam and dust, adjusted to the light of the stage: particles aren't lit by it.</summary>
internal static class GroundColours
{
    private static readonly Colour _foam = Colour.Parse("#B4D2DC");
    private static readonly Colour _dust = Colour.Parse("#A8938C");
    private static readonly Vector3 _evening = Falling(Light.Default);

    /// <summary>Colour of broken water.</summary>
    public static Colour Foam(Light light) => Under(light, _foam);

    /// <summary>Colour of the dust behind wheels.</summary>
    public static Colour Dust(Light light) => Under(light, _dust);

    private static Colour Under(Light light, Colour colour)
    {
        Vector3 share = Vector3.SquareRoot(Falling(light) / _evening);
        return new Colour(colour.R * share.X, colour.G * share.Y, colour.B * share.Z);
    }

    private static Vector3 Falling(Light light) => light.Sun * light.SunWay.Y + light.Sky;
}
