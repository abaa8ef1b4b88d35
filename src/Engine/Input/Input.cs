namespace Zentor.Engine;

/// <summary>Takes what people do from windows, scripts and tests, and hands it out at the start of the next frame.</summary>
public static class Input
{
    private static readonly List<InputEvent> Waiting = [];
    private static readonly List<InputEvent> Now = [];

    /// <summary>This frame's events, oldest first.</summary>
    public static IReadOnlyList<InputEvent> Events => Now;

    public static void Post(InputEvent what) => Waiting.Add(what);

    public static bool WentDown(Key key)
    {
        for (int i = 0; i < Now.Count; i++)
            if (Now[i].Kind == InputKind.KeyDown && Now[i].Key == key)
                return true;
        return false;
    }

    internal static void NextFrame()
    {
        Now.Clear();
        Now.AddRange(Waiting);
        Waiting.Clear();
    }
}
