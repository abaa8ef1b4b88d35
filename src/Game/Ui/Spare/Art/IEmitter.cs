using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of components that emit something at intervals while they are switched on.</summary>
public abstract class IEmitter : Component, ILateUpdateHandler
{
    /// <summary>Switches it on and off, also from a timeline.</summary>
    [FromTemplate]
    public bool m_emit { get; set; }

    /// <summary>Emits once at the start, too, before the first interval.</summary>
    [FromTemplate] private readonly bool m_emitWhenStart = false;

    [FromTemplate] private readonly bool m_disableAfterEmit = false;

    /// <summary>Seconds of game time from one emission to the next.</summary>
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
