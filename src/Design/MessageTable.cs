using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Google.Protobuf;

namespace Zentor.Design;

/// <summary>Gives its sheets by name, for code that doesn't know the type of their rows.</summary>
public interface IMessageTableCollection<TKey>
{
    /// <summary>The sheet of exactly this name, or null.</summary>
    IReadOnlyDictionary<TKey, IMessage>? GetTable(string? table);
}

/// <summary>Shows the rows of a sheet as plain messages, without copying them.</summary>
public sealed class MessageTable<TKey, TValue>(IReadOnlyDictionary<TKey, TValue> rows) : IReadOnlyDictionary<TKey, IMessage>
    where TValue : class, IMessage
{
    public int Count => rows.Count;

    public IEnumerable<TKey> Keys => rows.Keys;

    public IEnumerable<IMessage> Values => rows.Values;

    public IMessage this[TKey key] => rows[key];

    public bool ContainsKey(TKey key) => rows.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out IMessage value)
    {
        bool found = rows.TryGetValue(key, out TValue? row);
        value = row;
        return found;
    }

    public IEnumerator<KeyValuePair<TKey, IMessage>> GetEnumerator() =>
        rows.Select(pair => KeyValuePair.Create(pair.Key, (IMessage)pair.Value)).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable)rows).GetEnumerator();
}

public static class MapFieldExtensions
{
    public static IReadOnlyDictionary<TKey, IMessage> ToMessageTable<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> rows)
        where TValue : class, IMessage => new MessageTable<TKey, TValue>(rows);
}
