using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of what drives one property of a graphic: timelines write its values, and it passes on what has changed.</summary>
public abstract class IMaterialModifier : Component, ILateUpdateHandler
{
    public enum ModifierType
    {
        /// <summary>The tint, a factor beside the graphic's own colour.</summary>
        COLOR,

        /// <summary>The tint's opacity.</summary>
        FLOAT,

        /// <summary>Which part of its picture an image shows.</summary>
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

    /// <summary>How many times the picture stands side by side and above itself.</summary>
    [FromTemplate]
    public Vector2 m_tiling { get; set; } = Vector2.One;

    /// <summary>In pictures: 0.5 moves it by half of itself.</summary>
    [FromTemplate]
    public Vector2 m_offset { get; set; }

    /// <summary>Finds the graphic again, after it was exchanged.</summary>
    public void ReInit()
    {
        Init();
        Write();
    }

    public void OnLateUpdateManaged() => Write();

    protected abstract void Init();

    /// <summary>Null when there is none, or none that can do it.</summary>
    protected abstract UIGraphic? GetMaterial();

    protected virtual void Destroy()
    {
    }

    protected override void OnCreated() => ReInit();

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled() => UpdateManager.Remove(this);

    protected override void OnDestroyed() => Destroy();

    /// <summary>Only what is new: others may write to the same graphic.</summary>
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
