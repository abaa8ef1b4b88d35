using System.Collections;
using System.Globalization;
using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Zentor.Design;

/// <summary>
/// Merges the readable sources of the design data into one document. A sheet is the file "Name.json" or all files of the
/// folder "Name", each an object that holds the rows by their ids, in protobuf's JSON form. The two single records are files too.
/// The rows of "Paths" are more rows of Timelines, each drawn as a <see cref="FlightPath"/>; from each row of "Aircraft",
/// an <see cref="AircraftPlan"/>, come many rows of several sheets; those of "Waves" are each a <see cref="WavePlan"/>.
/// </summary>
public static class DocumentBuilder
{
    /// <summary>The first id in Skills that belongs to leaders and pilots.</summary>
    private const long FirstOfCrew = 61_000_000;

    private static readonly JsonDocumentOptions _options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The folder content/design of the working copy that this program was built in.</summary>
    public static string FindSources()
    {
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            string sources = Path.Combine(folder, "content", "design");
            if (Directory.Exists(sources))
                return sources;
        }

        throw new DirectoryNotFoundException($"no content/design above {AppContext.BaseDirectory}");
    }

    /// <summary>Throws <see cref="InvalidDataException"/> with a line for each fault, each with its file and row.</summary>
    public static AllDataSheet Build(string folder)
    {
        var document = new AllDataSheet();
        var faults = new List<string>();
        foreach (string file in Directory.EnumerateFiles(folder, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string name = Path.GetRelativePath(folder, file);
            string sheet = name.Split('.', Path.DirectorySeparatorChar)[0];
            if (sheet == "Paths")
                ReadDrawn(file, name, faults, (id, row) => AddPath(document, id, FlightPath.Read(row)));
            else if (sheet == "Aircraft")
                ReadDrawn(file, name, faults, (id, row) => AircraftPlan.Read(row).AddTo(document, id));
            else if (sheet == "Waves") // comes after StageAIActions, by its name
                ReadDrawn(file, name, faults, (id, row) => WavePlan.Read(row).AddTo(document, id));
            else if (AllDataSheet.Descriptor.FindFieldByName(sheet) is { } field)
                Read(document, field, file, name, faults);
            else
                faults.Add($"{name}: there is no sheet {sheet}");
        }

        TakeAllSkills(document);
        return faults.Count == 0 ? document : throw new InvalidDataException(string.Join('\n', faults));
    }

    private static void Read(AllDataSheet document, FieldDescriptor field, string file, string name, List<string> faults)
    {
        try
        {
            using JsonDocument json = JsonDocument.Parse(File.ReadAllBytes(file), _options);
            if (field.IsMap)
                ReadRows((IDictionary)field.Accessor.GetValue(document), field, json.RootElement, name, faults);
            else
                field.Accessor.SetValue(document, JsonParser.Default.Parse(json.RootElement.GetRawText(), field.MessageType));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException
            or InvalidProtocolBufferException or InvalidJsonException)
        {
            faults.Add($"{name}: {error.Message}");
        }
    }

    /// <summary>
    /// In an effect that cancels skill 0, replaces the 0 by the skills of all
    /// leaders and pilots, so that new skills are included.
    /// </summary>
    private static void TakeAllSkills(AllDataSheet document)
    {
        foreach (Effect effect in document.Effects.Values)
        {
            if (effect.SkillCancel?.ID is not { } taken || !taken.Remove(0))
                continue;
            taken.Add(document.Skills.Keys.Where(id => id >= FirstOfCrew).Order());
        }
    }

    private static void AddPath(AllDataSheet document, long id, FlightPath path)
    {
        document.Timelines.Add(id, path.ToTimeline(mirrored: false));
        if (path.Mirror != 0)
            document.Timelines.Add(path.Mirror, path.ToTimeline(mirrored: true));
    }

    /// <summary>Reads a file whose rows produce rows of other sheets.</summary>
    private static void ReadDrawn(string file, string name, List<string> faults, Action<long, JsonElement> add)
    {
        string where = name;
        try
        {
            using JsonDocument json = JsonDocument.Parse(File.ReadAllBytes(file), _options);
            foreach (JsonProperty row in json.RootElement.EnumerateObject())
            {
                where = $"{name}, row {row.Name}";
                add(long.Parse(row.Name, CultureInfo.InvariantCulture), row.Value);
            }
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException
            or ArgumentException or InvalidOperationException or IndexOutOfRangeException)
        {
            faults.Add($"{where}: {error.Message}");
        }
    }

    private static void ReadRows(IDictionary sheet, FieldDescriptor field, JsonElement rows, string name, List<string> faults)
    {
        bool byNumber = field.MessageType.FindFieldByNumber(1).FieldType == FieldType.Int64;
        MessageDescriptor type = field.MessageType.FindFieldByNumber(2).MessageType;
        foreach (JsonProperty row in rows.EnumerateObject())
        {
            try
            {
                object key = byNumber ? long.Parse(row.Name, CultureInfo.InvariantCulture) : row.Name;
                if (sheet.Contains(key))
                    faults.Add($"{name}, row {row.Name}: the id is taken already");
                else
                    sheet.Add(key, JsonParser.Default.Parse(row.Value.GetRawText(), type));
            }
            catch (Exception error) when (error is FormatException or OverflowException
                or InvalidProtocolBufferException or InvalidJsonException)
            {
                faults.Add($"{name}, row {row.Name}: {error.Message}");
            }
        }
    }
}
