/*
 * Indexes the source files it is given by name, so a file's folder plays no part in finding it,
 * and turns them into typed descriptions. Read deserialises one file; terrain with a "like" first
 * goes through FieldsOf, which merges in the inherited fields. SourcesOf follows quoted names from
 * file to file, and ModelMaker builds its job key from that list. PaletteOf lays a model's colours
 * over a shared palette.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Zentor.Content.Building;

namespace Zentor.Content.Models;

/// <summary>Reads model descriptions by name, from any folder below models/.</summary>
public sealed partial class Library(IEnumerable<SourceFile> sources)
{
    private const string Palettes = "palettes";

    private readonly Dictionary<string, SourceFile> _files = ByName(sources);

    public IEnumerable<SourceFile> Descriptions => _files.Values.Where(file => file.Name != Palettes);

    public T Read<T>(string name)
    {
        SourceFile file = _files.GetValueOrDefault(name) ?? throw new InvalidDataException($"there is no description '{name}'");
        var read = file.ReadJson<T>();
        // "Like" is known only once the file has been read, so inheriting terrain is deserialised
        // twice, the second time from the merged fields.
        return read is TerrainDescription { Like: not null } ? FieldsOf(file).Deserialize<T>(SourceFile.JsonOptions)! : read;
    }

    /// <summary>The description and all that it uses, the palettes included. Any word that names another description counts.</summary>
    public IReadOnlyList<SourceFile> SourcesOf(SourceFile description)
    {
        var found = new List<SourceFile>
        {
            description,
            _files.GetValueOrDefault(Palettes) ?? throw description.Fault(1, $"there is no models/{Palettes}.json"),
        };
        // The list grows while it is walked, so names in a used file are followed in turn; a
        // foreach would throw here. The Contains check ends the walk when files name each other.
        for (int i = 0; i < found.Count; i++)
        {
            foreach (Match word in Word().Matches(found[i].Text()))
            {
                if (_files.TryGetValue(word.Groups[1].Value, out SourceFile? used) && !found.Contains(used))
                    found.Add(used);
            }
        }

        return found;
    }

    /// <summary>The colours of a model in one of its skins.</summary>
    public Palette PaletteOf(ModelDescription model, string? skin = null)
    {
        var palettes = Read<Dictionary<string, Dictionary<string, string>>>(Palettes);
        var palette = new Palette();
        palette.Set(palettes.GetValueOrDefault(model.Palette) ?? throw new InvalidDataException($"there is no palette '{model.Palette}'"));
        // Order decides: the model's own colours replace the palette's, and the skin's replace
        // both.
        palette.Set(model.Colours);
        if (skin != null)
            palette.Set(model.Skins[skin]);
        return palette;
    }

    private static Dictionary<string, SourceFile> ByName(IEnumerable<SourceFile> sources)
    {
        var files = new Dictionary<string, SourceFile>();
        foreach (SourceFile file in sources)
        {
            if (!files.TryAdd(file.Name, file))
                throw file.Fault(1, $"{files[file.Name].Path} has the same name");
        }

        return files;
    }

    /// <summary>A description's fields, with those of the description in its "like", which may have one, too.</summary>
    private JsonObject FieldsOf(SourceFile file, int depth = 0)
    {
        const int Deepest = 8; // descriptions that name each other in "like" would never end
        var documents = new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        JsonObject own = JsonNode.Parse(file.Text(), documentOptions: documents)!.AsObject();
        if ((string?)own["like"] is not { } other)
            return own;
        // Eight links are allowed: the file at depth 8 may end the chain but may not have a "like"
        // itself.
        if (depth == Deepest)
            throw file.Fault(1, "these descriptions are like one another for ever");
        JsonObject fields =
            FieldsOf(_files.GetValueOrDefault(other) ?? throw file.Fault(1, $"there is no description '{other}'"), depth + 1);
        // Own fields win, one whole top-level field at a time: an own array replaces the inherited
        // one, and an own null clears it. The clone is needed because a JsonNode can have only one
        // parent.
        foreach ((string name, JsonNode? value) in own)
            fields[name] = value?.DeepClone();
        return fields;
    }

    /// <summary>
    /// Takes a whole quoted string of word characters and hyphens, so keys count as well as values,
    /// but "a b" doesn't.
    /// </summary>
    [GeneratedRegex("\"([\\w-]+)\"")]
    private static partial Regex Word();
}
