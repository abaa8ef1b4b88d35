using System.Globalization;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A few words over an entity that tell what a buff has done. Several hints of one entity play one after the other.</summary>
public sealed class BuffHintBehaviour : Component
{
    private const float Margin = 12;

    private string _format = "";
    private bool _played;

    public enum ValueKind
    {
        Simple = 0,
        Nummeric = 1,
        Percentage = 2,
    }

    [FromTemplate]
    public UIText m_Text { get; set; } = null!;

    public long m_StringID { get; set; }

    public ValueKind m_ValueKind { get; set; }

    [FromTemplate]
    public TimelineDirector m_Timeline { get; set; } = null!;

    /// <summary>The buff that the words are about.</summary>
    public ZBuff? Target { get; private set; }

    /// <summary>The number in its words.</summary>
    public Fixed64? Value { get; private set; }

    /// <summary>The template and pool that it comes from.</summary>
    public Prefab<BuffHintBehaviour> Source { get; set; } = null!;

    public bool IsPlaying => m_Timeline.IsPlaying;

    public bool IsComplete => IsDestroyed || _played && !IsPlaying;

    public float SecondsLeft => (float)(m_Timeline.Duration - m_Timeline.Time);

    public void Assign(ZBuff buff, Fixed64 value)
    {
        Target = buff;
        _played = false;
        if (value == Value)
            return; // the text is still the right one from its last use
        Value = value;
        m_Text.Text = m_ValueKind switch
        {
            ValueKind.Percentage => string.Format(CultureInfo.CurrentCulture, _format,
                ((double)(value * (Fixed64)100L)).ToString("0.##", CultureInfo.CurrentCulture)),
            ValueKind.Nummeric =>
                string.Format(CultureInfo.CurrentCulture, _format, (long)Math.Round((double)value, MidpointRounding.AwayFromZero)),
            _ => _format,
        };
    }

    public void Play()
    {
        Object.SetActive(true);
        _played = true;
        m_Timeline.Play();
    }

    /// <summary>Moves the words sideways so that the edge of the picture doesn't cut them off.</summary>
    /// <param name="sight">The visible area, in the space of its parent.</param>
    public void StayWithin(Area sight)
    {
        // Where the picture is narrower than the words, they stand in its middle.
        float half = Math.Min(m_Text.Layout.Size.X / 2 + Margin, sight.Width / 2);
        Rect.LocalPosition = Rect.LocalPosition with { X = Math.Clamp(Rect.LocalPosition.X, sight.Min.X + half, sight.Max.X - half) };
    }

    protected override void OnCreated() => _format = Texts.Get(m_StringID);

    /// <summary>Applies the timeline's first moment, in which the words are still invisible.</summary>
    protected override void OnEnabled() => m_Timeline.Evaluate();
}
