namespace Zentor.Engine;

/// <summary>
/// Knows which keys belong to the system's input method. On Linux the window is told of all keys, also of those with which the player corrects a
/// Chinese word there, ends it or gives it up. Letters that bring no text are such a word.
/// </summary>
public sealed class UnfinishedWord
{
    private int _letters;

    public void Add() => _letters++;

    /// <summary>Call it when text has come, and while no field takes any.</summary>
    public void End() => _letters = 0;

    /// <summary>True when the key was pressed for the word and means nothing to the game.</summary>
    public bool Takes(Key key)
    {
        if (_letters == 0 || key is Key.Space or Key.LeftShift or Key.F11 or Key.F12)
            return false;
        _letters = key switch { Key.Enter or Key.Escape => 0, Key.Backspace => _letters - 1, _ => _letters };
        return true;
    }
}
