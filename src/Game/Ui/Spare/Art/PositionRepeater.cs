using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Swings the object to and fro about the middle of its parent.</summary>
public sealed class PositionRepeater : Mover
{
    /// <summary>Seconds for one swing to and fro.</summary>
    [FromTemplate] private readonly float m_time = 1;

    /// <summary>True to slow down towards the ends, false for an even speed.</summary>
    [FromTemplate] private readonly bool m_smooth = true;

    private float _currentTime;

    protected override void Move(Transform target)
    {
        if (m_time <= 0)
            return;
        _currentTime = (_currentTime + Time.Delta) % m_time;
        float share = _currentTime / m_time;
        target.LocalPosition = m_add * (m_smooth ? MathF.Sin(share * MathF.Tau) : 1 - MathF.Abs((share + 0.25f) % 1 * 4 - 2));
    }
}
