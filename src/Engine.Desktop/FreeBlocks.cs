using System.Runtime.InteropServices;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Where the processor draws, textures lie in the C library's memory, and Linux's C library keeps the memory of freed ones. This
/// makes it give that back.
/// </summary>
internal static partial class FreeBlocks
{
    private const int TrimThreshold = -1, MapThreshold = -3; // the library's numbers for its options

    /// <summary>
    /// From now on large blocks go back to the system as soon as they are freed. Without fixed limits the library would raise
    /// them with the first block freed, and keep the rest.
    /// </summary>
    public static void KeepFew() => Try(static () => _ = mallopt(MapThreshold, 1 << 18) + mallopt(TrimThreshold, 1 << 22));

    /// <summary>Gives all of it back to the system. Takes some milliseconds.</summary>
    public static void GiveBack() => Try(static () => _ = malloc_trim(0));

    private static void Try(Action ask)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            ask();
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library has no such options.
        }
    }

    [LibraryImport("libc.so.6")]
    private static partial int malloc_trim(nuint kept);

    [LibraryImport("libc.so.6")]
    private static partial int mallopt(int option, int value);
}
