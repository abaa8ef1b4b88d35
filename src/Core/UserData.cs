using System.Collections;
using System.Globalization;

namespace Zentor.Core;

/// <summary>Values of any type by key, with a dirty flag and a callback for changes. Main thread only.</summary>
public class UserData
{
    private readonly Dictionary<string, object?> _data = [];

    /// <summary>Called after each change with the key, the old value and the new one.</summary>
    public Action<string, object?, object?>? onDataChanged;

    public bool IsDirty { get; private set; }

    public bool HasData(string key) => _data.ContainsKey(key);

    public object? GetData(string key) => _data.GetValueOrDefault(key);

    /// <summary>Default when the key is absent or holds null.</summary>
    /// <param name="forceConvert">Whether a value of another type is converted: a key may be written as int and read as long.</param>
    public T? GetData<T>(string key, bool forceConvert = false)
    {
        object? value = _data.GetValueOrDefault(key);
        if (value is null)
            return default;
        if (forceConvert && value is not T)
            value = ConvertTo(value, typeof(T));
        return (T?)value;
    }

    public void SetData(string key, object? data) => SetData(key, data, null);

    public void SetData(string key, object? data, Type? type)
    {
        if (type != null && data != null && data.GetType() != type)
            data = ConvertTo(data, type);

        // Setting the same object again changes nothing, unless it is a collection, whose content may have changed.
        if (_data.TryGetValue(key, out object? old) && ReferenceEquals(old, data) && data is not IEnumerable or string)
            return;

        IsDirty = true;
        _data[key] = data;
        onDataChanged?.Invoke(key, old, data);
    }

    public bool RemoveData(string key) => _data.Remove(key);

    /// <summary>Removes every entry and the callback.</summary>
    public void ResetData()
    {
        _data.Clear();
        onDataChanged = null;
    }

    public void Dirty() => IsDirty = true;

    public void UnDirty() => IsDirty = false;

    public List<string> GetKeys() => [.. _data.Keys];

    private static object? ConvertTo(object value, Type type) =>
        type.IsInstanceOfType(value) ? value
            : Convert.ChangeType(value, Nullable.GetUnderlyingType(type) ?? type, CultureInfo.InvariantCulture);
}
