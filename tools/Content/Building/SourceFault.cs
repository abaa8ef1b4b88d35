namespace Zentor.Content.Building;

/// <summary>A mistake in a source. The build prints it so that editors can jump to its place.</summary>
public sealed class SourceFault(string file, int line, string what) : Exception(what)
{
    public override string ToString() => $"{file}({Math.Max(1, line)}): error : {Message.ReplaceLineEndings(" ")}";
}
