using System.Numerics;
using System.Text;
using Raylib_cs;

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
        fixed (byte* v = Source(vertex, defines), f = Source(fragment, defines))
            _id = Rlgl.LoadShaderCode((sbyte*)v, (sbyte*)f);
        if (_id == 0 || _id == Rlgl.GetShaderIdDefault())
            throw new WindowException($"the graphics driver refuses the shader {fragment}");
    }

    public void Use() => Rlgl.EnableShader(_id);

    /// <summary>-1 when the compiler left the uniform out: setting it then does nothing.</summary>
    public int Find(string uniform)
    {
        fixed (byte* name = Encoding.ASCII.GetBytes(uniform + "\0"))
            return Rlgl.GetLocationUniform(_id, (sbyte*)name);
    }

    public static void Set(int at, int value) => Rlgl.SetUniform(at, &value, (int)ShaderUniformDataType.Int, 1);

    public static void Set(int at, float value) => Rlgl.SetUniform(at, &value, (int)ShaderUniformDataType.Float, 1);

    public static void Set(int at, Vector2 value) => Rlgl.SetUniform(at, &value, (int)ShaderUniformDataType.Vec2, 1);

    public static void Set(int at, Vector3 value) => Rlgl.SetUniform(at, &value, (int)ShaderUniformDataType.Vec3, 1);

    public static void Set(int at, Vector4 value) => Rlgl.SetUniform(at, &value, (int)ShaderUniformDataType.Vec4, 1);

    public static void Set(int at, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Rlgl.SetUniform(at, first, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>The library keeps matrices the other way round than .NET does.</summary>
    public static void Set(int at, in Matrix4x4 value) => Rlgl.SetUniformMatrix(at, Matrix4x4.Transpose(value));

    public override string ToString() => _name;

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
