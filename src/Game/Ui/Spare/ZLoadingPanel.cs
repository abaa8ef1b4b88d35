using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Fades one graphic in and out, on game time.</summary>
public sealed class ZLoadingPanel : TweenPanel
{
    [FromTemplate] private readonly UIGraphic m_CoverGraphic = null!;
    [FromTemplate] private readonly Ease m_Ease = Ease.OutQuad;
    [FromTemplate] private readonly float m_TweenDuration = 0.25f;

    public override IAsyncOperation Tween(TweenPanelMethod method) => Fade(m_CoverGraphic, method, 1, m_TweenDuration, m_Ease);
}
