namespace Zentor.Networking;

/// <summary>
/// The field values that one object holds, by name. Fields that the schema knows lie in an array in the schema's order:
/// a player has thousands, and a map for each object would cost more than their content.
/// </summary>
public sealed class CoreFields
{
    private readonly CoreSchema? _schema;
    private CoreValue[] _known;
    private Dictionary<string, CoreValue>? _others;

    public CoreFields(CoreSchema? schema)
    {
        _schema = schema;
        _known = schema is null ? [] : new CoreValue[schema.Slots.Count];
    }

    private CoreFields(CoreFields original)
    {
        _schema = original._schema;
        _known = [.. original._known];
        _others = original._others is null ? null : new Dictionary<string, CoreValue>(original._others);
        Count = original.Count;
    }

    public int Count { get; private set; }

    public CoreValue this[string name]
    {
        set
        {
            if (!value.IsSet)
                value = CoreValue.Null;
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

    /// <summary>False when the object doesn't hold the field; <paramref name="value"/> is the schema's default then.</summary>
    public bool TryGet(string name, out CoreValue value)
    {
        if (_schema?.getElement(name) is { } element)
        {
            if (element.Slot < _known.Length && _known[element.Slot].IsSet)
            {
                value = _known[element.Slot];
                return true;
            }

            value = element.DefaultValue;
        }
        else
        {
            value = CoreValue.Null;
        }

        // A field that was set before the schema got to know it.
        if (_others is null || !_others.TryGetValue(name, out CoreValue other))
            return false;
        value = other;
        return true;
    }

    internal bool Has(CoreSchemaElement element) => element.Slot < _known.Length && _known[element.Slot].IsSet;

    internal void Set(CoreSchemaElement element, CoreValue value)
    {
        if (element.Slot >= _known.Length) // the schema has grown since
            Array.Resize(ref _known, _schema!.Slots.Count);
        ref CoreValue place = ref _known[element.Slot];
        Count += place.IsSet ? 0 : 1;
        place = value;
    }

    /// <summary>The count, then each field's name and its value without a tag.</summary>
    internal void Write(WireWriter writer)
    {
        if (_others is { Count: > 0 })
            throw new InvalidDataException("missing fileld:" + _others.Keys.First());

        writer.Write(Count);
        for (int slot = 0; slot < _known.Length; slot++)
        {
            if (!_known[slot].IsSet)
                continue;
            CoreSchemaElement element = _schema!.Slots[slot];
            writer.Write((ushort)element.WireName.Length);
            writer.Write(element.WireName);
            element.write(writer, _known[slot]);
        }
    }
}
