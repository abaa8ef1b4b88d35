using System.Runtime.CompilerServices;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>One object of the player's state, owned by the server. The client's copy is changed only by answers.</summary>
public class CoreObject
{
    /// <summary>An empty <paramref name="fieldName"/> says that any field may have changed.</summary>
    public delegate void FieldChangedEvent(CoreObject sender, string fieldName, CoreValue oldValue);

    private CoreFields mData;

    public event FieldChangedEvent? FieldChanged;

    public CoreID ID { get; set; } = CoreID.Empty;

    /// <summary>A second number that the server gives each object.</summary>
    public long baseID { get; set; }

    public long SerialNumber => ID.ID;

    /// <summary>The store that made the object. Its schemas have the defaults of missing fields.</summary>
    public CoreObjectManager Store { get; internal set; } = CoreObjectManager.Instance;

    internal ref CoreFields dataSet
    {
        get
        {
            if (!mData.IsMade)
                mData = new CoreFields(Store.getSchema(ID.Category));
            return ref mData;
        }
    }

    /// <summary>The object's value, else the schema's default, else null.</summary>
    public CoreValue getAttribute(string name) => dataSet.GetOrDefault(name);

    /// <summary>Tells the listeners also when the value is the old one. A listener's error comes back to the caller.</summary>
    public void setAttribute(string name, CoreValue value)
    {
        CoreValue old = FieldChanged is null && Store.Changes is null ? default : getAttribute(name);
        dataSet.Set(name, value);
        Store.Changes?.Note(this, name);
        FieldChanged?.Invoke(this, name, old);
    }

    public void setAttributes(IEnumerable<KeyValuePair<string, CoreValue>> pairs)
    {
        foreach ((string name, CoreValue value) in pairs)
            setAttribute(name, value);
    }

    /// <summary>The field that is named like the calling property.</summary>
    protected CoreValue Get([CallerMemberName] string name = "") => getAttribute(name);

    protected void Set(CoreValue value, [CallerMemberName] string name = "") => setAttribute(name, value);

    public void UnregisterAllEvent() => FieldChanged = null;

    /// <summary>The object as it is now, in no store: for a server's answer, which is written while the next change may be made.</summary>
    public CoreObject Copy()
    {
        var copy = new CoreObject { ID = ID, baseID = baseID, Store = Store };
        copy.Fill(dataSet.Copy());
        return copy;
    }

    public override string ToString() => ID.ToString();

    /// <summary>Takes new fields from the server. A listener's error is logged: the rest of the answer must still arrive.</summary>
    internal void Replace(long newBaseID, in CoreFields fields)
    {
        baseID = newBaseID;
        mData.ReplaceBy(fields);
        Tell("", CoreValue.Null);
    }

    /// <summary>Takes one field from the server, like <see cref="Replace"/>.</summary>
    internal void Update(string name, CoreValue value)
    {
        CoreValue old = FieldChanged is null ? default : getAttribute(name);
        dataSet.Set(name, value);
        Tell(name, old);
    }

    /// <summary>While a block is applied, the entry that is to replace this object's fields: its place + 1.</summary>
    internal int Incoming;

    /// <summary>Replaces all fields without raising <see cref="FieldChanged"/>.</summary>
    internal void Fill(in CoreFields fields) => mData = fields;

    private void Tell(string name, CoreValue old)
    {
        if (FieldChanged is null)
            return;
        foreach (FieldChangedEvent listener in Delegate.EnumerateInvocationList(FieldChanged))
        {
            try
            {
                listener(this, name, old);
            }
            catch (Exception error)
            {
                Log.Error(error, $"A listener to {ID} failed at '{name}'");
            }
        }
    }
}
