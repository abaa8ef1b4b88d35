using System.Runtime.InteropServices;

namespace Zentor.Engine.Raylib;

/// <summary>
/// Where the processor draws, each texture is a block of the C library's memory. Linux's would keep those that were freed, in
/// gaps that nothing fits into.
/// </summary>
internal static partial class LargeBlocks
{
    private const int MapFrom = -3, Large = 128 << 10;

    /// <summary>From now on they go back to the system at once.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = mallopt(MapFrom, Large);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, with other habits.
        }
    }

    /// <summary>What lies free among smaller blocks, too. Takes some milliseconds.</summary>
    public static void GiveBackAll()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = malloc_trim(0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // See above.
        }
    }

    [LibraryImport("libc.so.6")]
    private static partial int malloc_trim(nuint kept);

    [LibraryImport("libc.so.6")]
    private static partial int mallopt(int what, int value);
}
