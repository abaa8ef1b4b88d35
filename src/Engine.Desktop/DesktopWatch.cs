using System.Diagnostics;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Ends the game when its Wayland desktop has crashed or the player has logged out. The library asks the game to close then, but as often
/// it waits for the desktop itself, for ever: the game would go on unseen and keep the player's state locked for the next start.
/// </summary>
internal sealed unsafe partial class DesktopWatch : IDisposable
{
    /// <summary>Seconds for the game to close by itself.</summary>
    private const int Patience = 5;

    private const short HangUp = 0x10; // the system's number

    private readonly Timer? _timer;
    private int _gone;

    /// <summary>Call it when the library has found a display.</summary>
    public DesktopWatch()
    {
        if (SDL_GetCurrentVideoDriver() != "wayland")
            return; // X11's own library ends the program
        int connection = wl_display_get_fd(
            SDL_GetPointerProperty(SDL_GetGlobalProperties(), SDL_PROP_GLOBAL_VIDEO_WAYLAND_WL_DISPLAY_POINTER, 0));
        _timer = new Timer(_ => Look(connection), null, 1000, 1000);
    }

    public void Dispose() => _timer?.Dispose();

    internal static bool IsCut(int connection)
    {
        var state = new State { File = connection };
        return poll(&state, 1, 0) > 0 && (state.Found & HangUp) != 0;
    }

    private void Look(int connection)
    {
        if (IsCut(connection) && ++_gone == Patience)
            Process.GetCurrentProcess().Kill(); // the thread that could end it in order hangs; all that players have is on the disk
    }

    [LibraryImport("libwayland-client.so.0")]
    private static partial int wl_display_get_fd(nint display);

    [LibraryImport("libc")]
    private static partial int poll(State* states, nuint count, int milliseconds);

    private struct State
    {
        public int File;
        public short Wanted; // nothing: the system always tells of an end
        public short Found;
    }
}
