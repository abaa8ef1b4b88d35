using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Without a graphic it has nothing to do and removes itself.</summary>
public sealed class GraphicMaterialModifier : IMaterialModifier
{
    /// <summary>Its own object's when the template names none.</summary>
    [FromTemplate(Optional = true)] private UIGraphic? m_target = null;

    protected override void Init()
    {
        m_target ??= Get<UIGraphic>();
        if (m_target == null)
            DestroyComponent();
    }

    protected override UIGraphic? GetMaterial() => m_target.OrNone();
}
