using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Counts the turns of the wheel since the last frame. The library keeps only the last one, but a quick hand or two fingers on a touchpad
/// make several in a frame.
/// </summary>
internal static unsafe partial class WheelTurns
{
    // An event of the X Window System, as 32-bit numbers: its kind comes first.
    private const int EventSize = 48, ButtonAt = 21;
    private const int ButtonPress = 4, Up = 4, Down = 5, Left = 6, Right = 7;

    public static Vector2 Counted { get; private set; }

    /// <summary>Comes before the library reads the events: what is counted here doesn't reach it. On Linux only; elsewhere the last turn has to do.</summary>
    public static void Count()
    {
        Counted = default;
        if (!OperatingSystem.IsLinux() || sizeof(nint) != 8 || glXGetCurrentDisplay() is not (not 0 and var display))
            return;
        int* what = stackalloc int[EventSize];
        while (XCheckIfEvent(display, what, &IsTurn, 0) != 0)
            Counted += what[ButtonAt] switch { Up => Vector2.UnitY, Down => -Vector2.UnitY, Left => Vector2.UnitX, _ => -Vector2.UnitX };
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int IsTurn(nint display, int* what, nint argument) => what[0] == ButtonPress && what[ButtonAt] is >= Up and <= Right ? 1 : 0;

    [LibraryImport("libGL.so.1")]
    private static partial nint glXGetCurrentDisplay();

    [LibraryImport("libX11.so.6")]
    private static partial int XCheckIfEvent(nint display, int* found, delegate* unmanaged[Cdecl]<nint, int*, nint, int> isWanted, nint argument);
}
