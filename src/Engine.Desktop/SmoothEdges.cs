namespace Zentor.Engine.Desktop;

/// <summary>
/// Smooth edges where the processor draws, since its windows offer none. The 3D views are drawn into a buffer with four samples
/// for each pixel, which is then copied into the window. What lies beside the game's picture has no edges and isn't drawn there: in a
/// wide window that is most of it. It switches itself off where the machine is too slow for it.
/// </summary>
internal sealed unsafe class SmoothEdges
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

    private uint _frame, _colours, _depths;
    private (int Width, int Height) _size;
    private int _slow, _quick;
    private bool _works = true;

    /// <summary>False when the machine is too slow for a window of this size, or can't do it at all.</summary>
    public bool IsOn => _works && _slow < Patience;

    /// <summary>Directs all drawing from now on into the buffer.</summary>
    public void Use(int width, int height)
    {
        Prepare(width, height);
        Gl.BindFramebuffer(Gl.Framebuffer, _frame);
    }

    /// <summary>Allocates the buffer, which takes longer than a frame.</summary>
    public void Prepare(int width, int height)
    {
        if (_size == (width, height))
            return;
        Make(width, height);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }

    /// <summary>Copies the buffer to that place in the window. What is drawn next goes to the window again.</summary>
    public void Show(int x, int y)
    {
        Gl.BindFramebuffer(Gl.ReadFramebuffer, _frame);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, 0);
        Gl.BlitFramebuffer(0, 0, _size.Width, _size.Height, x, y, x + _size.Width, y + _size.Height, Gl.ColourBuffer, Gl.Nearest);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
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
        else
        {
            _quick = seconds < Limit / 4 ? _quick + 1 : Math.Max(0, _quick - 10);
            if (_quick > Recovery)
                Reset();
        }
    }

    /// <summary>Tries again, for a window of another size.</summary>
    public void Reset() => _slow = _quick = 0;

    /// <summary>Frees the buffer, which is as large as eight pictures.</summary>
    private void Free()
    {
        if (_size == default)
            return;
        _size = default;
        Gl.Free(Gl.DeleteFramebuffers, _frame);
        Gl.Free(Gl.DeleteRenderbuffers, _colours);
        Gl.Free(Gl.DeleteRenderbuffers, _depths);
    }

    private void Make(int width, int height)
    {
        Free();
        _size = (width, height);
        _frame = Gl.New(Gl.GenFramebuffers);
        Gl.BindFramebuffer(Gl.Framebuffer, _frame);
        _colours = NewBuffer(Gl.Rgba8, Gl.Colour0);
        _depths = NewBuffer(Gl.Depth24, Gl.Depth);
        _works = Gl.CheckFramebufferStatus(Gl.Framebuffer) == Gl.Complete;
    }

    private uint NewBuffer(uint format, uint place)
    {
        uint buffer = Gl.New(Gl.GenRenderbuffers);
        Gl.BindRenderbuffer(Gl.Renderbuffer, buffer);
        Gl.RenderbufferStorageMultisample(Gl.Renderbuffer, Looks, format, _size.Width, _size.Height);
        Gl.FramebufferRenderbuffer(Gl.Framebuffer, place, Gl.Renderbuffer, buffer);
        return buffer;
    }
}
