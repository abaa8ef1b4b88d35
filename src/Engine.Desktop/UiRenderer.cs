/*
 * Turns a UiDrawing into OpenGL calls: Draw uploads the corners with Send, then walks the batches
 * in order and changes clip, shade and texture only where they differ from what is set. The
 * constructor fills one index buffer that serves every picture, since each quad follows the same
 * pattern. Its 16-bit indices reach no further than Reach quads, so SetBase moves the start of the
 * corners for those beyond. The corner buffer and its base outlive a picture and are reused while
 * the next one fits.
 */
using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>Draws the interface's quads: one draw call for each batch, corners sent once for the whole picture.</summary>
internal sealed unsafe class UiRenderer
{
    /// <summary>Quads that one call can reach: its indices have 16 bits.</summary>
    private const int Reach = 16384;

    private readonly ShaderProgram _shader = new("ui.vert", "ui.frag");
    private readonly int _shown, _picture, _largest, _ink, _shade;
    private readonly uint _array = Gl.NewVertexArray();
    private readonly uint _indices;
    private uint _corners;
    private int _room;
    /// <summary>
    /// First quad that the vertex array's inputs start at, or -1 when they must be set anew.
    /// </summary>
    private int _base = -1;

    public UiRenderer()
    {
        _shown = _shader.Find("shown");
        _picture = _shader.Find("picture");
        _largest = _shader.Find("largest");
        _ink = _shader.Find("ink");
        _shade = _shader.Find("shade");
        var indices = new ushort[Reach * 6];
        // Quad 1 gives 4, 5, 6, 4, 6, 7. The last quad ends at corner 16383 * 4 + 3 = 65535, the
        // largest number a ushort holds.
        for (int quad = 0; quad < Reach; quad++)
            for (int i = 0; i < 6; i++)
                indices[quad * 6 + i] = (ushort)(quad * 4 + i switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        fixed (ushort* first = indices)
            _indices = Gl.NewBuffer(Gl.ElementBuffer, first, indices.Length * sizeof(ushort));
    }

    /// <summary>Two triangles for each four corners.</summary>
    public uint Indices => _indices;

    public void Draw(UiDrawing drawing, Fit fit)
    {
        ReadOnlySpan<UiVertex> vertices = drawing.Vertices;
        if (vertices.IsEmpty)
            return;
        DeviceTexture.ReadAhead(drawing.Batches);

        Gl.Disable(Gl.DepthTest);
        Gl.Disable(Gl.Culling);
        Gl.Enable(Gl.Blending);
        Gl.BindVertexArray(_array);
        Send(vertices);
        // The vertex array remembers its index buffer, so this has to come after the array is
        // bound.
        Gl.BindBuffer(Gl.ElementBuffer, _indices);
        _shader.Use();
        ShaderProgram.Set(_shown, fit.Shown);
        ShaderProgram.Set(_picture, 0);
        Gl.ActiveTexture(Gl.Texture0);

        // The first batch sets shade and texture, as neither matches yet. A null clip means that
        // clipping is off already, which the end of this method sees to for the next picture.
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
            if (DeviceTexture.Of(batch.Texture, LevelOf(vertices.Slice(batch.FirstQuad * 4, batch.Quads * 4))) is var wanted
                && wanted != texture)
            {
                texture = wanted;
                Gl.BindTexture(Gl.Texture2D, wanted.Id);
                ShaderProgram.Set(_largest, (float)wanted.Largest);
                ShaderProgram.Set(_ink, wanted.IsInk ? 1 : 0);
            }

            // A batch across the border is split: 1000 quads from 16000 on become 384 with base 0,
            // from index 96000, and 616 with base 16384, from index 0.
            for (int quad = batch.FirstQuad, end = quad + batch.Quads; quad < end;)
            {
                int part = quad / Reach, count = Math.Min(end, (part + 1) * Reach) - quad;
                SetBase(part * Reach);
                Gl.Draw((quad - part * Reach) * 6, count * 6);
                quad += count;
            }
        }

        SetClip(null, fit);
    }

    /// <summary>The level of the sharpest quad.</summary>
    private static float LevelOf(ReadOnlySpan<UiVertex> vertices)
    {
        // Reads one corner of each four, so a quad's corners must agree on their level.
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
                    Gl.Free(Gl.DeleteBuffers, _corners);
                // Half as much again, so that an interface that grows slowly doesn't need a new
                // buffer for each picture.
                _room = size * 3 / 2;
                _corners = Gl.NewBuffer(Gl.ArrayBuffer, null, _room);
                // The inputs still point into the freed buffer; without this, SetBase could take
                // them for current.
                _base = -1;
            }

            Gl.BindBuffer(Gl.ArrayBuffer, _corners);
            Gl.BufferSubData(Gl.ArrayBuffer, 0, size, first);
        }
    }

    private void SetBase(int quad)
    {
        if (_base == quad)
            return;
        _base = quad;
        int start = quad * 4 * sizeof(UiVertex);
        Gl.BindBuffer(Gl.ArrayBuffer, _corners);
        // The offsets 0, 8, 16 and 20 follow the order of fields in UiVertex, and change with it.
        Gl.SetInput(0, 2, Gl.Float, false, sizeof(UiVertex), start);
        Gl.SetInput(1, 2, Gl.Float, false, sizeof(UiVertex), start + sizeof(Vector2));
        Gl.SetInput(2, 4, Gl.UnsignedByte, true, sizeof(UiVertex), start + 2 * sizeof(Vector2));
        Gl.SetInput(3, 1, Gl.Float, false, sizeof(UiVertex), start + 2 * sizeof(Vector2) + sizeof(uint));
    }

    private static void SetClip(Area? clip, Fit fit)
    {
        if (clip is not { } area)
        {
            Gl.Disable(Gl.ScissorTest);
            return;
        }

        (int x, int y, int width, int height) = fit.ToPixels(area);
        Gl.Enable(Gl.ScissorTest);
        Gl.Scissor(x, y, width, height);
    }
}
