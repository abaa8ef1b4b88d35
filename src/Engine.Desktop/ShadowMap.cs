using System.Numerics;
using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>The shadow map: a picture of depths, seen from the sun.</summary>
internal sealed unsafe class ShadowMap
{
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
        Vector3 right = Vector3.Normalize(Vector3.Cross(MathF.Abs(ahead.Z) > 0.99f ? Vector3.UnitY : Vector3.UnitZ, ahead));
        Vector3 up = Vector3.Cross(ahead, right), eye = light.ShadowMiddle - ahead * Above;
        float wide = 2 / light.ShadowReach.X, tall = 2 / light.ShadowReach.Y, deep = 2 / Depth;
        var seen = new Matrix4x4(
            right.X * wide, up.X * tall, ahead.X * deep, 0,
            right.Y * wide, up.Y * tall, ahead.Y * deep, 0,
            right.Z * wide, up.Z * tall, ahead.Z * deep, 0,
            -Vector3.Dot(right, eye) * wide, -Vector3.Dot(up, eye) * tall, -Vector3.Dot(ahead, eye) * deep - 1, 1);

        Rlgl.EnableFramebuffer(_frame);
        Rlgl.Viewport(0, 0, _size, _size);
        Rlgl.ClearScreenBuffers();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        _shader.Use();
        var frustum = new Frustum(seen);
        foreach (ref readonly MeshItem item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items))
        {
            if (!item.CastsShadow || !ground && item.Rim == null)
                continue;
            DeviceMesh mesh = DeviceMesh.Of(item.Mesh);
            float scale = SceneRenderer.ScaleOf(item.Place);
            if (!frustum.Sees(Vector3.Transform(mesh.Centre, item.Place), mesh.Radius * scale))
                continue;
            ShaderProgram.Set(_seen, item.Place * seen);
            mesh.DrawSolid(frustum, item.Place, scale);
        }

        Rlgl.DisableFramebuffer();
        return seen * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
    }

    public void Bind()
    {
        Rlgl.ActiveTextureSlot(SceneRenderer.ShadowSlot);
        Rlgl.EnableTexture(_texture);
        Rlgl.ActiveTextureSlot(0);
    }

    private void Resize(int size)
    {
        if (_size == size)
            return;
        if (_size != 0)
            Rlgl.UnloadFramebuffer(_frame); // takes the texture along
        _size = size;
        _frame = Rlgl.LoadFramebuffer();
        _texture = Rlgl.LoadTextureDepth(size, size, false);
        Rlgl.EnableFramebuffer(_frame);
        Rlgl.FramebufferAttach(_frame, _texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.DisableFramebuffer();
    }
}
