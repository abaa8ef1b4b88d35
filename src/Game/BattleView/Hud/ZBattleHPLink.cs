using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The bar of an aircraft's hit points. A hit shortens the bar and lights it up; the lost part stays white for a moment. It is animated
/// here and not by tweens, because it changes all the time under fire and tweens would make garbage.
/// </summary>
public sealed class ZBattleHPLink : Component, IUpdated
{
    private const float LostStays = 0.4f;

    /// <summary>
    /// Share of the bar by which the white part shrinks each second, so that it doesn't grow over the whole bar under steady fire.
    /// </summary>
    private const float LostShrinks = 0.12f;

    [FromTemplate(Optional = true)] private readonly UIImage? m_LostImage = null;
    [FromTemplate] private readonly Colour m_NormalColor = Colour.White;
    [FromTemplate] private readonly Colour m_HitColor = Colour.White;

    private float _from;
    private float _goal;
    private float _moved = float.MaxValue; // seconds since the last hit

    public ZEntity? m_Target { get; set; }

    [FromTemplate]
    public ZBattleHPLinkType m_Type { get; set; }

    /// <summary>The bar. Hidden until an entity is assigned.</summary>
    [FromTemplate]
    public SceneObject m_Root { get; set; } = null!;

    [FromTemplate(Optional = true)]
    public SceneObject? m_Defeated { get; set; }

    /// <summary>Picture of the pilot.</summary>
    [FromTemplate(Optional = true)]
    public UIImage? m_Image { get; set; }

    [FromTemplate]
    public UIImage m_HPImage { get; set; } = null!;

    [FromTemplate(Optional = true)]
    public UIText? m_Text { get; set; }

    [FromTemplate(Optional = true)]
    public UIText? m_Name { get; set; }

    [FromTemplate]
    public float m_HitFadeDuration { get; set; } = 0.3f;

    /// <param name="fill">Share of the hit points that is left.</param>
    public void ShowHitEffect(float fill)
    {
        _from = m_HPImage.FillAmount;
        _goal = fill;
        _moved = 0;
        m_HPImage.Colour = m_HitColor;
    }

    public void ShowValue(long value)
    {
        if (m_Text != null)
            m_Text.Text = WholeNumbers.Text(value);
    }

    public void Update()
    {
        if (_moved == float.MaxValue)
            return;
        _moved += Time.Delta;
        float share = Math.Min(_moved / m_HitFadeDuration, 1);
        m_HPImage.FillAmount = _from + (_goal - _from) * Ease.OutQuad.At(share);
        m_HPImage.Colour = Colour.Mix(m_HitColor, m_NormalColor, share);
        float lost = m_LostImage?.FillAmount ?? _goal;
        float shrinks = _moved < LostStays ? LostShrinks : MathF.Max(LostShrinks, (lost - _goal) * 8);
        lost = MathF.Max(_goal, lost - shrinks * Time.Delta);
        if (m_LostImage != null)
            m_LostImage.FillAmount = lost;
        if (share >= 1 && lost <= _goal)
            _moved = float.MaxValue;
    }
}
