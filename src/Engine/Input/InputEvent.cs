using System.Numerics;

namespace Zentor.Engine;

public enum InputKind
{
    PointerDown,
    PointerMove,
    PointerUp,

    /// <summary>The wheel; its turns stand in the position's place.</summary>
    Scroll,

    KeyDown,
    KeyUp,

    /// <summary>Typed characters, as the system's own input method gives them.</summary>
    Text,

    /// <summary>Letters from which the input method is still making a word, as for Chinese; none when it has.</summary>
    Draft,
}

public enum Key
{
    None,
    Escape,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,
    Paste,
    MarkAll,
    Space,
    F11,
    F12,
    LeftShift,

    /// <summary>The mouse's. What a second finger would do: the first steers.</summary>
    RightButton,
}

/// <summary>One thing that a person did. Positions are screen units from the bottom left.</summary>
/// <param name="IsSecond">A press that makes a double click.</param>
/// <param name="Caret">Where a draft goes on, counted from its beginning.</param>
public readonly record struct InputEvent(InputKind Kind, int Pointer = 0, Vector2 Position = default,
    Vector2 Scroll = default, Key Key = Key.None, string Text = "", bool IsSecond = false, int Caret = 0);
