namespace Zentor.Networking;

/// <summary>Collects the changes in a server's store, which the answer to a request then carries.</summary>
public sealed class CoreChanges
{
    private readonly Dictionary<CoreID, CoreObject> _new = [];
    private readonly Dictionary<CoreObject, List<string>> _changed = [];

    public bool IsEmpty => _new.Count == 0 && _changed.Count == 0;

    /// <summary>All changes since the last call: new objects whole, others field by field with their present values.</summary>
    public MultiCoreObjectSync Take()
    {
        if (IsEmpty)
            return default;
        var objects = new Dictionary<CoreID, CoreObject>(_new);
        var updates = new List<CoreObjectSync>(_changed.Count);
        foreach ((CoreObject item, List<string> names) in _changed)
            updates.Add(new CoreObjectSync(item.ID, [.. names.Select(name => KeyValuePair.Create(name, item.getAttribute(name)))]));
        _new.Clear();
        _changed.Clear();
        return new MultiCoreObjectSync(objects, updates);
    }

    internal void NoteNew(CoreObject item) => _new[item.ID] = item;

    internal void Note(CoreObject item, string name)
    {
        if (_new.ContainsKey(item.ID))
            return;
        if (!_changed.TryGetValue(item, out List<string>? names))
            _changed.Add(item, names = []);
        if (!names.Contains(name))
            names.Add(name);
    }
}
