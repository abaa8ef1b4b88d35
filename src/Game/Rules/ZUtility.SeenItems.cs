using System.Text.Json;
using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;

namespace Zentor.Game.Rules;

// Saves which items the player has seen: one small file for each record key ("PilotNew", "ActivitiesCache" …), in a folder for each player.
// Without a file nothing counts as new; items that come after the first check do.
public static partial class ZUtility
{
    private const string Seen = "1";

    private static readonly Dictionary<string, JsonObject> _cachedJson = [];

    /// <summary>Clears what is kept in memory, because another player may sign in.</summary>
    public static void ResetCache()
    {
        _cachedJson.Clear();
        _favoriteAircraft = null; // loaded again when needed: after a change of language the same player comes back
        _AirplaneUpgradeCooldownList.Clear();
        _stages = new StageRecords(0); // on other servers another player may have the same number
    }

    /// <summary>Path of a record's file below the data folder.</summary>
    public static string GetCacheFileName(string recordKey)
    {
        string player = ZDataCache.MakePlain(ZClient.Account?.ShowID ?? "");
        return player.Length == 0 ? $"Cached/{recordKey}" : $"Cached/{player}/{recordKey}";
    }

    /// <summary>The file's text; empty when there is no such file.</summary>
    public static string LoadFile(string fileName)
    {
        string file = Path.Combine(Device.DataFolder, fileName);
        return File.Exists(file) ? File.ReadAllText(file) : "";
    }

    public static void WriteFile(string fileName, string text)
    {
        string file = Path.Combine(Device.DataFolder, fileName), temporary = file + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(temporary, text);
        File.Move(temporary, file, overwrite: true); // replaced as a whole, so that no half file is left
    }

    /// <summary>The record; null when there is none.</summary>
    public static JsonObject? GetJsonFromCache(string recordKey)
    {
        if (!_cachedJson.TryGetValue(recordKey, out JsonObject? record) && (record = ReadRecord(recordKey)) != null)
            _cachedJson[recordKey] = record;
        return record;
    }

    public static JsonObject? GetJson(string recordKey) => GetJsonFromCache(recordKey);

    public static void UpdateItemRecord(string recordKey, JsonObject record)
    {
        _cachedJson[recordKey] = record;
        WriteRecord(recordKey, record.ToJsonString());
    }

    /// <summary>Marks items as seen.</summary>
    /// <param name="items">Null starts a record in which everything is new.</param>
    public static void UpdateItemRecord<T>(string recordKey, IReadOnlyCollection<T>? items, Func<T, string> keyOf)
    {
        JsonObject? record = ReadRecord(recordKey);
        if (items is { Count: 0 } && record == null)
        {
            WriteRecord(recordKey, ""); // no record is saved, so that the first items to come aren't new either
            return;
        }

        record ??= [];
        foreach (T item in items ?? [])
            record[keyOf(item)] = Seen;
        UpdateItemRecord(recordKey, record);
    }

    /// <summary>Items that the player hasn't seen. The first check of a record returns none and saves all as seen.</summary>
    public static List<T> FindNewItems<T>(string recordKey, IReadOnlyCollection<T> items, Func<T, string> keyOf)
    {
        if (GetJsonFromCache(recordKey) is { } record)
            return [.. items.Where(item => !record.ContainsKey(keyOf(item)))];
        UpdateItemRecord(recordKey, items, keyOf);
        return [];
    }

    public static bool IsNewItem<T>(string recordKey, T item, Func<T, string> keyOf) =>
        GetJsonFromCache(recordKey)?.ContainsKey(keyOf(item)) == false;

    private static JsonObject? ReadRecord(string recordKey)
    {
        try
        {
            string text = LoadFile(GetCacheFileName(recordKey));
            return text.Length == 0 ? null : JsonNode.Parse(text) as JsonObject;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"What was seen of {recordKey} is forgotten: {error.Message}");
            return null;
        }
    }

    /// <summary>Saves a record. If that fails it is kept in memory until the program ends, and the page still opens.</summary>
    private static void WriteRecord(string recordKey, string text)
    {
        try
        {
            WriteFile(GetCacheFileName(recordKey), text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"What was seen of {recordKey} can't be kept: {error.Message}");
        }
    }
}
