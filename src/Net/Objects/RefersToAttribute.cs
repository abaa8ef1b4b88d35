namespace Zentor.Networking;

/// <summary>The category that the identities in a list belong to. They travel without naming it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class RefersToAttribute(string category) : Attribute
{
    public string Category { get; } = category;
}
