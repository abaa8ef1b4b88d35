using Zentor.Engine;

namespace Zentor.Workbench.Driving;

/// <summary>How long a script waits: thirty seconds from the last moment at which something new came into sight.</summary>
internal sealed class Patience
{
    private const int Short = 30_000;

    /// <summary>For a screen that shows new things for ever.</summary>
    private const int Long = 120_000;

    private const int BetweenLooks = 250;

    private readonly HashSet<string> _seen = [];
    private readonly long _began = Environment.TickCount64;
    private long _last = Environment.TickCount64;
    private long _nextLook;

    public bool IsOver
    {
        get
        {
            long now = Environment.TickCount64;
            if (now < _nextLook)
                return false;
            _nextLook = now + BetweenLooks;
            int before = _seen.Count;
            _seen.UnionWith(Sight.Everything().Select(node => node.Name));
            if (_seen.Count > before)
                _last = now;
            return now - _last > Short || now - _began > Long;
        }
    }
}
