namespace Zentor.Engine;

/// <summary>
/// Rises whenever anything that the interface draws may look different. While it stands still, the last picture's
/// lists are used again: a quiet screen costs nothing.
/// </summary>
public static class UiChanges
{
    public static int Version { get; private set; }

    public static void Mark() => Version++;

    /// <summary>An object of the 3D world changes nothing here.</summary>
    internal static void Mark(SceneObject what)
    {
        if (what.Transform is RectTransform)
            Version++;
    }
}
