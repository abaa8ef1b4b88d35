using System.Globalization;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A few words over an entity that tell what a buff has done. Those of one entity come one after the other.</summary>
public sealed class BuffHintBehaviour : Component
{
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

    public bool IsPlaying => m_Timeline.IsPlaying;

    public bool IsComplete => IsDestroyed || _played && m_Timeline.Time >= m_Timeline.Duration;

    public void Assign(ZBuff buff, Fixed64 value)
    {
        string format = Texts.Get(m_StringID);
        m_Text.Text = m_ValueKind switch
        {
            ValueKind.Percentage => string.Format(CultureInfo.CurrentCulture, format, ((double)(value * (Fixed64)100L)).ToString("0.##", CultureInfo.CurrentCulture)),
            ValueKind.Nummeric => string.Format(CultureInfo.CurrentCulture, format, (long)Math.Round((double)value, MidpointRounding.AwayFromZero)),
            _ => format,
        };
        Target = buff;
    }

    public void Play()
    {
        _played = true;
        m_Timeline.Play();
    }

    public async Task WaitAndPlay(BuffHintBehaviour before)
    {
        Object.SetActive(false);
        await Wait.Until(() => before.IsComplete, Destroyed);
        Object.SetActive(true);
        Play();
    }
}
