using System.Numerics;

namespace Zentor.Engine;

/// <summary>Burns behind every nozzle of the model on the same object.</summary>
public sealed class Flames : Visual
{
    private ModelVisual? _model;

    public Colour Colour { get; set; } = Colour.Parse("#35C8F0");

    /// <summary>Length and strength; 1 when cruising, 0 for none.</summary>
    public float Thrust { get; set; } = 1;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _model = Get<ModelVisual>();
    }

    protected internal override void Draw(View view)
    {
        if (_model?.Model is not { } model || Thrust <= 0 || model.Nozzles.Count == 0)
            return;
        Matrix4x4 place = _model.Place;
        var ahead = new Vector3(place.M31, place.M32, place.M33);
        float size = ahead.Length();
        Vector3 back = -ahead / size;
        float fade = _model.Opacity;
        for (int i = 0; i < model.Nozzles.Count; i++)
        {
            ModelNozzle nozzle = model.Nozzles[i];
            Vector3 at = Vector3.Transform(nozzle.Position, place);
            float flicker = 1 + 0.1f * MathF.Sin(view.Time * 61 + i * 2.1f) * MathF.Sin(view.Time * 37 + i);
            float width = nozzle.Width * size, length = width * 6.5f * Thrust * flicker;
            // A long thin flame in a wide faint one, and a spot of light in the nozzle.
            view.Ribbon(
            [
                new(at, width * 1.5f, Colour.Faded(0.75f * fade)),
                new(at + back * length * 0.4f, width * 1.25f, Colour.Faded(0.4f * fade)),
                new(at + back * length, width * 0.2f, Colour.Faded(0)),
            ]);
            view.Ribbon(
            [
                new(at, width * 0.75f, Colour.White.Faded(fade)),
                new(at + back * length * 0.25f, width * 0.6f, Colour.White.Faded(0.7f * fade)),
                new(at + back * length * 0.6f, width * 0.1f, Colour.Faded(0)),
            ]);
            view.Disc(at + back * width * 0.3f, width * 1.7f, Colour.Faded(0.5f * fade));
        }
    }
}
