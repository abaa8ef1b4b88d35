namespace Zentor.Game.Ui;

/// <summary>The layer in which a window lies.</summary>
public enum WindowTypes
{
    /// <summary>Below the lobby's bars.</summary>
    Inner,

    /// <summary>Above everything of the lobby.</summary>
    Outer,
}
