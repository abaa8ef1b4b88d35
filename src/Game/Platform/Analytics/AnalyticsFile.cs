using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Where events end up: one JSON line each in a file among the player's data. Nothing leaves the machine.</summary>
internal static class AnalyticsFile
{
    private const long LargestSize = 1 << 20;

    public static string UserID { get; set; } = "";

    /// <summary>Two files at most: the present one and the one before.</summary>
    public static void Record(string name, JsonObject parameters)
    {
        string file = Path.Combine(Device.DataFolder, "analytics.jsonl");
        var line = new JsonObject { ["event"] = name, ["user"] = UserID, ["time"] = DateTimeOffset.UtcNow.ToUnixTimeSeconds(), ["parameters"] = parameters };
        try
        {
            Directory.CreateDirectory(Device.DataFolder);
            if (File.Exists(file) && new FileInfo(file).Length > LargestSize)
                File.Move(file, $"{file}.old", overwrite: true);
            File.AppendAllText(file, $"{line.ToJsonString()}\n");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SDK] An event can't be written: {error.Message}");
        }
    }
}
