namespace Zentor.Networking;

/// <summary>How whole objects lie in sync blocks and in the core-object file.</summary>
internal static class CoreObjectBlock
{
    private const int SmallestField = sizeof(ushort);

    /// <returns>Null for an entry that says it is empty.</returns>
    public static CoreObject? Read(WireReader reader)
    {
        if (reader.ReadBoolean())
            return null;

        ReadOnlySpan<byte> category = reader.ReadStringBytes();
        CoreSchema schema = reader.Store.FindSchema(category)
            ?? throw new KeyNotFoundException($"no schema for '{reader.Store.CategoryOf(category)}'");
        CoreObject read = reader.Store.createProxy(schema.Category);
        read.ID = new CoreID(schema.Category, reader.ReadInt64());
        read.baseID = reader.ReadInt64();
        read.Fill(ReadFields(reader, schema, reader.ReadCount(SmallestField)));
        return read;
    }

    public static CoreFields ReadFields(WireReader reader, CoreSchema schema, int count)
    {
        var fields = new CoreFields(schema);
        int next = 0;
        for (int i = 0; i < count; i++)
        {
            ReadOnlySpan<byte> name = reader.ReadStringBytes();
            CoreSchemaElement element = schema.Find(name, next)
                ?? throw new FormatException("missing fileld:" + System.Text.Encoding.UTF8.GetString(name));
            if (fields.Has(element))
                throw new FormatException($"{schema.Category}.{element.Name} is given twice");
            fields.Set(element, element.read(reader));
            next = element.Slot + 1;
        }

        return fields;
    }

    public static void Write(WireWriter writer, CoreObject item)
    {
        if (writer.Store.getSchema(item.ID.Category) is null)
            throw new KeyNotFoundException($"no schema for '{item.ID.Category}'");
        writer.Write(false); // not an empty entry
        item.ID.write(writer);
        writer.Write(item.baseID);
        item.dataSet.Write(writer);
    }
}
