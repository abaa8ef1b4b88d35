using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Drives a property of a graphic. Without a graphic it removes itself.</summary>
public sealed class GraphicMaterialModifier : IMaterialModifier
{
    /// <summary>Null: the graphic of its own object.</summary>
    [FromTemplate(Optional = true)] private UIGraphic? m_target = null;

    protected override void Init()
    {
        m_target ??= Get<UIGraphic>();
        if (m_target == null)
            DestroyComponent();
    }

    protected override UIGraphic? GetMaterial() => m_target.OrNone();
}
