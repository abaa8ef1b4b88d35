namespace Zentor.Workbench.Driving;

/// <summary>
/// Ends a script's step when nothing new has appeared for thirty seconds. A slow machine gets longer, until it has drawn enough
/// frames. Asked once a frame.
/// </summary>
internal sealed class Patience
{
    private const int Short = 30_000;

    /// <summary>Milliseconds for a whole step, for screens that show new things for ever.</summary>
    private const int Long = 120_000;

    private const int MillisecondsPerPicture = 6;

    private const int BetweenLooks = 250;

    private readonly HashSet<string> _seen = [];
    private readonly long _began = Environment.TickCount64;
    private long _last = Environment.TickCount64;
    private long _nextLook;
    private long _pictures;
    private long _lastPicture;

    public bool IsOver
    {
        get
        {
            _pictures++;
            long now = Environment.TickCount64;
            if (now < _nextLook)
                return false;
            _nextLook = now + BetweenLooks;
            int before = _seen.Count;
            _seen.UnionWith(Sight.Everything().Select(node => node.Name));
            if (_seen.Count > before)
            {
                _last = now;
                _lastPicture = _pictures;
            }

            return IsLonger(Short, now - _last, _pictures - _lastPicture) || IsLonger(Long, now - _began, _pictures);
        }
    }

    private static bool IsLonger(int limit, long milliseconds, long pictures) =>
        milliseconds > limit && pictures > limit / MillisecondsPerPicture;
}
