namespace Zentor.Game.Ui;

/// <summary>Which root a window is placed under.</summary>
public enum WindowTypes
{
    /// <summary>Below the lobby's bars.</summary>
    Inner,

    /// <summary>Above everything of the lobby.</summary>
    Outer,
}
