using System.Runtime.InteropServices;

namespace Zentor.Engine.Raylib;

/// <summary>Where the processor draws, textures lie in the C library's memory. Linux's keeps the room of those that went.</summary>
internal static partial class FreeBlocks
{
    /// <summary>Gives it back to the system. Takes some milliseconds.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = malloc_trim(0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, with other habits.
        }
    }

    [LibraryImport("libc.so.6")]
    private static partial int malloc_trim(nuint kept);
}
