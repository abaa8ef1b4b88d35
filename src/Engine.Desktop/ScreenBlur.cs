using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>Copies a part of the window into a texture and draws it there once more, blurred.</summary>
internal sealed unsafe class ScreenBlur
{
    private const int Texture2D = 0x0DE1;

    private static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void> _copy = FindCopy();

    private readonly ShaderProgram _shader = new("blur.vert", "blur.frag");
    private readonly int _picture, _centre, _dist, _strength, _shape;
    private readonly uint _array = Rlgl.LoadVertexArray();
    private uint _texture;
    private (int Width, int Height) _size;

    public ScreenBlur()
    {
        _picture = _shader.Find("picture");
        _centre = _shader.Find("_Center");
        _dist = _shader.Find("_SampleDist");
        _strength = _shader.Find("_SampleStrength");
        _shape = _shader.Find("shape");
    }

    /// <summary>Whether the window's picture can be taken at all.</summary>
    public static bool Works => _copy != null;

    /// <param name="place">In the window's pixels, from its lower left.</param>
    public void Draw((int X, int Y, int Width, int Height) place, in ViewBlur blur)
    {
        if (_size != (place.Width, place.Height))
            Make(place.Width, place.Height);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(_texture);
        _copy(Texture2D, 0, 0, 0, place.X, place.Y, place.Width, place.Height);

        Rlgl.Viewport(place.X, place.Y, place.Width, place.Height);
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableColorBlend();
        _shader.Use();
        ShaderProgram.Set(_picture, 0);
        ShaderProgram.Set(_centre, blur.Centre);
        ShaderProgram.Set(_dist, blur.Dist);
        ShaderProgram.Set(_strength, blur.Strength);
        ShaderProgram.Set(_shape, place.Width / (float)place.Height);
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.EnableColorBlend();
    }

    private void Make(int width, int height)
    {
        if (_texture != 0)
            Rlgl.UnloadTexture(_texture);
        _size = (width, height);
        _texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(_texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(_texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(_texture, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(_texture, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }

    /// <summary>
    /// Raylib has no call for this OpenGL function. It also copies from windows
    /// with smooth edges, unlike the calls that Raylib has.
    /// </summary>
    private static delegate* unmanaged<int, int, int, int, int, int, int, int, void> FindCopy()
    {
        string library = OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1";
        return NativeLibrary.TryLoad(library, out nint gl) && NativeLibrary.TryGetExport(gl, "glCopyTexSubImage2D", out nint copy)
            ? (delegate* unmanaged<int, int, int, int, int, int, int, int, void>)copy
            : null;
    }
}
