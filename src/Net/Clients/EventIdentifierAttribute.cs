using System.Reflection;

namespace Zentor.Networking;

/// <summary>The event id of the frames that carry a message.</summary>
[AttributeUsage(AttributeTargets.Struct)]
public sealed class EventIdentifierAttribute(object id) : Attribute
{
    public int EventID { get; } = Convert.ToInt32(id);

    /// <exception cref="InvalidOperationException">The message doesn't bear one.</exception>
    public static int Of(Type message) =>
        message.GetCustomAttribute<EventIdentifierAttribute>()?.EventID
        ?? throw new InvalidOperationException($"{message.Name} has no event id");
}
