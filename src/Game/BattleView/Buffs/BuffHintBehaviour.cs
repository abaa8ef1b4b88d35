using System.Globalization;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A few words over an entity that tell what a buff has done. Those of one entity come one after the other.</summary>
public sealed class BuffHintBehaviour : Component
{
    private const float Margin = 12;

    private string _format = "";
    private Fixed64? _value;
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

    /// <summary>The buff that it was made for.</summary>
    public ZBuff? Target { get; private set; }

    /// <summary>Whose copy it is.</summary>
    public Prefab<BuffHintBehaviour> Source { get; set; } = null!;

    public bool IsPlaying => m_Timeline.IsPlaying;

    public bool IsComplete => IsDestroyed || _played && !IsPlaying;

    public float SecondsLeft => (float)(m_Timeline.Duration - m_Timeline.Time);

    public void Assign(ZBuff buff, Fixed64 value)
    {
        Target = buff;
        _played = false;
        if (value == _value)
            return; // the words are still there from the last time
        _value = value;
        m_Text.Text = m_ValueKind switch
        {
            ValueKind.Percentage => string.Format(CultureInfo.CurrentCulture, _format, ((double)(value * (Fixed64)100L)).ToString("0.##", CultureInfo.CurrentCulture)),
            ValueKind.Nummeric => string.Format(CultureInfo.CurrentCulture, _format, (long)Math.Round((double)value, MidpointRounding.AwayFromZero)),
            _ => _format,
        };
    }

    public void Play()
    {
        Object.SetActive(true);
        _played = true;
        m_Timeline.Play();
    }

    /// <summary>Beside the edge of the picture the words stay where they can be read.</summary>
    /// <param name="sight">In the space that it lies in.</param>
    public void StayWithin(Area sight)
    {
        float half = Math.Min(m_Text.Layout.Size.X / 2 + Margin, sight.Width / 2); // in a narrow picture they stand in its middle
        Rect.LocalPosition = Rect.LocalPosition with { X = Math.Clamp(Rect.LocalPosition.X, sight.Min.X + half, sight.Max.X - half) };
    }

    protected override void OnCreated() => _format = Texts.Get(m_StringID);

    /// <summary>The timeline's first moment: nothing to be seen yet.</summary>
    protected override void OnEnabled() => m_Timeline.Evaluate();
}
