using System.Diagnostics;

namespace Zentor.Content.Building;

/// <summary>A mistake in a source. The build prints it so that editors can jump to its place.</summary>
public sealed class SourceFault(string file, int line, string what) : Exception(what)
{
    public override string ToString() => $"{file}({Math.Max(1, line)}): error : {Message.ReplaceLineEndings(" ")}";

    /// <summary>An error in one line. For an exception that no maker expects it adds the place in the tool's code.</summary>
    public static string Describe(Exception error)
    {
        if (error is AggregateException { InnerExceptions: [var first, ..] })
            return Describe(first);
        if (error is InvalidDataException or FormatException or IOException or UnauthorizedAccessException)
            return error.Message;
        StackFrame? own = Array.Find(new StackTrace(error, fNeedFileInfo: true).GetFrames(), frame => frame.GetFileLineNumber() > 0);
        return $"{error.GetType().Name}: {error.Message}{(own == null ? "" : $" ({Path.GetFileName(own.GetFileName())}, line {own.GetFileLineNumber()})")}";
    }
}
