using System.Runtime.InteropServices;
using System.Text;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>
/// A store of player state: the schemas by category and every known object by identity. An object stays the same
/// instance for the life of its store. One thread at a time.
/// </summary>
public sealed class CoreObjectManager
{
    /// <summary>The client's store. A server makes its own.</summary>
    public static readonly CoreObjectManager Instance = new();

    /// <summary>
    /// Some twenty times what the state of a player who owns everything takes: also whoever has bought thousands of spare aircraft gets in.
    /// </summary>
    internal const int MostRoom = 10_000_000;

    /// <summary>Bytes that an object or answer takes at least in memory, or in the log.</summary>
    internal const int LeastSize = 1_000;

    private Dictionary<string, CoreSchema>? mSchemaSet;
    private IReadOnlyDictionary<string, CoreMigrationFactory.Activator>? mActivatorSet;
    private bool mLoaded;
    private CoreSchema? _lastFound;

    /// <summary>Collects the changes in the store. Set by servers, whose answers carry them.</summary>
    public CoreChanges? Changes { get; set; }

    /// <summary>
    /// Bytes that servers may still send to a client: its store never forgets an object, so an endless answer would fill the memory.
    /// Objects and answers take room beside their bytes, which can be few. Each request makes room for one frame again, and only the
    /// player's state can take more than that.
    /// </summary>
    internal long Room { get; set; } = MostRoom;

    public IReadOnlyCollection<CoreSchema> Schemas => mSchemaSet?.Values ?? (IReadOnlyCollection<CoreSchema>)[];

    /// <summary>
    /// Reads a core-object file. Once a file has been loaded, further ones are merged: objects stay and take new fields.
    /// </summary>
    /// <returns>False after an error, which has been logged.</returns>
    public bool loadBinary(byte[] bytes)
    {
        try
        {
            var reader = new WireReader(this, bytes);
            if (mLoaded)
                Merge(reader);
            else
                Load(reader);
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error, "The core-object file can't be read");
            if (!mLoaded)
            {
                mSchemaSet = null;
                _lastFound = null;
            }

            return false;
        }
    }

    public CoreSchema? getSchema(string category) => mSchemaSet?.GetValueOrDefault(category);

    public CoreValue getDefaultValue(string category, string fieldName) =>
        getSchema(category)?.getElement(fieldName)?.DefaultValue ?? CoreValue.Null;

    public CoreObject? getDefaultCoreObject(string category) => getSchema(category)?.Default;

    /// <summary>A new object of the category's class. It isn't in the store yet.</summary>
    public CoreObject createProxy(string category)
    {
        CoreObject proxy = mActivatorSet is { } set && set.TryGetValue(category, out CoreMigrationFactory.Activator? make)
            ? make()
            : new CoreObject();
        proxy.Store = this;
        Room -= LeastSize;
        return proxy;
    }

    /// <summary>
    /// The stored object. An unknown one with a negative number is made from the category's defaults: check its Template where
    /// the row may have been deleted.
    /// </summary>
    public CoreObject? getCoreObject(CoreID id) =>
        findCoreObject(id) ?? (id.ID < 0 && getSchema(id.Category) is not null ? createCoreObject(id) : null);

    /// <summary>The stored object, or null. Servers use this one for numbers in requests, which may be made up.</summary>
    public CoreObject? findCoreObject(CoreID id) => getSchema(id.Category)?.Objects.GetValueOrDefault(id.ID);

    public T? getCoreObject<T>(string category, long number) where T : CoreObject =>
        getCoreObject(new CoreID(category, number)) as T;

    /// <summary>Adds an object with all its category's defaults. Servers create new objects with it.</summary>
    public CoreObject createCoreObject(CoreID id)
    {
        CoreSchema schema = getSchema(id.Category) ?? throw new KeyNotFoundException($"no schema for '{id.Category}'");
        CoreObject made = createProxy(id.Category);
        made.ID = id;
        made.Fill(schema.Default!.dataSet.Copy());
        schema.Objects.Add(id.ID, made);
        Changes?.NoteNew(made);
        return made;
    }

    /// <summary>For servers: a client never forgets an object.</summary>
    public bool removeCoreObject(CoreID id) => getSchema(id.Category)?.Objects.Remove(id.ID) ?? false;

    /// <summary>
    /// Applies whole objects. A known one keeps its instance and gets the new
    /// fields. Of two entries for one object the later counts.
    /// </summary>
    internal void sync(Span<IncomingObject> collection)
    {
        for (int i = 0; i < collection.Length; i++)
        {
            ref IncomingObject incoming = ref collection[i];
            if (!incoming.Fields.Schema!.Objects.TryGetValue(incoming.Number, out incoming.Stored))
                continue;
            if (incoming.Stored.Incoming > 0)
                collection[incoming.Stored.Incoming - 1].IsOutdated = true;
            incoming.Stored.Incoming = i + 1;
        }

        foreach (ref IncomingObject incoming in collection)
        {
            if (incoming.IsOutdated)
                continue;
            if (incoming.Stored is { } stored)
            {
                stored.Incoming = 0;
                stored.Replace(incoming.BaseID, incoming.Fields);
                continue;
            }

            CoreSchema schema = incoming.Fields.Schema!;
            ref CoreObject? place = ref CollectionsMarshal.GetValueRefOrAddDefault(schema.Objects, incoming.Number, out _);
            place ??= createProxy(schema.Category);
            place.ID = new CoreID(schema.Category, incoming.Number);
            place.baseID = incoming.BaseID;
            place.Fill(incoming.Fields);
        }
    }

    public void MigrateFactory<T>() where T : CoreMigrationFactory, new() => mActivatorSet = new T().Activators;

    /// <summary>The schema of a category, found by the bytes of its name without making a string.</summary>
    internal CoreSchema? FindSchema(ReadOnlySpan<byte> category)
    {
        // Objects of one category come together.
        if (_lastFound is { } last && category.SequenceEqual(last.WireCategory.AsSpan(sizeof(ushort))))
            return last;
        if (mSchemaSet is null || WireNames.Find(mSchemaSet, category) is not { } found)
            return null;
        return _lastFound = found;
    }

    internal string CategoryOf(ReadOnlySpan<byte> name) =>
        name.IsEmpty ? "" : FindSchema(name)?.Category ?? Encoding.UTF8.GetString(name);

    private void Load(WireReader reader)
    {
        int count = reader.ReadCount(CoreSchema.LeastSize);
        mSchemaSet = new Dictionary<string, CoreSchema>(count);
        for (int i = 0; i < count; i++)
        {
            var schema = new CoreSchema(reader.ReadString());
            CoreObjectFile.ReadElements(reader, schema);
            mSchemaSet.Add(schema.Category, schema);
            BuildDefault(schema);
            foreach (CoreObject item in CoreObjectFile.ReadStaticObjects(reader, schema))
            {
                schema.Objects.Add(item.SerialNumber, item);
                schema.StaticObjects.Add(item);
            }
        }

        mLoaded = true;
    }

    private void Merge(WireReader reader)
    {
        int count = reader.ReadCount(CoreSchema.LeastSize);
        for (int i = 0; i < count; i++)
        {
            string category = reader.ReadString();
            if (!mSchemaSet!.TryGetValue(category, out CoreSchema? schema))
                mSchemaSet.Add(category, schema = new CoreSchema(category));
            CoreObjectFile.ReadElements(reader, schema);
            BuildDefault(schema);
            schema.StaticObjects.Clear();
            foreach (CoreObject item in CoreObjectFile.ReadStaticObjects(reader, schema))
            {
                if (!schema.Objects.TryAdd(item.SerialNumber, item))
                    schema.Objects[item.SerialNumber].Fill(item.dataSet);
                schema.StaticObjects.Add(schema.Objects[item.SerialNumber]);
            }
        }
    }

    private void BuildDefault(CoreSchema schema)
    {
        if (schema.Default is null)
        {
            schema.Default = createProxy(schema.Category);
            schema.Default.ID = new CoreID(schema.Category, 0);
        }

        var fields = new CoreFields(schema);
        foreach (CoreSchemaElement element in schema.Slots)
            fields.Set(element, element.DefaultValue);
        schema.Default.Fill(fields);
    }
}
