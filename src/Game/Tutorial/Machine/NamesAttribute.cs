namespace Zentor.Game.Tutorial;

/// <summary>What a field of a script names by a number or a word, so that the content check can look whether it is there.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NamesAttribute(Named what) : Attribute
{
    public Named What { get; } = what;
}

public enum Named
{
    /// <summary>What an <see cref="ObjectFinder"/> looks for.</summary>
    Object,
    Text,
    Window,
    Guide,
    Pilot,
    Chest,
    SystemUnlock,
    ChatCharacter,
}
