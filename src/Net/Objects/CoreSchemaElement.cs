namespace Zentor.Networking;

/// <summary>One field of a category of objects.</summary>
public sealed class CoreSchemaElement
{
    /// <summary>Empty texts, no default value and no app-info: 2 texts, 7 numbers, 7 flags, a tag and a count.</summary>
    internal const int LeastSize = 43;

    public required string Name
    {
        get;
        init
        {
            field = value;
            WireName = WireNames.Of(value);
        }
    }

    /// <summary>The category of references that are stored as a number only.</summary>
    public string RefCategory { get; init; } = "";

    public required CoreValue.Type Type { get; init; }

    public CoreValue.Type ElementType { get; init; }

    public uint Index { get; init; }

    public required CoreValue DefaultValue { get; init; }

    public IReadOnlyDictionary<string, CoreValue> AppInfo { get; init; } = new Dictionary<string, CoreValue>();

    internal byte[] WireName { get; private init; } = [];

    /// <summary>Where an object's <see cref="CoreFields"/> hold this field.</summary>
    internal int Slot { get; set; } = -1;

    /// <summary>Reads a value without a tag: the field's type tells its form.</summary>
    public CoreValue read(WireReader reader) =>
        Type == CoreValue.Type.CoreIDs ? CoreValue.readCoreIDs(reader, RefCategory) : CoreValue.readWithType(reader, Type);

    public void write(WireWriter writer, CoreValue value)
    {
        // A field update may have left another type in the field. Its reader goes by the field's own.
        value = value.As(Type);
        if (Type == CoreValue.Type.CoreIDs)
            CoreValue.writeCoreIDs(writer, value.ToCoreIDs()!, RefCategory);
        else
            value.writeWithoutType(writer);
    }
}
