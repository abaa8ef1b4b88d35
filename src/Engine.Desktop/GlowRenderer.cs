/*
 * Turns each frame's glow quads into corners, uploads them to one buffer and draws them together.
 * The order within the buffer is the order of drawing, so three passes over the list sort the
 * shapes. The index buffer comes from the caller and must hold six 16-bit indices for every four
 * corners.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zentor.Engine.Desktop;

/// <summary>Draws soft light and smoke in one call.</summary>
internal sealed unsafe class GlowRenderer
{
    /// <summary>
    /// Four corners each make 65536, the most that 16-bit indices can reach.
    /// </summary>
    private const int MostQuads = 16384;

    /// <summary>
    /// The constructor repeats this layout in bytes: Position at 0, Uv at 12, Shape at 20, Colour
    /// at 24. Uv and Shape reach the shader as one input of three floats.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector3 Position, Vector2 Uv, float Shape, uint Colour);

    private readonly ShaderProgram _shader = new("glow.vert", "glow.frag");
    private Corner[] _corners = [];
    private readonly int _seen;
    private readonly uint _array, _buffer;

    public GlowRenderer(uint indices)
    {
        _seen = _shader.Find("seen");
        _array = Gl.NewVertexArray();
        _buffer = Gl.NewBuffer(Gl.ArrayBuffer, null, MostQuads * 4 * sizeof(Corner));
        Gl.BindBuffer(Gl.ElementBuffer, indices);
        Gl.SetInput(0, 3, Gl.Float, false, sizeof(Corner), 0);
        Gl.SetInput(1, 3, Gl.Float, false, sizeof(Corner), 12);
        Gl.SetInput(2, 4, Gl.UnsignedByte, true, sizeof(Corner), 24);
    }

    /// <summary>Draws smoke and balls first, then light, then the dots (enemy shots), which no fire may hide.</summary>
    public void Draw(List<GlowQuad> glows, in Matrix4x4 seen)
    {
        if (glows.Count == 0)
            return;
        // Going by the list's capacity, the array grows only when the list has grown.
        int corners = 0, room = Math.Min(glows.Capacity, MostQuads) * 4;
        if (_corners.Length < room)
            _corners = new Corner[room];
        Take(GlowShape.Smoke, GlowShape.Ball);
        Take(GlowShape.Light, GlowShape.Light);
        Take(GlowShape.Dot, GlowShape.Dot);

        Gl.BindVertexArray(_array);
        Gl.BindBuffer(Gl.ArrayBuffer, _buffer);
        fixed (Corner* first = _corners)
            Gl.BufferSubData(Gl.ArrayBuffer, 0, corners * sizeof(Corner), first);
        _shader.Use();
        ShaderProgram.Set(_seen, seen);
        Gl.Disable(Gl.Culling);
        // Ten quads are 40 corners and thus 60 indices.
        Gl.Draw(0, corners / 4 * 6);
        Gl.Enable(Gl.Culling);

        void Take(GlowShape from, GlowShape to)
        {
            foreach (ref readonly GlowQuad quad in CollectionsMarshal.AsSpan(glows))
            {
                // Once the array is full, further quads are left out, the dots first since they
                // come last.
                if (quad.Shape < from || quad.Shape > to || corners == _corners.Length)
                    continue;
                float shape = (float)quad.Shape;
                _corners[corners++] = new Corner(quad.A, quad.UvA, shape, quad.ColourStart);
                _corners[corners++] = new Corner(quad.B, quad.UvB, shape, quad.ColourStart);
                _corners[corners++] = new Corner(quad.C, quad.UvC, shape, quad.ColourEnd);
                _corners[corners++] = new Corner(quad.D, quad.UvD, shape, quad.ColourEnd);
            }
        }
    }
}
