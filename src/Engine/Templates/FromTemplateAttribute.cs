namespace Zentor.Engine;

/// <summary>
/// A field or property that the template fills before the component's created step. Public properties need no mark; it
/// says that the code relies on them.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FromTemplateAttribute : Attribute
{
    /// <summary>The template may leave it out. Other references must otherwise be set; plain values keep their default.</summary>
    public bool Optional { get; init; }
}

/// <summary>A method that templates, timelines and guide scripts may call by its name. No other can be.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BoundInTemplateAttribute : Attribute;
