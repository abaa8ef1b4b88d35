using System.Runtime.InteropServices;

namespace Zentor.Networking;

/// <summary>
/// The field values that one object holds, by name. Fields that the schema knows lie side by side in the schema's order:
/// a player has thousands of them, and a map for each object would cost more than their content.
/// </summary>
public sealed class CoreFields
{
    private readonly CoreSchema? _schema;
    private int _slots;
    private long[] _cells; // a number for each slot, then a byte for each: 0 for a field that isn't held, else its tag + 1
    private object?[]? _objects; // texts and lists
    private Dictionary<string, CoreValue>? _others;

    public CoreFields(CoreSchema? schema)
    {
        _schema = schema;
        _slots = schema?.Slots.Count ?? 0;
        _cells = new long[CellsFor(_slots)];
    }

    private CoreFields(CoreFields original)
    {
        _schema = original._schema;
        _slots = original._slots;
        _cells = [.. original._cells];
        _objects = original._objects is null ? null : [.. original._objects];
        _others = original._others is null ? null : new Dictionary<string, CoreValue>(original._others);
        Count = original.Count;
    }

    public int Count { get; private set; }

    internal CoreSchema? Schema => _schema;

    public CoreValue this[string name]
    {
        set
        {
            if (_schema?.getElement(name) is { } element)
            {
                Set(element, value);
                return;
            }

            _others ??= [];
            Count += _others.ContainsKey(name) ? 0 : 1;
            _others[name] = value;
        }
    }

    public CoreFields Copy() => new(this);

    /// <summary>What the object holds, else the schema's default, else null.</summary>
    public CoreValue GetOrDefault(string name)
    {
        if (_schema?.getElement(name) is { } element)
            return Has(element) ? Get(element.Slot) : element.DefaultValue;
        return _others is not null && _others.TryGetValue(name, out CoreValue value) ? value : CoreValue.Null;
    }

    internal bool Has(CoreSchemaElement element) => element.Slot < _slots && Tags[element.Slot] != 0;

    internal void Set(CoreSchemaElement element, CoreValue value)
    {
        int slot = GrownTo(element.Slot);
        if (value.Held is not null || _objects is not null)
            (_objects ??= new object?[_slots])[slot] = value.Held;
        SetNumber(element, value.type, value.Bits);
    }

    /// <summary>For a field that has held no text or list before.</summary>
    internal void SetNumber(CoreSchemaElement element, CoreValue.Type type, long bits)
    {
        int slot = GrownTo(element.Slot);
        ref byte tag = ref Tags[slot];
        if (tag == 0)
            Count++;
        tag = (byte)((int)type + 1);
        _cells[slot] = bits;
    }

    /// <summary>The count, then each field's name and its value without a tag.</summary>
    internal void Write(WireWriter writer)
    {
        if (_others is { Count: > 0 })
            throw new InvalidDataException("missing fileld:" + _others.Keys.First());

        writer.Write(Count);
        ReadOnlySpan<CoreSchemaElement> elements = _schema is null ? [] : CollectionsMarshal.AsSpan(_schema.Slots);
        ReadOnlySpan<byte> tags = Tags[.._slots];
        for (int slot = 0; slot < tags.Length; slot++)
        {
            if (tags[slot] == 0)
                continue;
            CoreSchemaElement element = elements[slot];
            if (element.NumberSize > 0 && tags[slot] == (int)element.Type + 1)
            {
                writer.WriteNumber(element.WireName, _cells[slot], element.NumberSize);
                continue;
            }

            writer.Write(element.WireName);
            element.write(writer, Get(slot));
        }
    }

    private Span<byte> Tags => MemoryMarshal.AsBytes(_cells.AsSpan(_slots));

    private static int CellsFor(int slots) => slots + (slots + sizeof(long) - 1) / sizeof(long);

    private CoreValue Get(int slot) => new((CoreValue.Type)(Tags[slot] - 1), _cells[slot], _objects?[slot]);

    /// <summary>Makes room for fields that the schema has learnt since.</summary>
    private int GrownTo(int slot)
    {
        if (slot < _slots)
            return slot;

        int slots = _schema!.Slots.Count;
        var cells = new long[CellsFor(slots)];
        _cells.AsSpan(0, _slots).CopyTo(cells);
        Tags.CopyTo(MemoryMarshal.AsBytes(cells.AsSpan(slots)));
        (_cells, _slots) = (cells, slots);
        if (_objects is not null)
            Array.Resize(ref _objects, slots);
        return slot;
    }
}
