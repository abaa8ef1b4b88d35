namespace Zentor.Server.State;

/// <summary>Numbers by kind and id, for data that no object of the player has a field for. Missing ones are 0.</summary>
public sealed class Records
{
    private readonly Dictionary<(Record, long), long> _values = [];
    private readonly HashSet<(Record, long)> _changed = [];

    public long this[Record kind, long id = 0]
    {
        get => _values.GetValueOrDefault((kind, id));
        set
        {
            if (this[kind, id] == value)
                return;
            _values[(kind, id)] = value;
            _changed.Add((kind, id));
        }
    }

    /// <summary>All ids of a kind with a number other than 0.</summary>
    public IEnumerable<(long Id, long Value)> Of(Record kind) =>
        _values.Where(entry => entry.Key.Item1 == kind && entry.Value != 0).Select(entry => (entry.Key.Item2, entry.Value));

    internal bool HasChanged => _changed.Count > 0;

    internal void Load(Record kind, long id, long value) => _values[(kind, id)] = value;

    internal IEnumerable<(Record Kind, long Id, long Value)> TakeChanges()
    {
        foreach ((Record kind, long id) in _changed)
            yield return (kind, id, this[kind, id]);
        _changed.Clear();
    }
}
