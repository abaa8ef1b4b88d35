using System.Text.Json;

namespace Zentor.Server.Login;

/// <summary>Writes and reads the JSON of login requests.</summary>
internal static class LoginJson
{
    /// <summary>Null when the text is no object with these members.</summary>
    public static T? Read<T>(string json) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static string Write<T>(T value) => JsonSerializer.Serialize(value);
}
