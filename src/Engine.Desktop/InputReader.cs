using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>Posts what happened at the window since the last frame.</summary>
internal sealed class InputReader
{
    /// <summary>Seconds between the two presses of a double click, as systems allow them.</summary>
    private const double DoubleClick = 0.5;

    private static readonly (KeyboardKey Raw, Key Key, bool Repeats)[] _keys =
    [
        (KeyboardKey.Escape, Key.Escape, false),
        (KeyboardKey.Enter, Key.Enter, false),
        (KeyboardKey.KpEnter, Key.Enter, false),
        (KeyboardKey.Backspace, Key.Backspace, true),
        (KeyboardKey.Delete, Key.Delete, true),
        (KeyboardKey.Left, Key.Left, true),
        (KeyboardKey.Right, Key.Right, true),
        (KeyboardKey.Up, Key.Up, true),
        (KeyboardKey.Down, Key.Down, true),
        (KeyboardKey.Home, Key.Home, false),
        (KeyboardKey.End, Key.End, false),
        (KeyboardKey.Tab, Key.Tab, false),
        (KeyboardKey.Space, Key.Space, false),
        (KeyboardKey.F11, Key.F11, false),
        (KeyboardKey.F12, Key.F12, false),
        (KeyboardKey.LeftShift, Key.LeftShift, false),
        (KeyboardKey.RightShift, Key.LeftShift, false), // the button in flight only says "Shift"
    ];

    private static readonly KeyboardKey[] _commandKeys = [KeyboardKey.LeftControl, KeyboardKey.RightControl, KeyboardKey.LeftSuper];

    private readonly ButtonReader _left, _right;
    private readonly StringBuilder _typed = new();
    private readonly UnfinishedWord _word = new();
    private readonly bool[] _down = new bool[2];
    private readonly Vector2[] _at = [new(-1), new(-1)];
    private Vector2 _firstAt;
    private double _first = double.MinValue;
    private double _lastRead;
    private Fit _fit;
    private Vector2 _mouse;
    private bool _slipped;
    private bool _isFocused;

    public InputReader()
    {
        var sticky = new StickyPress();
        _left = new ButtonReader(MouseButton.Left, sticky);
        _right = new ButtonReader(MouseButton.Right, sticky);
    }

    public void Read(Fit fit)
    {
        // When the window changes its size, the mouse lies over another point of the screen: that is no drag. Its new place
        // is known with its next movement.
        Vector2 mouse = Rl.GetMousePosition();
        bool slips = fit != _fit || _slipped;
        _slipped = fit != _fit || _slipped && mouse == _mouse;
        (_fit, _mouse) = (fit, mouse);
        ReadPointers(fit.ToScreen(mouse), slips);
        ReadKeys();
        _lastRead = Rl.GetTime();
    }

    private void ReadPointers(Vector2 at, bool slips)
    {
        bool wasFocused = _isFocused;
        _isFocused = Rl.IsWindowFocused();
        bool losesFocus = wasFocused && !_isFocused;
        if (losesFocus)
            Pointers.DropClicks(); // the button counts as released now, but the player hasn't let go
        _left.Read(losesFocus);
        _right.Read(losesFocus);

        // With Left Alt the mouse is two fingers: the second lies opposite the first, as seen from the middle of the screen.
        bool second = Rl.IsKeyDown(KeyboardKey.LeftAlt);
        if (slips)
        {
            Slip(0, at);
            Slip(1, Screen.Size - at);
        }

        Follow(0, at, _left.IsDown, _left.IsTapped);
        Follow(1, Screen.Size - at, _left.IsDown && second, _left.IsTapped && second, hovers: false);

        Vector2 wheel = Rl.GetMouseWheelMoveV() + WheelTurns.Counted;
        if (wheel != Vector2.Zero)
            Input.Post(new InputEvent(InputKind.Scroll, 0, at, wheel));
    }

    private void Slip(int pointer, Vector2 at)
    {
        if (!_down[pointer])
            return;
        _at[pointer] = at;
        Pointers.Slip(pointer, at);
    }

    private void Follow(int pointer, Vector2 at, bool down, bool quick, bool hovers = true)
    {
        if (at != _at[pointer] && (hovers || _down[pointer]))
            Input.Post(new InputEvent(InputKind.PointerMove, pointer, at));
        _at[pointer] = at;
        if (down != _down[pointer])
            Input.Post(down ? Press(pointer, at) : new InputEvent(InputKind.PointerUp, pointer, at));
        _down[pointer] = down;
        if (!quick)
            return;
        Input.Post(Press(pointer, at));
        Input.Post(new InputEvent(InputKind.PointerUp, pointer, at));
    }

    private InputEvent Press(int pointer, Vector2 at)
    {
        // The press came at any time since the last reading: the frame in which the first one has opened something may be a long one.
        bool isSecond = _lastRead - _first < DoubleClick && Vector2.Distance(at, _firstAt) < Pointers.DragThreshold;
        if (!isSecond)
            (_first, _firstAt) = (Rl.GetTime(), at);
        return new InputEvent(InputKind.PointerDown, pointer, at, IsSecond: isSecond);
    }

    private void ReadKeys()
    {
        if (Rl.IsMouseButtonPressed(MouseButton.Right) || _right.IsTapped)
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.RightButton));
        if (Rl.IsMouseButtonReleased(MouseButton.Right) || _right.IsTapped)
            Input.Post(new InputEvent(InputKind.KeyUp, Key: Key.RightButton));

        bool hasText = ReadText(); // before the keys, because Enter may fall into the same frame as the last letter
        if (hasText || UITextInput.Focused == null)
            _word.End();
        bool isCommand = false;
        foreach (KeyboardKey key in _commandKeys)
            isCommand |= Rl.IsKeyDown(key) || !hasText && Rl.IsKeyReleased(key); // both keys of a command may fall into one slow frame

        // No input method takes letters with Alt. The right one isn't asked: with it many keyboards write accents.
        bool hasAlt = Rl.IsKeyDown(KeyboardKey.LeftAlt) || Rl.IsKeyReleased(KeyboardKey.LeftAlt);

        // The queue also holds keys that were down for less than a frame.
        for (int raw; (raw = Rl.GetKeyPressed()) != 0;)
        {
            var pressed = (KeyboardKey)raw;
            isCommand |= !hasText && _commandKeys.Contains(pressed);
            if (pressed is >= KeyboardKey.Space and <= KeyboardKey.Grave && !hasText && !isCommand && !hasAlt && UITextInput.Focused != null)
                _word.Add();
            if (pressed is KeyboardKey.V or KeyboardKey.A && isCommand)
                Input.Post(pressed == KeyboardKey.A
                    ? new InputEvent(InputKind.KeyDown, Key: Key.MarkAll)
                    : new InputEvent(InputKind.KeyDown, Key: Key.Paste, Text: Rl.GetClipboardText_() ?? "")); // null when it holds no text
            foreach ((KeyboardKey known, Key key, _) in _keys)
                if (known == pressed && !_word.Takes(key))
                {
                    Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
                    if (!Rl.IsKeyDown(known))
                        Input.Post(new InputEvent(InputKind.KeyUp, Key: key));
                }
        }

        foreach ((KeyboardKey raw, Key key, bool repeats) in _keys)
        {
            if (repeats && Rl.IsKeyPressedRepeat(raw) && !_word.Takes(key))
                Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
            if (Rl.IsKeyReleased(raw))
                Input.Post(new InputEvent(InputKind.KeyUp, Key: key));
        }
    }

    /// <returns>True when there was text.</returns>
    private bool ReadText()
    {
        for (int character; (character = Rl.GetCharPressed()) != 0;)
            if (Rune.IsValid(character))
                _typed.Append(new Rune(character).ToString());
        if (_typed.Length == 0)
            return false;
        Input.Post(new InputEvent(InputKind.Text, Text: _typed.ToString()));
        _typed.Clear();
        return true;
    }
}
