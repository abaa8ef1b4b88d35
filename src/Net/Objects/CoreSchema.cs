using System.Text;

namespace Zentor.Networking;

/// <summary>The fields of one category of objects. Elements are added and replaced, never removed.</summary>
public sealed class CoreSchema(string category)
{
    /// <summary>Empty texts and lists: a text and six numbers.</summary>
    internal const int LeastSize = 26;

    public enum StoreType
    {
        Static = 0,
        Dynamic = 1,
    }

    private readonly Dictionary<string, CoreSchemaElement> _elements = [];
    private readonly List<CoreSchemaElement> _slots = [];

    public string Category { get; } = category;

    public StoreType Type { get; internal set; }

    public IReadOnlyDictionary<string, CoreSchemaElement> ElementsDesc => _elements;

    /// <summary>Every field at its default value.</summary>
    public CoreObject? Default { get; internal set; }

    /// <summary>The objects that the core-object file carries.</summary>
    public List<CoreObject> StaticObjects { get; } = [];

    public List<string> EnumList { get; internal set; } = [];

    internal byte[] WireCategory { get; } = Encoding.UTF8.GetBytes(category);

    internal IReadOnlyList<CoreSchemaElement> Slots => _slots;

    public CoreSchemaElement? getElement(string name) => _elements.GetValueOrDefault(name);

    internal void Set(CoreSchemaElement element)
    {
        if (_elements.TryGetValue(element.Name, out CoreSchemaElement? old))
        {
            element.Slot = old.Slot;
            _slots[old.Slot] = element;
        }
        else
        {
            element.Slot = _slots.Count;
            _slots.Add(element);
        }

        _elements[element.Name] = element;
    }

    /// <summary>Finds the element named on the wire without making a text of the name.</summary>
    /// <param name="name">The name in UTF-8.</param>
    /// <param name="expected">The slot tried first: fields come in the schema's order more often than not.</param>
    internal CoreSchemaElement? Find(ReadOnlySpan<byte> name, int expected)
    {
        if ((uint)expected < (uint)_slots.Count && name.SequenceEqual(_slots[expected].WireName))
            return _slots[expected];
        return WireNames.Find(_elements, name);
    }
}
