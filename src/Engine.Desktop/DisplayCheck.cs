/*
 * Opens a connection of its own to the X server on Linux and puts the demands in order: DISPLAY is
 * set, libX11 loads, the server answers, GLX exists, and a 3.3 context can be made. The first that
 * fails ends the constructor with a WindowException that names the reason. On success the
 * connection stays in _display until Dispose. IsSoftware stands apart from this: it needs no
 * instance, but asks the OpenGL context that is current on the calling thread.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentor.Engine.Desktop;

/// <summary>Asks for a display and its OpenGL before the library does: it would crash where there is none.</summary>
internal sealed unsafe partial class DisplayCheck : IDisposable
{
    private readonly nint _display;

    /// <summary>Keeps its connection until disposed: a display server without clients restarts, and takes no connections meanwhile.</summary>
    /// <exception cref="WindowException">No window can be opened here.</exception>
    public DisplayCheck()
    {
        // Elsewhere _display stays 0, which also tells Dispose that there is nothing to close.
        if (!OperatingSystem.IsLinux())
            return;
        string name = Environment.GetEnvironmentVariable("DISPLAY") ?? "";
        if (name == "")
            throw new WindowException("there is no display to open a window on (DISPLAY is not set)");
        // A library is loaded at the first call into it, so a missing libX11 shows up here and not
        // at the start of the program.
        try
        {
            _display = XOpenDisplay(0);
        }
        catch (DllNotFoundException)
        {
            throw new WindowException("the system library libX11 is missing");
        }

        if (_display == 0)
            throw new WindowException($"the display {name} does not answer");
        // The same goes for libGL, whose first call is glXQueryExtension. The WindowExceptions
        // thrown inside pass the catch, which takes a missing library only.
        try
        {
            if (!glXQueryExtension(_display, out _, out _))
                throw new WindowException($"the display {name} offers no OpenGL");
            if (!HasVersion(_display))
                throw new WindowException($"the display {name} offers an OpenGL older than 3.3");
        }
        catch (DllNotFoundException)
        {
            throw new WindowException("the system library libGL is missing");
        }
    }

    public void Dispose()
    {
        if (_display != 0)
            _ = XCloseDisplay(_display);
    }

    /// <summary>
    /// Tries to make a 3.3 context instead of reading a version, and destroys it again without ever
    /// making it current.
    /// </summary>
    private static bool HasVersion(nint display)
    {
        nint create = glXGetProcAddress("glXCreateContextAttribsARB");
        // No attributes means GLX's default demands. The list belongs to the caller and goes back
        // by XFree once the context has been tried.
        nint* configs = glXChooseFBConfig(display, XDefaultScreen(display), null, out int count);
        if (create == 0 || configs == null || count == 0)
            return false;
        // The display server answers a refused request by an error, which would end the process.
        nint before = XSetErrorHandler((nint)(delegate* unmanaged[Cdecl]<nint, nint, int>)&Ignore);
        // Pairs of a name and its value, ended by 0: major version 3, minor version 3.
        int* wanted = stackalloc int[] { MajorVersion, 3, MinorVersion, 3, 0 };
        nint context = ((delegate* unmanaged[Cdecl]<nint, nint, nint, int, int*, nint>)create)(display, configs[0], 0, 1, wanted);
        // Errors arrive later than the calls that cause them. Waiting for the server here lets a
        // refusal reach Ignore; with the old handler back first, it would end the process.
        _ = XSync(display, 0);
        _ = XSetErrorHandler(before);
        _ = XFree(configs);
        if (context != 0)
            glXDestroyContext(display, context);
        return context != 0;
    }

    /// <summary>
    /// Xlib calls this through a plain C pointer, so it must stay static and unmanaged. The refusal
    /// is noticed by the context being 0.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, nint error) => 0;

    /// <summary>Whether the open window's pictures are drawn by the processor. Found out on Linux only; elsewhere a graphics card is assumed.</summary>
    public static bool IsSoftware()
    {
        if (!OperatingSystem.IsLinux())
            return false;
        // Without a current context glGetString gives null, which becomes an empty name and so
        // counts as a graphics card.
        string renderer = Marshal.PtrToStringUTF8(glGetString(Renderer)) ?? "";
        return renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("Software");
    }

    private const int Renderer = 0x1F01, MajorVersion = 0x2091, MinorVersion = 0x2092;

    [LibraryImport("libGL.so.1")]
    private static partial nint glGetString(int name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libGL.so.1")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool glXQueryExtension(nint display, out int errors, out int events);

    [LibraryImport("libX11.so.6")]
    private static partial int XDefaultScreen(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(nint handler);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, int discard);

    [LibraryImport("libX11.so.6")]
    private static partial int XFree(void* data);

    [LibraryImport("libGL.so.1")]
    private static partial nint* glXChooseFBConfig(nint display, int screen, int* attributes, out int count);

    [LibraryImport("libGL.so.1", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint glXGetProcAddress(string name);

    [LibraryImport("libGL.so.1")]
    private static partial void glXDestroyContext(nint display, nint context);
}
