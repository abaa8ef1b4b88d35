/*
 * Writes and reads schema blocks. Build derives one block per typed view by reflection, while
 * loading goes through CoreObjectManager, which for each block reads the category itself, calls
 * ReadElements, builds the default object and then runs ReadStaticObjects. That order is fixed,
 * since the bytes are consumed in sequence and static objects are checked against the slots that
 * the elements fill. A change of layout must be made in the reading and writing methods alike.
 */
using System.Buffers;
using System.Reflection;

namespace Zentor.Networking;

/// <summary>
/// The file that tells a store its schemas: an int32 count and the schema blocks, without magic number, version or
/// length. Numbers marked "reserved" are always 0.
/// </summary>
public static class CoreObjectFile
{
    /// <summary>
    /// The length of an empty name and four bytes of value: 2 + 4 = 6.
    /// </summary>
    private const int SmallestPair = sizeof(ushort) + sizeof(int);
    private const int SmallestStaticObject = CoreID.LeastSize + sizeof(int);
    private const int ReservedFlags = 7;

    /// <summary>The game's own file: one schema for each typed view, one element for each of its properties.</summary>
    public static byte[] Build()
    {
        var output = new ArrayBufferWriter<byte>();
        var writer = new WireWriter(new CoreObjectManager());
        writer.Open(output);
        IReadOnlyDictionary<string, CoreMigrationFactory.Activator> views = new MigrateCoreObject().Activators;
        writer.Write(views.Count);
        // An activator doesn't tell its class, so one instance is made just to ask for its type.
        foreach ((string category, CoreMigrationFactory.Activator make) in views)
            WriteSchema(writer, category, make().GetType());
        writer.Close();
        return output.WrittenSpan.ToArray();
    }

    internal static void ReadElements(WireReader reader, CoreSchema schema)
    {
        schema.Type = (CoreSchema.StoreType)reader.ReadInt32();
        reader.ReadInt32(); // reserved

        var names = new List<string>();
        for (int left = reader.ReadCount(sizeof(ushort)); left > 0; left--)
            names.Add(reader.ReadString());
        schema.EnumList = names;
        reader.ReadUInt32(); // reserved

        // Set keeps the slot of a known name: with A in 0 and B in 1, a merged file that lists B
        // and C leaves both in place and puts C in 2.
        for (int left = reader.ReadCount(CoreSchemaElement.LeastSize); left > 0; left--)
            schema.Set(ReadElement(reader));
    }

    /// <summary>
    /// An iterator: each object is read only when the caller asks for it, so the loop must run to
    /// its end before anything else is taken from the reader.
    /// </summary>
    internal static IEnumerable<CoreObject> ReadStaticObjects(WireReader reader, CoreSchema schema)
    {
        for (int left = reader.ReadCount(SmallestStaticObject); left > 0; left--)
        {
            CoreID id = CoreID.read(reader);
            if (id.Category != schema.Category)
                throw new FormatException($"{id} stands among the objects of {schema.Category}");
            // The slots include elements kept from files loaded before, so with three slots a
            // count of two is refused.
            int count = reader.ReadInt32();
            if (count != schema.Slots.Count)
                throw new FormatException($"{id} has {count} fields, its category {schema.Slots.Count}");

            CoreObject item = reader.Store.createProxy(schema.Category);
            item.ID = id;
            item.Fill(CoreFields.Read(reader, schema, count));
            yield return item;
        }
    }

    private static CoreSchemaElement ReadElement(WireReader reader)
    {
        string name = reader.ReadString();
        var type = (CoreValue.Type)reader.ReadInt32();
        var elementType = (CoreValue.Type)reader.ReadInt32();
        string refCategory = reader.ReadString();
        // Skips 4 + 4 + 7 + 4 = 19 bytes, as many as WriteElement puts here.
        reader.ReadSpan(sizeof(uint) + sizeof(uint) + ReservedFlags + sizeof(int)); // reserved
        uint index = reader.ReadUInt32();
        CoreValue defaultValue = CoreValue.read(reader);
        var appInfo = new Dictionary<string, CoreValue>();
        // Add throws on a repeated name, which makes loadBinary log the error and return false.
        for (int left = reader.ReadCount(SmallestPair); left > 0; left--)
            appInfo.Add(reader.ReadString(), CoreValue.read(reader));

        return new CoreSchemaElement
        {
            Name = name,
            Type = type,
            ElementType = elementType,
            RefCategory = refCategory,
            Index = index,
            DefaultValue = defaultValue,
            AppInfo = appInfo,
        };
    }

    private static void WriteSchema(WireWriter writer, string category, Type view)
    {
        // DeclaredOnly leaves out what CoreObject declares, such as baseID. The ordinal sort makes
        // the index independent of reflection order, but a new property shifts those after it:
        // with B added to A and C, C moves from 1 to 2.
        PropertyInfo[] fields = [.. view.GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .OrderBy(field => field.Name, StringComparer.Ordinal)];

        writer.WriteString(category);
        writer.Write((int)CoreSchema.StoreType.Dynamic);
        writer.Write(0); // reserved
        writer.Write(0); // no enumeration names
        writer.Write(0); // reserved
        writer.Write(fields.Length);
        for (int i = 0; i < fields.Length; i++)
            WriteElement(writer, fields[i], (uint)i);
        writer.Write(0); // no static objects
    }

    private static void WriteElement(WireWriter writer, PropertyInfo field, uint index)
    {
        CoreValue.Type type = TypeOf(field);
        writer.WriteString(field.Name);
        writer.Write((int)type);
        writer.Write((int)CoreValue.Type.Null);
        writer.WriteString(field.GetCustomAttribute<RefersToAttribute>()?.Category);
        writer.Write(new byte[sizeof(uint) + sizeof(uint) + ReservedFlags + sizeof(int)]); // reserved
        writer.Write(index);
        CoreValue.DefaultOf(type).write(writer);
        writer.Write(0); // no app-info
    }

    /// <summary>
    /// Compares exact types, so a nullable int or a List of CoreID throws, and Build then gives no
    /// file.
    /// </summary>
    private static CoreValue.Type TypeOf(PropertyInfo field) =>
        field.PropertyType == typeof(int) ? CoreValue.Type.Int
        : field.PropertyType == typeof(uint) ? CoreValue.Type.UInt
        : field.PropertyType == typeof(long) ? CoreValue.Type.Int64
        : field.PropertyType == typeof(bool) ? CoreValue.Type.Boolean
        : field.PropertyType == typeof(string) ? CoreValue.Type.String
        : field.PropertyType == typeof(IReadOnlyList<CoreID>) ? CoreValue.Type.CoreIDs
        : throw new NotSupportedException($"{field.DeclaringType!.Name}.{field.Name} has a type that no field can hold");
}
