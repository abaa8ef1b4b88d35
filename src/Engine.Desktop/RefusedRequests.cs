using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Lets the game go on when an X11 display refuses a request: by itself that display's library ends the program. Requests are refused where
/// the graphics driver is missing, or was updated and not started anew: then the window can't be opened, and the player is to be told.
/// Later they are when another program asks for a text that was copied in the game, and closes before the answer.
/// </summary>
internal static unsafe partial class RefusedRequests
{
    /// <summary>Call it when the library has found a display.</summary>
    public static void Outlive()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            XSetErrorHandler(&Ignore);
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, nint error) => 0;
}
