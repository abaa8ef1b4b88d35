namespace Zentor.Engine;

/// <summary>
/// Rises whenever anything that the interface draws may look different. While it stands still, the last picture's
/// lists are used again: a quiet screen costs nothing.
/// </summary>
public static class UiChanges
{
    public static int Version { get; private set; }

    public static void Mark() => Version++;

    /// <summary>Objects of the 3D world are ignored.</summary>
    internal static void Mark(SceneObject what)
    {
        if (what.Transform is RectTransform)
            Version++;
    }
}
