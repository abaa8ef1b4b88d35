/*
 * Scales the widths of trails, multiplying either the width noted in Init or, for ANIMATION, the
 * present one.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class TrailRendererSizer : IEffectSizer
{
    /// <summary>Empty: all trails on its object and below.</summary>
    [FromTemplate(Optional = true)] private Trail[] m_renderer = [];

    private float[] m_originStartSize = [];

    protected override void Init()
    {
        if (m_renderer.Length == 0)
            m_renderer = [.. Object.AllBelow<Trail>()];
        // Read only once the list is settled, because DealSize uses one index for both arrays.
        m_originStartSize = [.. m_renderer.Select(trail => trail.Width)];
    }

    protected override void DealSize(float scale)
    {
        for (int i = 0; i < m_renderer.Length; i++)
            m_renderer[i].Width = (m_type == NotifyType.ANIMATION ? m_renderer[i].Width : m_originStartSize[i]) * scale;
    }
}
