/*
 * Fades a graphic as the panel's tween: Tween hands the requested method to Fade together with the
 * end alpha, duration and ease from the template.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Dims what lies behind a window.</summary>
public sealed class SampleWindowBackground : TweenPanel
{
    [FromTemplate] private readonly UIGraphic m_BackgroundGraphic = null!;
    [FromTemplate] private readonly float m_AlphaEndValue = 0.74f;
    [FromTemplate] private readonly float m_TweenDuration = 0.12f;
    [FromTemplate] private readonly Ease m_Ease = Ease.OutQuad;

    public override IAsyncOperation Tween(TweenPanelMethod method) =>
        Fade(m_BackgroundGraphic, method, m_AlphaEndValue, m_TweenDuration, m_Ease);
}
