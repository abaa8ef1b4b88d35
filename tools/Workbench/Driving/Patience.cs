namespace Zentor.Workbench.Driving;

/// <summary>
/// How long a script waits: thirty seconds from the last moment at which something new came into sight. A slow machine gets longer,
/// until it has made as many pictures as others make in a good part of that time. Asked once a picture.
/// </summary>
internal sealed class Patience
{
    private const int Short = 30_000;

    /// <summary>For a screen that shows new things for ever.</summary>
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
                (_last, _lastPicture) = (now, _pictures);
            return IsLonger(Short, now - _last, _pictures - _lastPicture) || IsLonger(Long, now - _began, _pictures);
        }
    }

    private static bool IsLonger(int limit, long milliseconds, long pictures) => milliseconds > limit && pictures > limit / MillisecondsPerPicture;
}
