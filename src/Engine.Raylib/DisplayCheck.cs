/*
 * Probes on Linux whether a window can be opened and what draws it. Run goes from the environment
 * variable to the X server and on to its GLX extension, and turns the first failure into a
 * WindowException. IsSoftware asks the current OpenGL context instead, so it has to come after the
 * window is open.
 */
using System.Runtime.InteropServices;

namespace Zentor.Engine.Raylib;

/// <summary>Asks for a display and its OpenGL before the library does: it would crash where there is none.</summary>
internal static partial class DisplayCheck
{
    public static void Run()
    {
        if (!OperatingSystem.IsLinux())
            return;
        string name = Environment.GetEnvironmentVariable("DISPLAY") ?? "";
        if (name == "")
            throw new WindowException("there is no display to open a window on (DISPLAY is not set)");
        nint display;
        try
        {
            // The null name makes Xlib read DISPLAY itself. The library is loaded at the first
            // call, so its absence shows up here.
            display = XOpenDisplay(0);
        }
        catch (DllNotFoundException)
        {
            throw new WindowException("the system library libX11 is missing");
        }

        if (display == 0)
            throw new WindowException($"the display {name} does not answer");
        try
        {
            if (!glXQueryExtension(display, out _, out _))
                throw new WindowException($"the display {name} offers no OpenGL");
        }
        catch (DllNotFoundException)
        {
            throw new WindowException("the system library libGL is missing");
        }
        finally
        {
            // Runs on success and failure alike, so the probe's connection doesn't outlive it.
            _ = XCloseDisplay(display);
        }
    }

    /// <summary>Whether the open window's pictures are drawn by the processor. Only Linux can tell; elsewhere cards are the rule.</summary>
    public static bool IsSoftware()
    {
        if (!OperatingSystem.IsLinux())
            return false;
        // Without a current context the pointer is null, which becomes an empty text and the
        // answer false.
        string renderer = Marshal.PtrToStringUTF8(glGetString(Renderer)) ?? "";
        return renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("Software");
    }

    private const int Renderer = 0x1F01;

    [LibraryImport("libGL.so.1")]
    private static partial nint glGetString(int name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libGL.so.1")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool glXQueryExtension(nint display, out int errors, out int events);
}
