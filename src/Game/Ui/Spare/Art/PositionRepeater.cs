using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Swings to and fro about the middle of the object's parent.</summary>
public sealed class PositionRepeater : Mover
{
    /// <summary>Seconds to and fro.</summary>
    [FromTemplate] private readonly float m_time = 1;

    /// <summary>Slower towards the ends; else at one speed.</summary>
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
