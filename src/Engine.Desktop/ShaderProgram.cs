using System.Numerics;
using System.Text;

namespace Zentor.Engine.Desktop;

/// <summary>A pair of shaders from this project's resources. Ask for the places of uniforms once, not every frame.</summary>
internal sealed unsafe class ShaderProgram
{
    private readonly string _name;
    private readonly uint _id;

    /// <param name="defines">Lines that are put after the version line, for variants of one source.</param>
    public ShaderProgram(string vertex, string fragment, string defines = "")
    {
        _name = fragment;
        _id = Gl.CreateProgram();
        uint first = Add(Gl.VertexShader, Source(vertex, defines)), second = Add(Gl.FragmentShader, Source(fragment, defines));
        Gl.LinkProgram(_id);
        int works;
        Gl.GetProgramiv(_id, Gl.LinkStatus, &works);
        if (works == 0)
            throw new WindowException($"the graphics driver refuses the shader {fragment}: {Reason(Gl.GetShaderInfoLog, first)}{Reason(Gl.GetShaderInfoLog, second)}{Reason(Gl.GetProgramInfoLog, _id)}");
    }

    public void Use() => Gl.UseProgram(_id);

    /// <summary>-1 when the compiler left the uniform out: setting it then does nothing.</summary>
    public int Find(string uniform)
    {
        fixed (byte* name = Encoding.ASCII.GetBytes(uniform + "\0"))
            return Gl.GetUniformLocation(_id, name);
    }

    public static void Set(int at, int value) => Gl.Uniform1i(at, value);

    public static void Set(int at, float value) => Gl.Uniform1fv(at, 1, &value);

    public static void Set(int at, Vector2 value) => Gl.Uniform2fv(at, 1, &value.X);

    public static void Set(int at, Vector3 value) => Gl.Uniform3fv(at, 1, &value.X);

    public static void Set(int at, Vector4 value) => Gl.Uniform4fv(at, 1, &value.X);

    public static void Set(int at, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Gl.Uniform4fv(at, values.Length, (float*)first);
    }

    public static void Set(int at, in Matrix4x4 value)
    {
        fixed (float* first = &value.M11)
            Gl.UniformMatrix4fv(at, 1, 0, first);
    }

    public override string ToString() => _name;

    private uint Add(uint kind, byte[] source)
    {
        uint shader = Gl.CreateShader(kind);
        fixed (byte* first = source)
            Gl.ShaderSource(shader, 1, &first, null);
        Gl.CompileShader(shader);
        Gl.AttachShader(_id, shader);
        Gl.DeleteShader(shader); // as soon as the program no longer needs it
        return shader;
    }

    /// <summary>
    /// What the driver has to say about a shader or a program.
    /// Asked for early, it would keep some drivers from compiling in the background.
    /// </summary>
    private static string Reason(delegate* unmanaged<uint, int, int*, byte*, void> read, uint of)
    {
        const int Most = 500;
        byte* text = stackalloc byte[Most];
        int length = 0;
        read(of, Most, &length, text);
        return Encoding.UTF8.GetString(text, length);
    }

    private static byte[] Source(string name, string defines)
    {
        string text = Read(name);
        int line = text.IndexOf('\n') + 1; // the version must come first
        return Encoding.ASCII.GetBytes(text.Insert(line, defines + "\n").Replace("#include light.glsl", Read("light.glsl")) + "\0");
    }

    private static string Read(string name)
    {
        using Stream stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(name)
            ?? throw new InvalidOperationException($"no shader {name}");
        return new StreamReader(stream).ReadToEnd();
    }
}
