/*
 * Reads the shop from the built-in "iap" text on first request, then answers from a static field.
 */
using System.Text.Json;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>The shop for which this build was made. It decides which ways to sign in are offered.</summary>
public enum StoreFlavour
{
    Unknown = 0,
    Default = 1,
    Samsung = 2,
    Huawei = 3,
}

public static class StoreFlavourExtensions
{
    /// <summary>
    /// Unknown, the zero value, means not read yet. Read never returns it, so even a missing text
    /// settles on Default.
    /// </summary>
    private static StoreFlavour _flavour;

    extension(StoreFlavour)
    {
        public static StoreFlavour Get() =>
            _flavour == StoreFlavour.Unknown ? _flavour = Read(BuiltInResources.Load<TextAsset>("iap")?.Text) : _flavour;
    }

    /// <param name="json">{"Type": "samsung"}. Anything else returns the default.</param>
    internal static StoreFlavour Read(string? json)
    {
        try
        {
            using JsonDocument? document = json == null ? null : JsonDocument.Parse(json);
            // The kinds are checked first because an array or a number would raise
            // InvalidOperationException, which the catch below doesn't handle.
            string? type = document is { RootElement.ValueKind: JsonValueKind.Object }
                && document.RootElement.TryGetProperty("Type", out JsonElement value)
                && value.ValueKind == JsonValueKind.String ? value.GetString() : null;
            // Case matters in the key only: {"Type": "HUAWEI"} gives Huawei, but {"type":
            // "huawei"} gives Default.
            return type?.ToLowerInvariant() switch
            {
                "samsung" => StoreFlavour.Samsung,
                "huawei" => StoreFlavour.Huawei,
                _ => StoreFlavour.Default,
            };
        }
        catch (JsonException)
        {
            return StoreFlavour.Default;
        }
    }
}
