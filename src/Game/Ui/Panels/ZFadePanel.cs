using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Fades a whole group in and out.</summary>
public sealed class ZFadePanel : TweenPanel
{
    [FromTemplate] private readonly CanvasGroup m_CoverGroup = null!;
    [FromTemplate] private readonly Ease m_Ease = Ease.OutQuad;
    [FromTemplate] private readonly float m_TweenDuration = 0.25f;

    /// <summary>True to run on real time.</summary>
    [FromTemplate] private readonly bool m_IndependentUpdate = false;

    public override IAsyncOperation Tween(TweenPanelMethod method)
    {
        if (!Enum.IsDefined(method))
            return Async.FromError(new ArgumentException("invalid method"));
        Engine.Tween.KillAll(m_CoverGroup);
        if (method == TweenPanelMethod.Initial)
            m_CoverGroup.Alpha = 0;
        m_CoverGroup.BlocksTouches = method != TweenPanelMethod.Hide; // a panel takes touches as soon as it begins to appear
        float goal = method == TweenPanelMethod.Hide ? 0 : 1;
        return m_CoverGroup.FadeTo(goal, m_TweenDuration).Ease(m_Ease).Unscaled(m_IndependentUpdate).ToAsync();
    }
}
