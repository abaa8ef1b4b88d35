/*
 * Sets the widths of a group of lines to the template's widths times a scale. Init settles which
 * lines, and DealSize then writes both ends.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class LineRendererSizer : IEffectSizer
{
    /// <summary>Empty: all lines on its object and below.</summary>
    [FromTemplate(Optional = true)] private LineRenderer[] m_renderer = [];

    [FromTemplate] private readonly float m_startSize = 0;
    [FromTemplate] private readonly float m_endSize = 0;

    protected override void Init()
    {
        if (m_renderer.Length == 0)
            m_renderer = [.. Object.AllBelow<LineRenderer>()];
    }

    protected override void DealSize(float scale)
    {
        foreach (LineRenderer line in m_renderer)
        {
            // Starts from the template's width, not the line's present one, so repeated calls
            // don't compound.
            line.StartWidth = m_startSize * scale;
            line.EndWidth = m_endSize * scale;
        }
    }
}
