using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Shows the time that is left, and warns in each of the last seconds.</summary>
public sealed class ZBattleTimeBehaviour : Component
{
    [FromTemplate] private readonly UIText m_Value = null!;
    [FromTemplate] private readonly TimelineDirector m_WarningPlayable = null!;

    private int _shown = -1;

    /// <summary>Seconds at which the next warning comes; falls by one with each.</summary>
    [FromTemplate]
    public float m_WarningCounter { get; set; } = 10;

    public static string ToString(int totalSeconds) =>
        $"{totalSeconds / 60:00}:{totalSeconds % 60:00}";

    public void Assign(Fixed totalSeconds)
    {
        if (m_WarningCounter >= totalSeconds)
        {
            m_WarningCounter--;
            m_WarningPlayable.Time = 0;
            m_WarningPlayable.Play();
        }

        int seconds = Math.Max(totalSeconds, 0);
        if (seconds == _shown)
            return;
        _shown = seconds;
        m_Value.Text = ToString(seconds);
    }
}
