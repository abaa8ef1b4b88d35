using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>The sun's reflection on the water: glints that flare up and go out, ahead of the object.</summary>
public sealed class Glitter : Visual
{
    /// <summary>Number of glints.</summary>
    [FromTemplate]
    public int Count { get; set; } = 120;

    [FromTemplate]
    public Colour Colour { get; set; } = Colour.Parse("#FFC98A");

    /// <summary>Distance of the nearest and of the farthest glint.</summary>
    [FromTemplate]
    public float Near { get; set; } = 5;

    [FromTemplate]
    public float Far { get; set; } = 120;

    /// <summary>Width of the reflection as a share of the distance, near and far.</summary>
    [FromTemplate]
    public float WidthNear { get; set; } = 0.3f;

    [FromTemplate]
    public float WidthFar { get; set; } = 0.12f;

    /// <summary>Length of a glint as a share of its distance.</summary>
    [FromTemplate]
    public float Length { get; set; } = 0.03f;

    /// <summary>How often each glint flares up in a second.</summary>
    [FromTemplate]
    public float Pace { get; set; } = 0.45f;

    protected override void Draw(View view)
    {
        Matrix4x4 place = Transform.LocalToWorld;
        var side = Vector3.Normalize(new Vector3(place.M11, place.M12, place.M13));
        for (int i = 0; i < Count; i++)
        {
            float time = view.Time * Pace + i * 0.618f;
            int life = (int)time;
            float bright = MathF.Sin((time - life) * MathF.PI);
            // A new random position for each flare.
            var random = new Scatter((uint)(i * 7919 + life));
            float ahead = random.Next(), distance = Near * MathF.Pow(Far / Near, ahead);
            float middle = random.Next() + random.Next() - 1, half = distance * Length * random.Between(0.5f, 1.5f);
            Vector3 at = Vector3.Transform(new Vector3(middle * distance * float.Lerp(WidthNear, WidthFar, ahead), 0, distance), place);
            view.Streak(at - side * half, at + side * half, distance * 0.0042f,
                Colour.Faded(bright * bright * (1 - MathF.Abs(middle) * 0.6f)));
        }
    }
}
