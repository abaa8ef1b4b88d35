using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Small values that survive restarts, in one file. A key holds a whole number, a float or a text;
/// reading it as another kind gives the default. Each save writes a new file and keeps the last one
/// as a copy, so that after a crash or damage one of the two can be read. Keys that another running
/// program has added to the file are kept. Only the owner may read the files. Any thread may read and set values.
/// </summary>
public sealed class Preferences
{
    private const string Format = "zentor preferences 1";
    private const string Copy = ".copy";
    private const long RetryMilliseconds = 5000;

    private sealed record Content(
        [property: JsonRequired] string Format,
        [property: JsonRequired] SortedDictionary<string, int> Integers,
        [property: JsonRequired] SortedDictionary<string, float> Floats,
        [property: JsonRequired] SortedDictionary<string, string> Texts);

    private static readonly JsonSerializerOptions _options = new()
    {
        WriteIndented = true,
        RespectNullableAnnotations = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private readonly ConcurrentDictionary<string, object> _values = [];
    private readonly ConcurrentDictionary<string, bool> _known = []; // keys that this program has read or written, deleted ones included
    private readonly string? _file;
    private readonly Lock _writing = new();
    private long _taken;
    private long _written;
    private long _nextTry = long.MinValue;

    /// <param name="file">Without a file the values live as long as this object.</param>
    public Preferences(string? file = null)
    {
        try
        {
            if (file != null)
                Load(file);
            _file = file;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Don't replace a file that can't be read: it may belong to another user.
            Log.Error($"The preferences in {file} cannot be opened and will not be saved: {error.Message}");
        }
    }

    /// <summary>What was wrong when the file was opened. Set it to null once the player has been told.</summary>
    public PreferencesDamage? Damage { get; set; }

    public IReadOnlyCollection<string> Keys => [.. _values.Keys];

    public bool Has(string key) => _values.ContainsKey(key);

    public int GetInt(string key, int defaultValue = 0) => Get(key, defaultValue);

    public float GetFloat(string key, float defaultValue = 0) => Get(key, defaultValue);

    public string GetText(string key, string defaultValue = "") => Get(key, defaultValue);

    public void Set(string key, int value) => Put(key, value);

    public void Set(string key, float value) => Put(key, value);

    public void Set(string key, string value) => Put(key, value);

    public bool Delete(string key)
    {
        _known[key] = true;
        return _values.TryRemove(key, out _);
    }

    /// <summary>Moves a value of any kind, if there is one, to another key.</summary>
    public void Rename(string key, string name)
    {
        _known[key] = true;
        if (_values.TryRemove(key, out object? value))
            Put(name, value);
    }

    public void DeleteAll() => _values.Clear();

    /// <summary>
    /// Waits for the disk. False when the values could not be written. They stay here, and the next tries are spaced out.
    /// </summary>
    public bool Save() => _file == null || Write(_file, Take(), [.. _known.Keys], Interlocked.Increment(ref _taken));

    /// <summary>Writes the values of this moment on another thread.</summary>
    public Task<bool> SaveAsync()
    {
        if (_file == null)
            return Task.FromResult(true);
        Content content = Take();
        HashSet<string> known = [.. _known.Keys];
        long number = Interlocked.Increment(ref _taken);
        return Task.Run(() => Write(_file, content, known, number));
    }

    private void Put(string key, object value)
    {
        _values[key] = value;
        _known[key] = true;
    }

    private bool Write(string file, Content content, HashSet<string> known, long number)
    {
        lock (_writing)
        {
            if (number < _written)
                return true; // newer values are there already
            if (Environment.TickCount64 < _nextTry)
                return false;
            try
            {
                AddOthers(file, content, known);
                Write(file, content);
                _written = number;
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The preferences cannot be saved: {error.Message}");
                _nextTry = Environment.TickCount64 + RetryMilliseconds;
                return false;
            }
        }
    }

    private T Get<T>(string key, T defaultValue) => _values.GetValueOrDefault(key) is T value ? value : defaultValue;

    private void Load(string file)
    {
        if (TryRead(file) || !TryRead(file + Copy) || Damage == null)
            return;
        Damage = Damage with { IsMended = true };
    }

    /// <summary>False when there is no such file, or nothing that can be read.</summary>
    private bool TryRead(string file)
    {
        if (!File.Exists(file))
            return false;
        FileStream stream = File.OpenRead(file); // whoever may not open it must leave it alone: see the constructor
        try
        {
            Content? content;
            using (stream)
                content = JsonSerializer.Deserialize<Content>(stream, _options);
            if (content?.Format != Format)
                throw new JsonException("it has another format");
            foreach ((string key, int value) in content.Integers)
                Set(key, value);
            foreach ((string key, float value) in content.Floats)
                Set(key, value);
            foreach ((string key, string value) in content.Texts)
                Set(key, value);
            return true;
        }
        catch (Exception error) when (error is JsonException or IOException) // the disk may fail to read it
        {
            // The file may hold the only copy of the player's sign-in: keep it, so that it can still be repaired by hand.
            string aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.damaged-{number}").First(name => !File.Exists(name));
            File.Move(file, aside);
            Log.Error($"The preferences in {file} cannot be read ({error.Message}). They are kept as {aside}");
            Damage ??= new PreferencesDamage(aside, IsMended: false);
            return false;
        }
    }

    /// <summary>
    /// Adds the keys that another game has saved in this folder since: each may be signed in to other servers, and neither may
    /// lose the other's sign-in.
    /// </summary>
    private static void AddOthers(string file, Content content, HashSet<string> known)
    {
        try
        {
            if (!File.Exists(file)
                || JsonSerializer.Deserialize<Content>(File.ReadAllBytes(file), _options) is not { Format: Format } present)
            {
                return;
            }

            foreach ((string key, int value) in present.Integers.Where(entry => !known.Contains(entry.Key)))
                content.Integers[key] = value;
            foreach ((string key, float value) in present.Floats.Where(entry => !known.Contains(entry.Key)))
                content.Floats[key] = value;
            foreach ((string key, string value) in present.Texts.Where(entry => !known.Contains(entry.Key)))
                content.Texts[key] = value;
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            // Damaged since: it is about to be replaced.
        }
    }

    private Content Take() => new(Format, Select<int>(), Select<float>(), Select<string>());

    private static void Write(string file, Content content)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        string temporary = file + ".tmp";
        File.Delete(temporary); // an old one could have weaker access rights
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(temporary, options))
        {
            JsonSerializer.Serialize(stream, content, _options);
            stream.Flush(flushToDisk: true); // before the rename, or a power cut could leave an empty file under the name
        }

        if (File.Exists(file))
            File.Move(file, file + Copy, overwrite: true);
        File.Move(temporary, file, overwrite: true);
    }

    private SortedDictionary<string, T> Select<T>()
    {
        var found = new SortedDictionary<string, T>(StringComparer.Ordinal);
        foreach ((string key, object value) in _values)
            if (value is T match)
                found[key] = match;
        return found;
    }
}
