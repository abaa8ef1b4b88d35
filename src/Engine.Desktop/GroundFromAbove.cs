using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>The colours of the ground under a camera that sees nothing else, as the shader would light a plain of it.</summary>
internal sealed class GroundFromAbove
{
    /// <summary>Distances ahead at the upper and the lower edge of the picture, and the ground's height.</summary>
    private const float Far = 22, Near = -6, Height = -7;

    /// <summary>Share of the open sky above it, and of the way to the next piece's colour that each picture goes.</summary>
    private const float Open = 0.8f, Pace = 0.03f;

    private readonly ColourStop[] _colours = new ColourStop[2];
    private Vector3 _paint;

    /// <returns>Nothing when the view has no ground.</returns>
    public ColourStop[] Look(View view)
    {
        Vector3 paint = default;
        float nearest = float.MaxValue;
        foreach (MeshItem item in view.Meshes)
        {
            if (item.Rim != null || item.Mesh.GroundColour == default || item.Mesh.GroundColour == Vector3.One) // clouds
                continue;
            float away = MathF.Abs(Vector3.Transform(DeviceMesh.Of(item.Mesh).Centre, item.Place).Z - (Far + Near) / 2);
            if (away < nearest)
            {
                nearest = away;
                paint = item.Mesh.GroundColour;
            }
        }

        if (paint == default)
        {
            _paint = default;
            return [];
        }

        _paint = _paint == default ? paint : Vector3.Mix(_paint, paint, Pace);
        _colours[0] = new ColourStop(0, Lit(view.Light, Far));
        _colours[1] = new ColourStop(1, Lit(view.Light, Near));
        return _colours;
    }

    private Colour Lit(Light light, float ahead)
    {
        Vector3 around = light.Sky + light.Fill * MathF.Max(0, Vector3.Normalize(light.FillWay).Y),
            direct = light.Sun * MathF.Max(0, Vector3.Normalize(light.SunWay).Y);
        Vector3 colour = new Vector3(MathF.Pow(_paint.X, 2.2f), MathF.Pow(_paint.Y, 2.2f), MathF.Pow(_paint.Z, 2.2f))
            * (around * Open * (0.6f + 0.4f * Open) + direct * (0.55f + 0.45f * Open));
        float clear = (1 - Smooth(light.FogReach.X, light.FogReach.Y, ahead) * light.Haze.X)
            * (1 - Smooth(light.FogReach.Z, light.FogReach.W, Height) * light.Haze.Y);
        colour = Vector3.Mix(light.Fog, colour, clear);
        float top = MathF.Max(MathF.Max(colour.X, colour.Y), MathF.Max(colour.Z, 0.0001f));
        colour *= (2.51f * top + 0.03f) / (top * (2.43f * top + 0.59f) + 0.14f);
        return new Colour(MathF.Sqrt(colour.X), MathF.Sqrt(colour.Y), MathF.Sqrt(colour.Z));
    }

    private static float Smooth(float from, float to, float at)
    {
        float share = Math.Clamp((at - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }
}
