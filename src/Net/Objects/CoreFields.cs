using System.Runtime.InteropServices;
using System.Text;

namespace Zentor.Networking;

/// <summary>
/// The field values that one object holds, by name. Fields that the schema knows lie side by side in the schema's order:
/// a player has thousands of them, and a map for each object would cost more than their content.
/// </summary>
/// <remarks>A plain copy shares its values with the original; <see cref="Copy"/> makes one that doesn't.</remarks>
internal struct CoreFields
{
    private readonly CoreSchema? _schema;
    private long[]? _cells; // a number for each field of the schema, then a byte for each: 0 without a value, else its type + 1
    private object?[]? _objects; // texts and lists
    private Dictionary<string, CoreValue>? _others; // fields that the schema doesn't know
    private int _slots;

    public CoreFields(CoreSchema? schema)
    {
        _schema = schema;
        _slots = schema?.Slots.Count ?? 0;
        _cells = new long[CellsFor(_slots)];
    }

    /// <summary>Reuses the array of a replaced object, so that an answer about known objects allocates nothing.</summary>
    private CoreFields(CoreSchema schema, Stack<long[]> spare)
    {
        _schema = schema;
        _slots = schema.Slots.Count;
        while (spare.TryPop(out _cells))
        {
            if (_cells.Length != CellsFor(_slots)) // from before the schema grew
                continue;
            Tags.Clear();
            return;
        }

        _cells = new long[CellsFor(_slots)];
    }

    /// <summary>False for the default value.</summary>
    public readonly bool IsMade => _cells is not null;

    public readonly CoreSchema? Schema => _schema;

    private readonly Span<byte> Tags => MemoryMarshal.AsBytes(_cells.AsSpan(_slots));

    /// <summary>Reads the given count of fields, each as name and value without a type.</summary>
    public static CoreFields Read(WireReader reader, CoreSchema schema, int count)
    {
        var fields = new CoreFields(schema, schema.SpareCells);
        Span<long> cells = fields._cells;
        Span<byte> tags = fields.Tags;
        ReadOnlySpan<FieldForm> forms = schema.Forms;
        int next = 0;
        for (int left = count; left > 0; left--)
        {
            // Fields come in the schema's order more often than not, and most hold numbers.
            ReadOnlySpan<byte> rest = reader.Rest;
            int read = 0;
            while (left > 0 && next < forms.Length && rest.Length - read >= FieldForm.Room)
            {
                ref readonly FieldForm form = ref forms[next];
                if (!form.IsShortNumber || tags[next] != 0 || !form.Matches(in rest[read]))
                    break;
                cells[next] = form.Read(in rest[read]);
                tags[next++] = form.Tag;
                read += form.Size;
                left--;
            }

            reader.Skip(read);
            if (left == 0)
                break;

            ReadOnlySpan<byte> name = reader.ReadStringBytes();
            CoreSchemaElement element = schema.Find(name) ?? throw new FormatException("missing fileld:" + Encoding.UTF8.GetString(name));
            if (tags[element.Slot] != 0)
                throw new FormatException($"{schema.Category}.{element.Name} is given twice");
            fields.Set(element, element.read(reader));
            next = element.Slot + 1;
        }

        return fields;
    }

    /// <summary>Writes the fields as <see cref="Read"/> reads them.</summary>
    public readonly void Write(WireWriter writer)
    {
        if (_others is { Count: > 0 })
            throw new InvalidDataException("missing fileld:" + _others.Keys.First());

        ReadOnlySpan<long> cells = _cells;
        ReadOnlySpan<byte> tags = Tags[.._slots];
        ReadOnlySpan<FieldForm> forms = _schema is null ? [] : _schema.Forms;
        writer.Write(tags.Length - tags.Count((byte)0));

        Span<byte> room = writer.Reserve(tags.Length * FieldForm.Room);
        int written = 0;
        for (int slot = 0; slot < tags.Length; slot++)
        {
            ref readonly FieldForm form = ref forms[slot];
            if (tags[slot] == form.Tag)
            {
                form.Write(ref room[written], cells[slot]);
                written += form.Size;
            }
            else if (tags[slot] != 0)
            {
                writer.Advance(written);
                writer.Write(_schema!.Slots[slot].WireName);
                _schema.Slots[slot].write(writer, Get(slot));
                room = writer.Reserve((tags.Length - slot) * FieldForm.Room);
                written = 0;
            }
        }

        writer.Advance(written);
    }

    /// <summary>Takes over another object's values and keeps the old array for the next <see cref="Read"/>.</summary>
    public void ReplaceBy(in CoreFields other)
    {
        if (_schema != other._schema)
        {
            this = other;
            return;
        }

        _schema!.SpareCells.Push(_cells!);
        _cells = other._cells;
        _objects = other._objects;
        _others = null;
        _slots = other._slots;
    }

    public readonly CoreFields Copy()
    {
        CoreFields copy = this;
        copy._cells = [.. _cells!];
        copy._objects = _objects is null ? null : [.. _objects];
        copy._others = _others is null ? null : new Dictionary<string, CoreValue>(_others);
        return copy;
    }

    /// <summary>The object's value, else the schema's default, else null.</summary>
    public readonly CoreValue GetOrDefault(string name)
    {
        if (_schema?.getElement(name) is { } element)
            return element.Slot < _slots && Tags[element.Slot] != 0 ? Get(element.Slot) : element.DefaultValue;
        return _others is not null && _others.TryGetValue(name, out CoreValue value) ? value : CoreValue.Null;
    }

    public void Set(string name, CoreValue value)
    {
        if (_schema?.getElement(name) is { } element)
            Set(element, value);
        else
            (_others ??= [])[name] = value;
    }

    public void Set(CoreSchemaElement element, CoreValue value)
    {
        if (element.Slot >= _slots)
            Grow();
        _cells![element.Slot] = value.Bits;
        Tags[element.Slot] = FieldForm.TagOf(value.type);
        if (value.Held is not null || _objects is not null)
            (_objects ??= new object?[_slots])[element.Slot] = value.Held;
    }

    private static int CellsFor(int slots) => slots + (slots + sizeof(long) - 1) / sizeof(long);

    private readonly CoreValue Get(int slot) => new((CoreValue.Type)(Tags[slot] - 1), _cells![slot], _objects?[slot]);

    /// <summary>Makes room for fields that the schema has learnt since.</summary>
    private void Grow()
    {
        int slots = _schema!.Slots.Count;
        var cells = new long[CellsFor(slots)];
        _cells.AsSpan(0, _slots).CopyTo(cells);
        Tags[.._slots].CopyTo(MemoryMarshal.AsBytes(cells.AsSpan(slots)));
        _cells = cells;
        _slots = slots;
        if (_objects is not null)
            Array.Resize(ref _objects, slots);
    }
}
