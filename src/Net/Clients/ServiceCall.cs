using System.Reflection;

namespace Zentor.Networking;

/// <summary>One call that a server answers: its name, its two types of message and their event ids.</summary>
/// <param name="Client">The interface that lists it.</param>
public sealed record ServiceCall(Type Client, string Name, Type Request, Type Ack)
{
    public static readonly IReadOnlyList<ServiceCall> All = [..
        from client in typeof(ServiceCall).Assembly.GetTypes()
        where client.IsDefined(typeof(ServiceClientAttribute))
        from call in client.GetMethods()
        where call.GetParameters().Length == 1
        select new ServiceCall(client, call.Name, call.GetParameters()[0].ParameterType, call.ReturnType.GetGenericArguments()[0])];

    public int RequestID { get; } = EventIdentifierAttribute.Of(Request);

    public int AckID { get; } = EventIdentifierAttribute.Of(Ack);
}
