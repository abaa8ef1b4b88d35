/*
 * Holds OpenGL's entry points as static function pointers, with the constants and a few helpers
 * for making, freeing and drawing. Load must run with the window's context current before anything
 * else here is called, since the pointers are null until then. The helpers that make textures,
 * buffers and vertex arrays leave them bound, and callers build on that: a vertex array is bound
 * first, then its buffers, then SetInput describes the corners. Draw finally uses whatever array
 * and program are bound.
 */
using System.Reflection;
using System.Text;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>The functions of OpenGL 3.3 that the game uses, under their own names without the "gl", and its numbers.</summary>
internal static unsafe class Gl
{
    /// <summary>
    /// These have to stay const: Load takes every public field that isn't a literal for a function
    /// to look up.
    /// </summary>
    public const uint None = 0, Triangles = 4, One = 1, OneMinusSourceOpacity = 0x0303, LessOrEqual = 0x0203, Front = 0x0404, Back = 0x0405;
    public const uint Culling = 0x0B44, DepthTest = 0x0B71, Blending = 0x0BE2, ScissorTest = 0x0C11, UnpackAlignment = 0x0CF5;
    public const uint Byte = 0x1400, UnsignedByte = 0x1401, Short = 0x1402, UnsignedShort = 0x1403, UnsignedInt = 0x1405, Float = 0x1406;
    public const uint DepthComponent = 0x1902, Red = 0x1903, Rgba = 0x1908, Rgba8 = 0x8058, Depth24 = 0x81A6, R8 = 0x8229;
    public const uint Texture2D = 0x0DE1, Texture0 = 0x84C0, MagFilter = 0x2800, MinFilter = 0x2801, WrapS = 0x2802, WrapT = 0x2803;
    /// <summary>
    /// Signed, unlike the others, because TexParameteri takes its value as an int. LinearInHalves
    /// also blends between two of the smaller copies, so it needs a texture that has them.
    /// </summary>
    public const int Nearest = 0x2600, Linear = 0x2601, LinearInHalves = 0x2703, Repeat = 0x2901, Clamp = 0x812F;
    public const uint ArrayBuffer = 0x8892, ElementBuffer = 0x8893, StaticDraw = 0x88E4, DynamicDraw = 0x88E8;
    public const uint FragmentShader = 0x8B30, VertexShader = 0x8B31, LinkStatus = 0x8B82, Renderer = 0x1F01;
    public const uint Framebuffer = 0x8D40, ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, Renderbuffer = 0x8D41, Complete = 0x8CD5;
    public const uint Colour0 = 0x8CE0, Depth = 0x8D00, ColourBuffer = 0x4000, DepthBuffer = 0x0100;

#pragma warning disable CS0649 // Load fills them all
    /// <summary>
    /// Load matches by name alone, so nothing checks the signatures. Each must have the parameters
    /// of the C function in the same order and width, or the call reads wrong arguments.
    /// </summary>
    public static delegate* unmanaged<void> Finish;
    public static delegate* unmanaged<uint, void> Enable, Disable, Clear, CullFace, DepthFunc,
        DrawBuffer, ReadBuffer, ActiveTexture, GenerateMipmap, BindVertexArray, EnableVertexAttribArray;
    public static delegate* unmanaged<uint, void> CompileShader, DeleteShader, LinkProgram, UseProgram;
    public static delegate* unmanaged<uint, uint, void> BlendFunc, AttachShader, BindTexture, BindBuffer, BindFramebuffer, BindRenderbuffer;
    public static delegate* unmanaged<int, uint*, void> GenTextures, GenBuffers, GenVertexArrays, GenFramebuffers, GenRenderbuffers;
    public static delegate* unmanaged<int, uint*, void> DeleteTextures,
        DeleteBuffers, DeleteVertexArrays, DeleteFramebuffers, DeleteRenderbuffers;
    /// <summary>
    /// OpenGL's booleans are single bytes, hence byte for them here and below, with 0 or 1 as
    /// values.
    /// </summary>
    public static delegate* unmanaged<byte, void> DepthMask;
    public static delegate* unmanaged<int, int, int, int, void> Viewport, Scissor;
    public static delegate* unmanaged<float, float, float, float, void> ClearColor;
    public static delegate* unmanaged<uint, int, void> PixelStorei;
    public static delegate* unmanaged<uint, byte*> GetString;

    public static delegate* unmanaged<uint, uint, int, void> TexParameteri;
    public static delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void> TexImage2D;
    public static delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> TexSubImage2D;
    public static delegate* unmanaged<uint, int, int, int, int, int, int, int, void> CopyTexSubImage2D;
    /// <summary>
    /// DeviceTexture calls it only where DesktopGraphics.IsSoftware holds; other paths make do with
    /// TexImage2D.
    /// </summary>
    public static delegate* unmanaged<uint, int, uint, int, int, void> TexStorage2D; // newer; the processor's OpenGL has it
    public static delegate* unmanaged<int, int, int, int, uint, uint, void*, void> ReadPixels;

    /// <summary>
    /// Sizes and offsets in buffers are as wide as a pointer in OpenGL, hence nint.
    /// </summary>
    public static delegate* unmanaged<uint, nint, void*, uint, void> BufferData;
    public static delegate* unmanaged<uint, nint, nint, void*, void> BufferSubData;
    public static delegate* unmanaged<uint, int, uint, byte, int, nint, void> VertexAttribPointer;
    public static delegate* unmanaged<uint, int, int, void> DrawArrays;
    /// <summary>
    /// The last argument is a distance in bytes within the bound index buffer, not an address. Draw
    /// works it out from an index: first = 6 starts at byte 12.
    /// </summary>
    public static delegate* unmanaged<uint, int, uint, nint, void> DrawElements;

    public static delegate* unmanaged<uint> CreateProgram;
    public static delegate* unmanaged<uint, uint> CreateShader, CheckFramebufferStatus;
    /// <summary>
    /// Takes the number of pieces, the pieces and their lengths; null lengths mean that each piece
    /// ends with a zero.
    /// </summary>
    public static delegate* unmanaged<uint, int, byte**, int*, void> ShaderSource;
    public static delegate* unmanaged<uint, uint, int*, void> GetProgramiv;
    public static delegate* unmanaged<uint, int, int*, byte*, void> GetShaderInfoLog, GetProgramInfoLog;
    public static delegate* unmanaged<uint, byte*, int> GetUniformLocation;
    public static delegate* unmanaged<int, int, void> Uniform1i;
    public static delegate* unmanaged<int, int, float*, void> Uniform1fv, Uniform2fv, Uniform3fv, Uniform4fv;
    public static delegate* unmanaged<int, int, byte, float*, void> UniformMatrix4fv;

    public static delegate* unmanaged<uint, uint, uint, uint, int, void> FramebufferTexture2D;
    public static delegate* unmanaged<uint, uint, uint, uint, void> FramebufferRenderbuffer;
    public static delegate* unmanaged<uint, uint, int, int, void> RenderbufferStorage;
    public static delegate* unmanaged<uint, int, uint, int, int, void> RenderbufferStorageMultisample;
    /// <summary>
    /// Both rectangles are given by two opposite corners, not by a corner and a size.
    /// </summary>
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> BlitFramebuffer;
#pragma warning restore CS0649

    /// <summary>Finds the functions for a window that has just been opened.</summary>
    public static void Load()
    {
        // The field's name is the key: BindTexture is looked up as glBindTexture, so renaming a
        // field or making it private leaves it unfilled. The added zero ends the string for C.
        foreach (FieldInfo function in typeof(Gl).GetFields())
            if (!function.IsLiteral)
                fixed (byte* name = Encoding.ASCII.GetBytes($"gl{function.Name}\0"))
                    function.SetValue(null, SDL_GL_GetProcAddress(name));
    }

    /// <summary>A new thing of the kind that this function makes.</summary>
    public static uint New(delegate* unmanaged<int, uint*, void> make)
    {
        // The local lies on the stack, so its address can be handed over without pinning. The 1
        // asks for a single name, which is all there is room for.
        uint name;
        make(1, &name);
        return name;
    }

    /// <summary>Frees a thing by the function for its kind.</summary>
    public static void Free(delegate* unmanaged<int, uint*, void> delete, uint name) => delete(1, &name);

    /// <summary>A new texture without pixels, which is bound from now on.</summary>
    public static uint NewTexture(int filter = Linear, int wrap = Clamp)
    {
        // OpenGL's own default for shrinking expects smaller copies, and a texture without them
        // would count as incomplete. So both filters are set at once; DeviceTexture changes
        // MinFilter afterwards where it makes such copies.
        uint texture = New(GenTextures);
        BindTexture(Texture2D, texture);
        TexParameteri(Texture2D, MagFilter, filter);
        TexParameteri(Texture2D, MinFilter, filter);
        TexParameteri(Texture2D, WrapS, wrap);
        TexParameteri(Texture2D, WrapT, wrap);
        return texture;
    }

    /// <summary>A new buffer, which is bound from now on.</summary>
    /// <param name="data">Null to fill it later.</param>
    public static uint NewBuffer(uint kind, void* data, int size)
    {
        // With null, OpenGL only reserves the bytes, and BufferSubData fills them later; such a
        // buffer is announced as one that changes often. An ElementBuffer is also recorded in the
        // vertex array bound at this moment.
        uint buffer = New(GenBuffers);
        BindBuffer(kind, buffer);
        BufferData(kind, size, data, data == null ? DynamicDraw : StaticDraw);
        return buffer;
    }

    /// <summary>A new list of what corners consist of, which is bound from now on.</summary>
    public static uint NewVertexArray()
    {
        // It remembers the inputs set by SetInput and the index buffer, but not which ArrayBuffer
        // is bound, so that one must be bound again before it is refilled.
        uint array = New(GenVertexArrays);
        BindVertexArray(array);
        return array;
    }

    /// <summary>Tells where a shader's input lies in each corner of the bound buffer.</summary>
    /// <param name="share">Whole numbers count as parts of their largest.</param>
    public static void SetInput(uint index, int count, uint type, bool share, int size, int offset)
    {
        // The input keeps the ArrayBuffer bound right now, so the buffer must come first. Here
        // size is the bytes from one corner to the next and offset those within a corner. With
        // share, an unsigned byte of 255 reaches the shader as 1.
        VertexAttribPointer(index, count, type, share ? (byte)1 : (byte)0, size, offset);
        EnableVertexAttribArray(index);
    }

    /// <summary>Draws triangles by the bound array's indices.</summary>
    public static void Draw(int first, int count) => DrawElements(Triangles, count, UnsignedShort, first * sizeof(ushort));
}
