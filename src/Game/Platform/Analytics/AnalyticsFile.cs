using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>
/// Writes the analytics events as JSON lines into a file in the player's data folder. Nothing is sent anywhere. It writes on another
/// thread, because a won stage brings dozens of events in one frame.
/// </summary>
internal static class AnalyticsFile
{
    public const string Name = "analytics.jsonl";

    private const long LargestSize = 1 << 20;

    private static readonly ConcurrentQueue<(string Folder, JsonObject Line)> _waiting = new();
    private static readonly Lock _file = new();
    private static int _isWriting;
    private static bool _fails; // set with the first failure, so that it is logged only once

    public static string UserID { get; set; } = "";

    /// <summary>Records an event. Don't change the parameters afterwards.</summary>
    public static void Record(string name, JsonObject parameters)
    {
        _waiting.Enqueue((Device.DataFolder, new JsonObject
        {
            ["event"] = name,
            ["user"] = UserID,
            ["time"] = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
            ["parameters"] = parameters,
        }));
        if (Interlocked.Exchange(ref _isWriting, 1) == 0)
            ThreadPool.UnsafeQueueUserWorkItem(static _ => Flush(), null);
    }

    /// <summary>Waits until all recorded events are on the disk. Called at the end of the program.</summary>
    public static void Flush()
    {
        lock (_file)
        {
            Volatile.Write(ref _isWriting, 0); // reset first: an event that is recorded from now on starts another write
            while (_waiting.TryPeek(out (string Folder, JsonObject Line) first))
            {
                // Written in blocks of limited size, or the loop would never end while events come faster than they are written.
                using var lines = new MemoryStream();
                while (lines.Length < LargestSize && _waiting.TryPeek(out (string Folder, JsonObject Line) next)
                    && next.Folder == first.Folder && _waiting.TryDequeue(out _))
                {
                    using (var writer = new Utf8JsonWriter(lines))
                        next.Line.WriteTo(writer);
                    lines.WriteByte((byte)'\n');
                }

                Append(first.Folder, lines);
            }
        }
    }

    /// <summary>Appends all lines, or none when the disk is full. There are at most two files, the current and the previous one.</summary>
    private static void Append(string folder, MemoryStream lines)
    {
        string path = Path.Combine(folder, Name);
        try
        {
            Directory.CreateDirectory(folder);
            if (File.Exists(path) && new FileInfo(path).Length > LargestSize)
                File.Move(path, $"{path}.old", overwrite: true);
            using var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.Read, bufferSize: 0);
            long end = EndOfLines(file);
            try
            {
                file.Position = end;
                lines.WriteTo(file);
                file.SetLength(end + lines.Length);
            }
            catch (IOException)
            {
                file.SetLength(end);
                throw;
            }

            _fails = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (!_fails)
                Log.Warning($"[SDK] Events can't be written: {error.Message}");
            _fails = true;
        }
    }

    /// <summary>End of the last whole line. A program that was killed may have left a part of one.</summary>
    private static long EndOfLines(FileStream file)
    {
        for (long end = file.Length; end > 0; end--)
        {
            file.Position = end - 1;
            if (file.ReadByte() == '\n')
                return end;
        }

        return 0;
    }
}
