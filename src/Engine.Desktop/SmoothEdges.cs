using System.Runtime.InteropServices;

namespace Zentor.Engine.Desktop;

/// <summary>
/// Smooth edges where the processor draws, since its windows offer none. The 3D views are drawn into a buffer with four samples
/// for each pixel, which is then copied into the window. It switches itself off where the machine is too slow for it.
/// </summary>
internal sealed partial class SmoothEdges
{
    private const int Looks = 4;

    /// <summary>Seconds that a picture may take.</summary>
    private const double Limit = 1 / 30.0;

    /// <summary>It switches off after this many more slow frames than quick ones. Single hitches don't reach that.</summary>
    private const int Patience = 60;

    /// <summary>
    /// It switches on again after this many frames that took less than a quarter
    /// of <see cref="Limit"/>: another program had kept the machine busy.
    /// </summary>
    private const int Recovery = 600;

    private readonly uint[] _buffers = new uint[2];
    private uint _frame;
    private (int Width, int Height) _size;
    private int _slow, _quick;
    private bool _works = OperatingSystem.IsLinux();

    /// <summary>False when the machine is too slow for a window of this size, or can't do it at all.</summary>
    public bool IsOn => _works && _slow < Patience;

    /// <summary>Directs all drawing from now on into the buffer.</summary>
    public void Use(int width, int height)
    {
        Prepare(width, height);
        glBindFramebuffer(Framebuffer, _frame);
    }

    /// <summary>Allocates the buffer, which takes longer than a frame.</summary>
    public void Prepare(int width, int height)
    {
        if (_size == (width, height))
            return;
        Make(width, height);
        glBindFramebuffer(Framebuffer, 0);
    }

    /// <summary>Copies the buffer into the window. What is drawn next goes to the window again.</summary>
    public void Show()
    {
        glBindFramebuffer(ReadFramebuffer, _frame);
        glBindFramebuffer(DrawFramebuffer, 0);
        glBlitFramebuffer(0, 0, _size.Width, _size.Height, 0, 0, _size.Width, _size.Height, ColourBuffer, Nearest);
        glBindFramebuffer(Framebuffer, 0);
    }

    /// <param name="seconds">That the last frame took.</param>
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

    /// <summary>Tries again, for a window of another size.</summary>
    public void Reset() => _slow = _quick = 0;

    /// <summary>Frees the buffer, which is as large as eight pictures of the window.</summary>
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
