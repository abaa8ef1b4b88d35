using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of components that let timelines drive one property of a graphic. They pass a value on only when it has changed.</summary>
public abstract class IMaterialModifier : Component, ILateUpdateHandler
{
    public enum ModifierType
    {
        /// <summary>The tint, multiplied with the graphic's own colour.</summary>
        COLOR,

        /// <summary>The tint's opacity.</summary>
        FLOAT,

        /// <summary>The part of the picture that an image shows.</summary>
        UV,
    }

    [FromTemplate] private readonly ModifierType m_type = ModifierType.COLOR;

    private Colour _lastColor = Colour.White;
    private float _lastFloat = 1;
    private Vector2 _lastTiling = Vector2.One;
    private Vector2 _lastOffset;

    [FromTemplate]
    public Colour m_color { get; set; } = Colour.White;

    [FromTemplate]
    public float m_float { get; set; } = 1;

    /// <summary>How often the picture repeats, horizontally and vertically.</summary>
    [FromTemplate]
    public Vector2 m_tiling { get; set; } = Vector2.One;

    /// <summary>Offset of the picture in its own widths and heights: 0.5 moves it by half.</summary>
    [FromTemplate]
    public Vector2 m_offset { get; set; }

    /// <summary>Looks for the graphic again, after it was replaced.</summary>
    public void ReInit()
    {
        Init();
        Write();
    }

    public void OnLateUpdateManaged() => Write();

    protected abstract void Init();

    /// <summary>The graphic that is driven; null when there is none, or none that has the property.</summary>
    protected abstract UIGraphic? GetMaterial();

    protected virtual void Destroy()
    {
    }

    protected override void OnCreated() => ReInit();

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);

    protected override void OnDestroyed() => Destroy();

    /// <summary>Writes only what has changed, because other components may write to the same graphic.</summary>
    private void Write()
    {
        switch (m_type)
        {
            case ModifierType.COLOR when m_color != _lastColor && GetMaterial() is { } graphic:
                graphic.Tint = _lastColor = m_color;
                break;
            case ModifierType.FLOAT when m_float != _lastFloat && GetMaterial() is { } graphic:
                graphic.Tint = graphic.Tint.WithAlpha(_lastFloat = m_float);
                break;
            case ModifierType.UV when (m_tiling != _lastTiling || m_offset != _lastOffset) && GetMaterial() is UIImage image:
                image.Tiling = _lastTiling = m_tiling;
                image.TilingOffset = _lastOffset = m_offset;
                break;
        }
    }
}
