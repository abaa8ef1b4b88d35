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
    private FieldForm[] _forms = [];

    public string Category { get; } = category;

    public StoreType Type { get; internal set; }

    public IReadOnlyDictionary<string, CoreSchemaElement> ElementsDesc => _elements;

    /// <summary>Every field at its default value.</summary>
    public CoreObject? Default { get; internal set; }

    /// <summary>The objects that the core-object file carries.</summary>
    public List<CoreObject> StaticObjects { get; } = [];

    public List<string> EnumList { get; internal set; } = [];

    internal byte[] WireCategory { get; } = WireNames.Of(category);

    /// <summary>All objects of the category that the store knows, by number.</summary>
    internal Dictionary<long, CoreObject> Objects { get; } = [];

    /// <summary>The elements in the order in which objects hold their values.</summary>
    internal List<CoreSchemaElement> Slots { get; } = [];

    /// <summary>Storage of fields that have been replaced.</summary>
    internal Stack<long[]> SpareCells { get; } = [];

    internal ReadOnlySpan<FieldForm> Forms => _forms.AsSpan(0, Slots.Count);

    public CoreSchemaElement? getElement(string name) => _elements.GetValueOrDefault(name);

    internal void Set(CoreSchemaElement element)
    {
        if (_elements.TryGetValue(element.Name, out CoreSchemaElement? old))
        {
            element.Slot = old.Slot;
            Slots[old.Slot] = element;
            _forms[old.Slot] = new FieldForm(element);
        }
        else
        {
            element.Slot = Slots.Count;
            Slots.Add(element);
            if (_forms.Length < Slots.Count)
                Array.Resize(ref _forms, Math.Max(8, 2 * _forms.Length));
            _forms[element.Slot] = new FieldForm(element);
        }

        _elements[element.Name] = element;
    }

    /// <summary>Finds the element named on the wire without making a text of the name.</summary>
    internal CoreSchemaElement? Find(ReadOnlySpan<byte> name) => WireNames.Find(_elements, name);
}
