namespace Zentor.Networking;

/// <summary>Marks an interface that lists the calls of one server. <see cref="ServiceCall.All"/> finds them by it.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class ServiceClientAttribute : Attribute;
