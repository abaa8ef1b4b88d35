namespace Zentor.Networking;

/// <summary>New values for some fields of one object, in wire order. Each keeps the type it came with.</summary>
public readonly struct CoreObjectSync(CoreID id, List<KeyValuePair<string, CoreValue>> fields)
{
    /// <summary>An identity and an empty list.</summary>
    internal const int LeastSize = CoreID.LeastSize + sizeof(int);

    private const int SmallestField = sizeof(ushort) + sizeof(int);

    public CoreID ID { get; } = id;

    public List<KeyValuePair<string, CoreValue>> Fields { get; } = fields;

    /// <summary>Changes the object in the store. An object that the store doesn't know is passed over.</summary>
    public CoreObject? ApplySync(CoreObjectManager store)
    {
        CoreObject? target = store.getCoreObject(ID);
        if (target is not null)
            foreach ((string name, CoreValue value) in Fields)
                target.Update(name, value);
        return target;
    }

    internal static CoreObjectSync read(WireReader reader, List<KeyValuePair<string, CoreValue>> fields)
    {
        CoreID id = CoreID.read(reader);
        CoreSchema? schema = reader.Store.getSchema(id.Category);
        for (int left = reader.ReadCount(SmallestField); left > 0; left--)
        {
            ReadOnlySpan<byte> bytes = reader.ReadStringBytes();
            string name = schema?.Find(bytes)?.Name ?? System.Text.Encoding.UTF8.GetString(bytes);
            fields.Add(new(name, CoreValue.read(reader)));
        }

        return new CoreObjectSync(id, fields);
    }

    internal void write(WireWriter writer)
    {
        ID.write(writer);
        writer.Write(Fields.Count);
        foreach ((string name, CoreValue value) in Fields)
        {
            writer.WriteString(name);
            value.write(writer);
        }
    }
}
