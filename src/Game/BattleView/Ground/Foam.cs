using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The colour of broken water. Soft shapes aren't lit, so it follows the light by itself: grey in the rain, blue at night.</summary>
internal static class Foam
{
    private static readonly Colour _evening = Colour.Parse("#B4D2DC");
    private static readonly Vector3 _eveningLight = Falling(Light.Battle);

    public static Colour Under(Light light)
    {
        Vector3 share = Vector3.SquareRoot(Falling(light) / _eveningLight);
        return new Colour(_evening.R * share.X, _evening.G * share.Y, _evening.B * share.Z);
    }

    private static Vector3 Falling(Light light) => light.Sun * light.SunWay.Y + light.Sky;
}
