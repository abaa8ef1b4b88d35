namespace Zentor.Game.Tutorial;

/// <summary>
/// Marks a field of a script that refers to something by number or name, so that the content check can test whether it exists.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NamesAttribute(Named what) : Attribute
{
    public Named What { get; } = what;
}

public enum Named
{
    /// <summary>An object of the screen, for an <see cref="ObjectFinder"/>.</summary>
    Object,
    Text,
    Window,
    Guide,
    Pilot,
    Chest,
    SystemUnlock,
    ChatCharacter,
}
