using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>
/// On X11 the library doesn't hear when a button is let go over another window that has taken the focus meanwhile.
/// It then takes the next press for the old one, and says nothing. So the game listens to the display itself.
/// </summary>
internal static unsafe class SwallowedPresses
{
    private const int ButtonPress = 4; // the display's number for it

    /// <summary>Call it when the library has found a display.</summary>
    public static void Report()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&Look, 0);
    }

    /// <summary>Gets each event before the library does.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Look(nint nothing, nint what)
    {
        var press = (Press*)what;
        if (press->Type != ButtonPress || press->Button > 3 || ((uint)SDL_GetMouseState(null, null) & 1u << (int)press->Button - 1) == 0)
            return true;
        var move = new SDL_Event
        {
            motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = press->X, y = press->Y },
        };
        var down = new SDL_Event
        {
            button = new SDL_MouseButtonEvent
            {
                type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = (byte)press->Button, down = true,
            },
        };
        SDL_PushEvent(&move);
        SDL_PushEvent(&down);
        return true;
    }

    /// <summary>As the display's library lays it out.</summary>
    private readonly record struct Press(
        int Type, nuint Serial, int IsSent, nint Display, nuint Window, nuint Root,
        nuint Child, nuint Time, int X, int Y, int RootX, int RootY, uint Held, uint Button);
}
