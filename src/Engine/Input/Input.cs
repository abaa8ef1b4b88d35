namespace Zentor.Engine;

/// <summary>Takes what people do from windows, scripts and tests, and hands it out at the start of the next frame.</summary>
public static class Input
{
    private static readonly List<InputEvent> _waiting = [];
    private static readonly List<InputEvent> _now = [];

    /// <summary>This frame's events, oldest first.</summary>
    public static IReadOnlyList<InputEvent> Events => _now;

    public static void Post(InputEvent what) => _waiting.Add(what);

    public static bool WentDown(Key key)
    {
        for (int i = 0; i < _now.Count; i++)
            if (_now[i].Kind == InputKind.KeyDown && _now[i].Key == key)
                return true;
        return false;
    }

    internal static void NextFrame()
    {
        _now.Clear();
        _now.AddRange(_waiting);
        _waiting.Clear();
    }
}
