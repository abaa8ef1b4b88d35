using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of what emits again and again while it is switched on.</summary>
public abstract class IEmitter : Component, ILateUpdateHandler
{
    /// <summary>Timelines may switch it.</summary>
    [FromTemplate]
    public bool m_emit { get; set; }

    /// <summary>Once at the very beginning too.</summary>
    [FromTemplate] private readonly bool m_emitWhenStart = false;

    [FromTemplate] private readonly bool m_disableAfterEmit = false;

    /// <summary>Seconds of game time between two times.</summary>
    [FromTemplate] private readonly float m_time = 1;

    private double _time;
    private bool _emit;

    [BoundInTemplate]
    public void OnEmit()
    {
        Emit();
        if (m_disableAfterEmit)
            m_emit = false;
    }

    public void OnLateUpdateManaged()
    {
        if (m_emit != _emit)
        {
            _emit = m_emit;
            if (!_emit)
                return;
            _time = Time.Now + m_time;
            if (m_emitWhenStart)
                OnEmit();
        }

        if (!_emit || Time.Now < _time)
            return;
        _time = Time.Now + m_time;
        OnEmit();
    }

    protected abstract void Emit();

    protected override void OnEnabled()
    {
        _emit = !m_emit;
        UpdateManager.Add(this);
    }

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
