using System.Text;

namespace Zentor.Networking;

internal static class WireNames
{
    private const int UsualLength = 128;

    /// <summary>Looks up a name that is still UTF-8, without a new text for it.</summary>
    public static T? Find<T>(Dictionary<string, T> map, ReadOnlySpan<byte> name) where T : class
    {
        if (name.Length > UsualLength)
            return map.GetValueOrDefault(Encoding.UTF8.GetString(name));
        Span<char> text = stackalloc char[UsualLength];
        int length = Encoding.UTF8.GetChars(name, text);
        return map.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text[..length], out T? found) ? found : null;
    }
}
