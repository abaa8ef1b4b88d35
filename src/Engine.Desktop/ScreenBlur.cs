/*
 * Blurs a rectangle of the current framebuffer in place, in one call of Draw: it copies the pixels
 * into a texture, remade when the size differs, and draws them back through the shader. What is to
 * be blurred has to be drawn before. Afterwards the viewport is still the rectangle, and depth
 * test and culling stay off.
 */
namespace Zentor.Engine.Desktop;

/// <summary>Copies a part of the window into a texture and draws it there once more, blurred.</summary>
internal sealed unsafe class ScreenBlur
{
    private readonly ShaderProgram _shader = new("blur.vert", "blur.frag");
    private readonly int _picture, _centre, _dist, _strength, _shape;
    private readonly uint _array = Gl.NewVertexArray();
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

    /// <param name="place">In the window's pixels, from its lower left.</param>
    public void Draw((int X, int Y, int Width, int Height) place, in ViewBlur blur)
    {
        if (_size != (place.Width, place.Height))
            Make(place.Width, place.Height);
        Gl.ActiveTexture(Gl.Texture0);
        Gl.BindTexture(Gl.Texture2D, _texture);
        // The copy is needed because a shader can't reliably read the picture it is drawing to.
        Gl.CopyTexSubImage2D(Gl.Texture2D, 0, 0, 0, place.X, place.Y, place.Width, place.Height);

        Gl.Viewport(place.X, place.Y, place.Width, place.Height);
        Gl.Disable(Gl.DepthTest);
        Gl.Disable(Gl.Culling);
        Gl.Disable(Gl.Blending);
        _shader.Use();
        ShaderProgram.Set(_picture, 0);
        ShaderProgram.Set(_centre, blur.Centre);
        ShaderProgram.Set(_dist, blur.Dist);
        ShaderProgram.Set(_strength, blur.Strength);
        // The cast keeps the fraction: 1920 by 1080 gives about 1.78, where whole numbers would
        // give 1.
        ShaderProgram.Set(_shape, place.Width / (float)place.Height);
        Gl.BindVertexArray(_array);
        Gl.DrawArrays(Gl.Triangles, 0, 3);
        Gl.Enable(Gl.Blending);
    }

    private void Make(int width, int height)
    {
        if (_texture != 0)
            Gl.Free(Gl.DeleteTextures, _texture);
        _size = (width, height);
        _texture = Gl.NewTexture();
        // Null only reserves the storage; CopyTexSubImage2D fills it and can't create it.
        Gl.TexImage2D(Gl.Texture2D, 0, Gl.Rgba8, width, height, 0, Gl.Rgba, Gl.UnsignedByte, null);
    }
}
