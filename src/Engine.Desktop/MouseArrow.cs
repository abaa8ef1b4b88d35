using System.Runtime.InteropServices;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Shows and hides the mouse's arrow. On Linux the library would end the window's hold on a pressed mouse with it: when the button is
/// released outside the window, the program would never hear of it.
/// </summary>
internal static partial class MouseArrow
{
    public static void Show(bool shows)
    {
        if (OperatingSystem.IsLinux())
            ShowOnLinux(shows);
        else if (shows)
            Rl.ShowCursor();
        else
            Rl.HideCursor();
    }

    private static void ShowOnLinux(bool shows)
    {
        if (glXGetCurrentDisplay() is not (not 0 and var display))
            return;
        try
        {
            if (shows)
                XFixesShowCursor(display, XDefaultRootWindow(display));
            else
                XFixesHideCursor(display, XDefaultRootWindow(display));
        }
        catch (DllNotFoundException)
        {
            // Then the arrow stays.
        }
    }

    [LibraryImport("libGL.so.1")]
    private static partial nint glXGetCurrentDisplay();

    [LibraryImport("libX11.so.6")]
    private static partial nuint XDefaultRootWindow(nint display);

    [LibraryImport("libXfixes.so.3")]
    private static partial void XFixesHideCursor(nint display, nuint window);

    [LibraryImport("libXfixes.so.3")]
    private static partial void XFixesShowCursor(nint display, nuint window);
}
