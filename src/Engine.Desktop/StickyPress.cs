using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Remembers a press of a mouse button that ended before the program asked: a quick tap during a slow frame, or any on a touchpad. The
/// library below Raylib keeps such a press in its window record when told to, but Raylib shows no way to it. So the
/// record is read directly, where its layout is known and proves itself; elsewhere such a tap is lost.
/// </summary>
internal sealed unsafe class StickyPress
{
    // Offsets in the window record of GLFW, as it is in Raylib 5.5 with 64-bit pointers.
    private const int StickyAt = 132, CursorModeAt = 140, LeftButtonAt = 144;
    private const int NormalCursor = 0x34001, Stuck = 3;

    private readonly byte* _window;

    public StickyPress()
    {
        if (!OperatingSystem.IsLinux() || sizeof(nint) != 8)
            return; // elsewhere the handle is the system's own window
        var window = (byte*)Rl.GetWindowHandle();
        if ((nint)window < 0x10000 || *(int*)(window + CursorModeAt) != NormalCursor)
            return;
        *(int*)(window + StickyAt) = 1;
        _window = window;
    }

    /// <summary>True once after each press that has ended.</summary>
    public bool Take(MouseButton button)
    {
        if (_window == null || _window[LeftButtonAt + (int)button] != Stuck)
            return false;
        _window[LeftButtonAt + (int)button] = 0;
        return true;
    }
}
