using System.Runtime.InteropServices;
using System.Text;

namespace Zentor.Networking;

/// <summary>How whole objects lie in sync blocks and in the core-object file.</summary>
internal static class CoreObjectBlock
{
    private const int SmallestField = sizeof(ushort);

    public static IncomingObject Read(WireReader reader)
    {
        ReadOnlySpan<byte> category = reader.ReadStringBytes();
        CoreSchema schema = reader.Store.FindSchema(category)
            ?? throw new KeyNotFoundException($"no schema for '{Encoding.UTF8.GetString(category)}'");
        long number = reader.ReadInt64();
        long baseID = reader.ReadInt64();
        return new IncomingObject(schema, number, baseID, ReadFields(reader, schema, reader.ReadCount(SmallestField)));
    }

    public static CoreFields ReadFields(WireReader reader, CoreSchema schema, int count)
    {
        var fields = new CoreFields(schema);
        ReadOnlySpan<CoreSchemaElement> elements = CollectionsMarshal.AsSpan(schema.Slots);
        int next = 0;
        for (int i = 0; i < count; i++, next++)
        {
            // Fields come in the schema's order more often than not.
            CoreSchemaElement element = next < elements.Length && reader.TrySkip(elements[next].WireName)
                ? elements[next]
                : FindNext(reader, schema);
            if (fields.Has(element))
                throw new FormatException($"{schema.Category}.{element.Name} is given twice");
            if (element.NumberSize > 0)
                fields.SetNumber(element, element.Type, reader.ReadNumber(element.Type));
            else
                fields.Set(element, element.read(reader));
            next = element.Slot;
        }

        return fields;
    }

    public static void Write(WireWriter writer, CoreObject item)
    {
        CoreSchema schema = item.dataSet.Schema ?? throw new KeyNotFoundException($"no schema for '{item.ID.Category}'");
        writer.Write(false); // not an empty entry
        writer.Write(schema.WireCategory);
        writer.Write(item.ID.ID);
        writer.Write(item.baseID);
        item.dataSet.Write(writer);
    }

    private static CoreSchemaElement FindNext(WireReader reader, CoreSchema schema)
    {
        ReadOnlySpan<byte> name = reader.ReadStringBytes();
        return schema.Find(name) ?? throw new FormatException("missing fileld:" + Encoding.UTF8.GetString(name));
    }
}
