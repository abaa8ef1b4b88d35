using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lamps of stations, bridges and camps, at the models' points "Light".</summary>
public sealed class Lanterns() : PointVisual("Light")
{
    private static readonly Colour _light = Colour.Parse("#FFE2B4");

    protected override void Draw(View view, in Matrix4x4 point, float size, int index)
    {
        view.Halo(point.Translation, size * 0.75f, _light.Faded(0.22f));
        view.Halo(point.Translation, size * 0.16f, _light.Faded(0.7f));
    }
}
