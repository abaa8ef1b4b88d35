using System.Numerics;

namespace Zentor.Engine;

/// <summary>Shows a model in one of its liveries, with its moving parts.</summary>
public sealed class ModelVisual : Visual
{
    private const float DegreesPerSecond = 1400;

    private string? _skin;
    private Model? _model;
    private ModelSkin? _paint;

    public Model? Model
    {
        get => _model;
        set
        {
            _model = value;
            _paint = value?.Skin(_skin);
        }
    }

    /// <summary>Null or unknown for the model's own.</summary>
    public string? Skin
    {
        get => _skin;
        set
        {
            _skin = value;
            _paint = _model?.Skin(value);
        }
    }

    /// <summary>Shows its landing gear and stands on it: the wheels, not the model's middle, are at the object's place.</summary>
    public bool Parked { get; set; }

    /// <summary>Where turrets look: degrees to the right of the model's own nose.</summary>
    public float Aim { get; set; }

    /// <summary>1 for rotors at full speed.</summary>
    public float Spin { get; set; } = 1;

    /// <summary>Light that it gives off after a hit: red, green and blue from 0 to 1.</summary>
    public Vector3 Flash { get; set; }

    public float Opacity { get; set; } = 1;

    public bool CastsShadow { get; set; } = true;

    /// <summary>Draws it upside down once more below this height of the world, for a floor that mirrors.</summary>
    public float? MirrorHeight { get; set; }

    protected internal override void Draw(View view)
    {
        if (_model == null || _paint == null || Opacity <= 0)
            return;
        Matrix4x4 place = Place;
        Draw(view, place, CastsShadow);
        if (MirrorHeight is { } height)
            Draw(view, place * new Matrix4x4(1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 1, 0, 0, 2 * height, 0, 1), false);
    }

    internal Matrix4x4 Place =>
        Parked && _model != null ? Matrix4x4.CreateTranslation(0, -_model.Standing, 0) * Transform.LocalToWorld : Transform.LocalToWorld;

    private void Draw(View view, in Matrix4x4 place, bool castsShadow)
    {
        IReadOnlyList<ModelPiece> pieces = _model!.Pieces;
        for (int i = 0; i < pieces.Count; i++)
        {
            ModelPiece piece = pieces[i];
            if (piece.Moves == "gear" && !Parked)
                continue;
            float turn = piece.Moves switch
            {
                "aim" => Aim,
                "spin" or "screw" => view.Time * DegreesPerSecond * Spin + piece.Pivot.X * 50,
                _ => 0,
            };
            float angle = turn % 360 * MathF.PI / 180;
            Matrix4x4 own = piece.Moves == "screw" ? Matrix4x4.CreateRotationZ(angle) : Matrix4x4.CreateRotationY(angle);
            own.Translation = piece.Pivot;
            view.Meshes.Add(new MeshItem(piece.Mesh, own * place, _paint!.Palette, _paint.Rim, Opacity, Flash, castsShadow, _model.Look));
        }
    }
}
