using System.Numerics;
using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>Draws the interface's quads: one draw call for each batch, corners sent once for the whole picture.</summary>
internal sealed unsafe class UiRenderer
{
    /// <summary>Quads that one call can reach: its indices have 16 bits.</summary>
    private const int Reach = 16384;

    private readonly ShaderProgram _shader = new("ui.vert", "ui.frag");
    private readonly int _shown, _picture, _largest, _ink, _shade;
    private readonly uint _array = Rlgl.LoadVertexArray();
    private readonly uint _indices;
    private uint _corners;
    private int _room;
    private int _base = -1;

    public UiRenderer()
    {
        _shown = _shader.Find("shown");
        _picture = _shader.Find("picture");
        _largest = _shader.Find("largest");
        _ink = _shader.Find("ink");
        _shade = _shader.Find("shade");
        var indices = new ushort[Reach * 6];
        for (int quad = 0; quad < Reach; quad++)
            for (int i = 0; i < 6; i++)
                indices[quad * 6 + i] = (ushort)(quad * 4 + i switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        Rlgl.EnableVertexArray(_array);
        fixed (ushort* first = indices)
            _indices = Rlgl.LoadVertexBufferElement(first, indices.Length * 2, false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Two triangles for each four corners.</summary>
    public uint Indices => _indices;

    public void Draw(UiDrawing drawing, Fit fit)
    {
        ReadOnlySpan<UiVertex> vertices = drawing.Vertices;
        if (vertices.IsEmpty)
            return;
        DeviceTexture.ReadAhead(drawing.Batches);

        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableVertexArray(_array);
        Send(vertices);
        Rlgl.EnableVertexBufferElement(_indices);
        _shader.Use();
        ShaderProgram.Set(_shown, fit.Shown);
        ShaderProgram.Set(_picture, 0);
        Rlgl.ActiveTextureSlot(0);

        var shade = (UiShade)(-1);
        DeviceTexture.Shown? texture = null;
        Area? clip = null;
        foreach (ref readonly UiBatch batch in drawing.Batches)
        {
            if (batch.Texture is { IsDisposed: true })
                continue; // gone since the picture was made: a gap is better than a white box
            if (batch.Clip != clip)
            {
                clip = batch.Clip;
                SetClip(clip, fit);
            }

            if (clip is { IsEmpty: true })
                continue;
            if (batch.Shade != shade)
                ShaderProgram.Set(_shade, (int)(shade = batch.Shade));
            if (DeviceTexture.Of(batch.Texture, LevelOf(vertices.Slice(batch.FirstQuad * 4, batch.Quads * 4))) is var wanted && wanted != texture)
            {
                texture = wanted;
                Rlgl.EnableTexture(wanted.Id);
                ShaderProgram.Set(_largest, (float)wanted.Largest);
                ShaderProgram.Set(_ink, wanted.IsInk ? 1 : 0);
            }

            for (int quad = batch.FirstQuad, end = quad + batch.Quads; quad < end;)
            {
                int part = quad / Reach, count = Math.Min(end, (part + 1) * Reach) - quad;
                SetBase(part * Reach);
                Rlgl.DrawVertexArrayElements((quad - part * Reach) * 6, count * 6, null);
                quad += count;
            }
        }

        SetClip(null, fit);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>The level of the sharpest quad.</summary>
    private static float LevelOf(ReadOnlySpan<UiVertex> vertices)
    {
        float level = float.MaxValue;
        for (int i = 0; i < vertices.Length; i += 4)
            level = MathF.Min(level, vertices[i].Level);
        return level;
    }

    private void Send(ReadOnlySpan<UiVertex> vertices)
    {
        int size = vertices.Length * sizeof(UiVertex);
        fixed (UiVertex* first = vertices)
        {
            if (size > _room)
            {
                if (_corners != 0)
                    Rlgl.UnloadVertexBuffer(_corners);
                _room = size * 3 / 2;
                _corners = Rlgl.LoadVertexBuffer(null, _room, true);
                _base = -1;
            }

            Rlgl.UpdateVertexBuffer(_corners, first, size, 0);
        }
    }

    private void SetBase(int quad)
    {
        if (_base == quad)
            return;
        _base = quad;
        int start = quad * 4 * sizeof(UiVertex);
        Rlgl.EnableVertexBuffer(_corners);
        Attribute(0, 2, Rlgl.FLOAT, false, start);
        Attribute(1, 2, Rlgl.FLOAT, false, start + sizeof(Vector2));
        Attribute(2, 4, Rlgl.UNSIGNED_BYTE, true, start + 2 * sizeof(Vector2));
        Attribute(3, 1, Rlgl.FLOAT, false, start + 2 * sizeof(Vector2) + sizeof(uint));

        static void Attribute(uint index, int count, int type, bool share, int offset)
        {
            Rlgl.SetVertexAttribute(index, count, type, share, sizeof(UiVertex), offset);
            Rlgl.EnableVertexAttribute(index);
        }
    }

    private static void SetClip(Area? clip, Fit fit)
    {
        if (clip is not { } area)
        {
            Rlgl.DisableScissorTest();
            return;
        }

        (int x, int y, int width, int height) = fit.ToPixels(area);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
    }
}
