/*
 * Reads one whole object into an IncomingObject, ready for CoreObjectManager.sync to apply, and
 * writes a CoreObject in the same layout: category, number, base number, fields.
 */
using System.Text;

namespace Zentor.Networking;

/// <summary>How whole objects lie in sync blocks.</summary>
internal static class CoreObjectBlock
{
    /// <summary>Of a field: an empty name and an empty value.</summary>
    public const int SmallestField = sizeof(ushort);

    /// <summary>
    /// Starts after the flag that Write puts first: the caller must have read it already.
    /// </summary>
    public static void Read(WireReader reader, ref IncomingObject incoming)
    {
        ReadOnlySpan<byte> category = reader.ReadStringBytes();
        CoreSchema schema = reader.Store.FindSchema(category)
            ?? throw new KeyNotFoundException($"no schema for '{Encoding.UTF8.GetString(category)}'");
        incoming.Number = reader.ReadInt64();
        incoming.BaseID = reader.ReadInt64();
        incoming.Fields = CoreFields.Read(reader, schema, reader.ReadCount(SmallestField));
    }

    public static void Write(WireWriter writer, CoreObject item)
    {
        ref readonly CoreFields fields = ref item.dataSet;
        CoreSchema schema = fields.Schema ?? throw new KeyNotFoundException($"no schema for '{item.ID.Category}'");
        writer.Write(false); // not an empty entry
        // WireCategory begins with its own ushort length, so it goes out as raw bytes.
        writer.Write(schema.WireCategory);
        writer.Write(item.ID.ID);
        writer.Write(item.baseID);
        fields.Write(writer);
    }
}
