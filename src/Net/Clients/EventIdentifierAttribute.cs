namespace Zentor.Networking;

/// <summary>The event id of the frames that carry a message.</summary>
[AttributeUsage(AttributeTargets.Struct)]
public sealed class EventIdentifierAttribute(object id) : Attribute
{
    public int EventID { get; } = Convert.ToInt32(id);
}
