/*
 * Renders depths along the sun's direction into a texture that the lit shader samples. Draw builds
 * a projection without perspective around the light's ShadowMiddle, draws the casters inside it
 * and returns the matrix for looking them up; Bind then offers the texture at ShadowSlot.
 * SceneRenderer chooses the culled side before Draw, and hands the matrix to LitProgram.Begin.
 * Texture and framebuffer last until another size is asked for.
 */
using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>The shadow map: a picture of depths, seen from the sun.</summary>
internal sealed unsafe class ShadowMap
{
    /// <summary>
    /// The eye stands 40 before ShadowMiddle and the picture reaches 90 from there, so casters
    /// count from 40 before the middle to 50 behind it.
    /// </summary>
    private const float Above = 40, Depth = 90;

    private readonly ShaderProgram _shader = new("depth.vert", "depth.frag");
    private readonly int _seen;
    private uint _frame, _texture;
    private int _size;

    public ShadowMap() => _seen = _shader.Find("seen");

    /// <summary>
    /// Draws the depth of everything that casts shadows. Returns the matrix from the world into that picture, each coordinate
    /// from 0 to 1.
    /// </summary>
    /// <param name="ground">Whether trees and hills cast shadows too, not only what flies.</param>
    public Matrix4x4 Draw(Light light, List<MeshItem> items, int size, bool ground)
    {
        Resize(size);
        Vector3 ahead = -Vector3.Normalize(light.SunWay);
        // A cross product with a nearly parallel axis has almost no length to normalize, so within
        // about 8 degrees of the Z axis Y steps in.
        Vector3 right = Vector3.Normalize(Vector3.Cross(MathF.Abs(ahead.Z) > 0.99f ? Vector3.UnitY : Vector3.UnitZ, ahead));
        Vector3 up = Vector3.Cross(ahead, right), eye = light.ShadowMiddle - ahead * Above;
        // The reach is the full width: at 60, a point 30 to the side lands on 1, the picture's
        // edge.
        float wide = 2 / light.ShadowReach.X, tall = 2 / light.ShadowReach.Y, deep = 2 / Depth;
        var seen = new Matrix4x4(
            right.X * wide, up.X * tall, ahead.X * deep, 0,
            right.Y * wide, up.Y * tall, ahead.Y * deep, 0,
            right.Z * wide, up.Z * tall, ahead.Z * deep, 0,
            -Vector3.Dot(right, eye) * wide, -Vector3.Dot(up, eye) * tall, -Vector3.Dot(ahead, eye) * deep - 1, 1);

        Gl.BindFramebuffer(Gl.Framebuffer, _frame);
        Gl.Viewport(0, 0, _size, _size);
        Gl.Clear(Gl.ColourBuffer | Gl.DepthBuffer);
        Gl.Enable(Gl.DepthTest);
        Gl.DepthMask(1);
        Gl.Disable(Gl.Blending);
        Gl.Enable(Gl.Culling);
        _shader.Use();
        var frustum = new Frustum(seen);
        foreach (ref readonly MeshItem item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items))
        {
            // Without ground, only items with a rim are drawn.
            if (!item.CastsShadow || !ground && item.Rim == null)
                continue;
            DeviceMesh mesh = DeviceMesh.Of(item.Mesh);
            float scale = SceneRenderer.ScaleOf(item.Place);
            if (!frustum.Sees(Vector3.Transform(mesh.Centre, item.Place), mesh.Radius * scale))
                continue;
            ShaderProgram.Set(_seen, item.Place * seen);
            mesh.DrawSolid(frustum, item.Place, scale);
        }

        // The viewport stays at the map's size, so whatever draws next must set its own.
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        // Moves -1 to 1 into 0 to 1: ShadowMiddle has depth 40 * 2 / 90 - 1, about -0.11, and ends
        // at 0.44.
        return seen * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
    }

    public void Bind()
    {
        // Unit 0 becomes active again, so that later binds don't replace the map.
        Gl.ActiveTexture(Gl.Texture0 + SceneRenderer.ShadowSlot);
        Gl.BindTexture(Gl.Texture2D, _texture);
        Gl.ActiveTexture(Gl.Texture0);
    }

    private void Resize(int size)
    {
        if (_size == size)
            return;
        if (_size != 0)
        {
            Gl.Free(Gl.DeleteFramebuffers, _frame);
            Gl.Free(Gl.DeleteTextures, _texture);
        }

        _size = size;
        _texture = Gl.NewTexture(Gl.Nearest);
        Gl.TexImage2D(Gl.Texture2D, 0, Gl.Depth24, size, size, 0, Gl.DepthComponent, Gl.UnsignedInt, null);
        _frame = Gl.New(Gl.GenFramebuffers);
        Gl.BindFramebuffer(Gl.Framebuffer, _frame);
        Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.Depth, Gl.Texture2D, _texture, 0);
        Gl.DrawBuffer(Gl.None); // cards that know nothing newer than 3.3 draw no depths where colours are missing
        Gl.ReadBuffer(Gl.None);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }
}
