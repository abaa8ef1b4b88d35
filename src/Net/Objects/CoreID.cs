using System.Globalization;

namespace Zentor.Networking;

/// <summary>Names one object of the player's state: its category and its number in there.</summary>
public readonly struct CoreID(string category, long id) : IEquatable<CoreID>, IComparable<CoreID>
{
    public static readonly CoreID Empty = new("", 0);

    /// <summary>An empty category and a number.</summary>
    internal const int LeastSize = sizeof(ushort) + sizeof(long);

    public string Category { get; } = category;

    /// <summary>Numbers below 0 name objects that are made from the category's defaults when they are asked for.</summary>
    public long ID { get; } = id;

    /// <summary>"Account:-5"</summary>
    public string CombinedID => string.Create(CultureInfo.InvariantCulture, $"{Category}:{ID}");

    public static bool operator ==(CoreID left, CoreID right) => left.Equals(right);

    public static bool operator !=(CoreID left, CoreID right) => !left.Equals(right);

    public static CoreID read(WireReader reader)
    {
        string category = reader.Store.CategoryOf(reader.ReadStringBytes());
        return new CoreID(category, reader.ReadInt64());
    }

    public void write(WireWriter writer)
    {
        if (Category is null)
            throw new ArgumentException("an identity without a category");
        writer.WriteString(Category);
        writer.Write(ID);
    }

    public bool Equals(CoreID other) => ID == other.ID && Category == other.Category;

    public override bool Equals(object? obj) => obj is CoreID other && Equals(other);

    public override int GetHashCode() => HashCode.Combine(Category, ID);

    public int CompareTo(CoreID other)
    {
        int order = string.Compare(Category, other.Category, StringComparison.InvariantCulture);
        return order != 0 ? order : ID.CompareTo(other.ID);
    }

    public override string ToString() => CombinedID;
}
