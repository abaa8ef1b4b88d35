using System.Runtime.InteropServices;

namespace Zentor.Engine.Raylib;

/// <summary>
/// Where the processor draws, windows have no smooth edges to offer. So what the cameras see is drawn beside the window, with
/// four looks at each pixel, and then shown. That costs time: on a slow machine the picture's pace is worth more.
/// </summary>
internal sealed partial class SmoothEdges
{
    private const int Looks = 4;

    /// <summary>Seconds that a picture may take.</summary>
    private const double Limit = 1 / 30.0;

    /// <summary>So many more slow pictures than quick ones say that the machine can't keep up; hitches don't.</summary>
    private const int Patience = 60;

    /// <summary>So many pictures that took a quarter of their time say that there is room again: something else had kept the machine busy.</summary>
    private const int Recovery = 600;

    private readonly uint[] _buffers = new uint[2];
    private uint _frame;
    private (int Width, int Height) _size;
    private int _slow, _quick;
    private bool _works = OperatingSystem.IsLinux();

    /// <summary>False when the machine is too slow for a window of this size, or can't do it at all.</summary>
    public bool IsOn => _works && _slow < Patience;

    /// <summary>What is drawn from now on goes there.</summary>
    public void Use(int width, int height)
    {
        Prepare(width, height);
        glBindFramebuffer(Framebuffer, _frame);
    }

    /// <summary>Finds the room, which takes longer than a picture.</summary>
    public void Prepare(int width, int height)
    {
        if (_size == (width, height))
            return;
        Make(width, height);
        glBindFramebuffer(Framebuffer, 0);
    }

    /// <summary>Puts it into the window, into which all else is drawn.</summary>
    public void Show()
    {
        glBindFramebuffer(ReadFramebuffer, _frame);
        glBindFramebuffer(DrawFramebuffer, 0);
        glBlitFramebuffer(0, 0, _size.Width, _size.Height, 0, 0, _size.Width, _size.Height, ColourBuffer, Nearest);
        glBindFramebuffer(Framebuffer, 0);
    }

    /// <param name="seconds">What the last picture took.</param>
    public void Judge(double seconds)
    {
        if (IsOn)
        {
            _slow = Math.Max(0, _slow + (seconds > Limit ? 1 : -1));
            if (!IsOn)
                Free();
        }
        else if ((_quick = seconds < Limit / 4 ? _quick + 1 : Math.Max(0, _quick - 10)) > Recovery)
            Reset();
    }

    /// <summary>A window of another size has its chance.</summary>
    public void Reset() => _slow = _quick = 0;

    /// <summary>Gives the room back: that of eight pictures.</summary>
    private unsafe void Free()
    {
        if (_size == default)
            return;
        _size = default;
        fixed (uint* frame = &_frame, buffers = _buffers)
        {
            glDeleteFramebuffers(1, frame);
            glDeleteRenderbuffers(2, buffers);
        }
    }

    private unsafe void Make(int width, int height)
    {
        Free();
        fixed (uint* frame = &_frame, buffers = _buffers)
        {
            glGenFramebuffers(1, frame);
            glGenRenderbuffers(2, buffers);
        }

        _size = (width, height);
        glBindFramebuffer(Framebuffer, _frame);
        Attach(0, Rgba8, Colour0);
        Attach(1, Depth24, Depth);
        _works = glCheckFramebufferStatus(Framebuffer) == Complete;
    }

    private void Attach(int buffer, uint format, uint place)
    {
        glBindRenderbuffer(Renderbuffer, _buffers[buffer]);
        glRenderbufferStorageMultisample(Renderbuffer, Looks, format, _size.Width, _size.Height);
        glFramebufferRenderbuffer(Framebuffer, place, Renderbuffer, _buffers[buffer]);
    }

    private const uint Framebuffer = 0x8D40, ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, Renderbuffer = 0x8D41, Colour0 = 0x8CE0, Depth = 0x8D00;
    private const uint Rgba8 = 0x8058, Depth24 = 0x81A6, Complete = 0x8CD5, ColourBuffer = 0x4000, Nearest = 0x2600;

    [LibraryImport("libGL.so.1")]
    private static unsafe partial void glGenFramebuffers(int count, uint* names);

    [LibraryImport("libGL.so.1")]
    private static unsafe partial void glDeleteFramebuffers(int count, uint* names);

    [LibraryImport("libGL.so.1")]
    private static partial void glBindFramebuffer(uint target, uint name);

    [LibraryImport("libGL.so.1")]
    private static unsafe partial void glGenRenderbuffers(int count, uint* names);

    [LibraryImport("libGL.so.1")]
    private static unsafe partial void glDeleteRenderbuffers(int count, uint* names);

    [LibraryImport("libGL.so.1")]
    private static partial void glBindRenderbuffer(uint target, uint name);

    [LibraryImport("libGL.so.1")]
    private static partial void glRenderbufferStorageMultisample(uint target, int samples, uint format, int width, int height);

    [LibraryImport("libGL.so.1")]
    private static partial void glFramebufferRenderbuffer(uint target, uint place, uint bufferTarget, uint buffer);

    [LibraryImport("libGL.so.1")]
    private static partial uint glCheckFramebufferStatus(uint target);

    [LibraryImport("libGL.so.1")]
    private static partial void glBlitFramebuffer(int fromX0, int fromY0, int fromX1, int fromY1, int toX0, int toY0, int toX1, int toY1, uint mask, uint filter);
}
