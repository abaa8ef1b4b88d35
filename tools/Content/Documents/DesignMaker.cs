using System.Text.RegularExpressions;
using Google.Protobuf;
using Zentor.Content.Building;
using Zentor.Networking;

namespace Zentor.Content.Documents;

/// <summary>The design document, "default/ZentorDocument", and the schemas of the player's state, "default/AllDataSheet".</summary>
public sealed partial class DesignMaker : IMaker
{
    public IEnumerable<Job> Plan(SourceTree sources, Cache cache)
    {
        IReadOnlyList<SourceFile> files = sources.In("design");
        if (files.Count == 0)
            yield break;
        yield return new Job("default", Keys.Of(typeof(DesignMaker), files, $"{typeof(Zentor.Design.AllDataSheet).Module.ModuleVersionId}"),
            () => [Make(sources, files)], Cost: 1);
        yield return new Job("default", Keys.Of(typeof(DesignMaker), [], $"{typeof(CoreObjectFile).Module.ModuleVersionId}"),
            () => [new Asset("text", "AllDataSheet", CoreObjectFile.Build())]);
    }

    private static Asset Make(SourceTree sources, IReadOnlyList<SourceFile> files)
    {
        try
        {
            using var stream = new MemoryStream();
            using (var output = new CodedOutputStream(stream) { Deterministic = true })
                Zentor.Design.DocumentBuilder.Build(Path.Combine(sources.Folder, "design")).WriteTo(output);
            return new Asset("text", "ZentorDocument", stream.ToArray());
        }
        catch (InvalidDataException error)
        {
            throw new AggregateException(error.Message.Split('\n').Select(line => Locate(line, files, error)));
        }
    }

    /// <summary>Turns an error such as "Name.json, row 5: …" into one with file and line.</summary>
    private static Exception Locate(string fault, IReadOnlyList<SourceFile> files, Exception error)
    {
        Match match = Fault().Match(fault);
        if (files.FirstOrDefault(file => file.Path == $"design/{match.Groups["file"].Value}") is not { } file)
            return error;
        string row = match.Groups["row"].Value, what = match.Groups["what"].Value, key = $"\"{row}\"";
        if (row == "")
            return file.JsonFault(what);
        int line = Array.FindIndex(File.ReadAllLines(file.FullPath),
            text => text.TrimStart(' ', '\t', '{').StartsWith(key, StringComparison.Ordinal)) + 1;
        return file.Fault(line, $"row {row}: {what}");
    }

    [GeneratedRegex(@"^(?<file>[^,:]+)(, row (?<row>[^:]+))?: (?<what>.*)$")]
    private static partial Regex Fault();
}
