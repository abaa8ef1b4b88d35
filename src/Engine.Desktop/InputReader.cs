using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>Posts what the player does at the window, in its order.</summary>
internal sealed unsafe class InputReader(SDL_Window* window, DesktopGraphics graphics)
{
    /// <summary>Seconds between the two presses of a double click, as systems allow them.</summary>
    private const double DoubleClick = 0.5;

    private static readonly Dictionary<SDL_Keycode, (Key Key, bool Repeats)> _keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = (Key.Escape, false),
        [SDL_Keycode.SDLK_RETURN] = (Key.Enter, false),
        [SDL_Keycode.SDLK_KP_ENTER] = (Key.Enter, false),
        [SDL_Keycode.SDLK_BACKSPACE] = (Key.Backspace, true),
        [SDL_Keycode.SDLK_DELETE] = (Key.Delete, true),
        [SDL_Keycode.SDLK_LEFT] = (Key.Left, true),
        [SDL_Keycode.SDLK_RIGHT] = (Key.Right, true),
        [SDL_Keycode.SDLK_UP] = (Key.Up, true),
        [SDL_Keycode.SDLK_DOWN] = (Key.Down, true),
        [SDL_Keycode.SDLK_HOME] = (Key.Home, false),
        [SDL_Keycode.SDLK_END] = (Key.End, false),
        [SDL_Keycode.SDLK_TAB] = (Key.Tab, false),
        [SDL_Keycode.SDLK_SPACE] = (Key.Space, false),
        [SDL_Keycode.SDLK_F11] = (Key.F11, false),
        [SDL_Keycode.SDLK_F12] = (Key.F12, false),
        [SDL_Keycode.SDLK_LSHIFT] = (Key.LeftShift, false),
        [SDL_Keycode.SDLK_RSHIFT] = (Key.LeftShift, false), // the button in flight only says "Shift"
    };

    private Vector2 _mouse; // in pixels of the window
    private bool _isDown, _hasAlt, _hasCommand, _hasSecond, _hasMoved, _slips;
    private Vector2 _firstAt;
    private double _first = double.MinValue, _lastRead;
    private SDL_Rect _field;

    private Vector2 At => graphics.Fit.ToScreen(_mouse);

    private static double Now => SDL_GetTicksNS() / 1e9;

    public void Take(in SDL_Event what)
    {
        if (what.Type == SDL_EventType.SDL_EVENT_MOUSE_MOTION)
        {
            _mouse = new Vector2(what.motion.x, what.motion.y) * SDL_GetWindowPixelDensity(window);
            _hasMoved = true;
            return;
        }

        PostMove();
        switch (what.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when what.button.Button == SDLButton.SDL_BUTTON_LEFT:
                _isDown = true;
                Input.Post(new InputEvent(InputKind.PointerDown, 0, At, IsSecond: IsSecond()));
                FollowSecond();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when what.button.Button == SDLButton.SDL_BUTTON_LEFT:
                LetGo();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP
                when what.button.Button == SDLButton.SDL_BUTTON_RIGHT:
                Input.Post(new InputEvent(what.button.down ? InputKind.KeyDown : InputKind.KeyUp, Key: Key.RightButton));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Post(new InputEvent(InputKind.Scroll, 0, At, new Vector2(-what.wheel.x, what.wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Press(what.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                LetGo(what.key.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Post(new InputEvent(InputKind.Text, Text: what.text.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                string draft = what.edit.GetText() ?? "";
                // The caret stands at the end of the part that the desktop marks.
                Input.Post(new InputEvent(InputKind.Draft, Text: draft,
                    Caret: what.edit.start < 0 ? draft.Length : what.edit.start + what.edit.length));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Pointers.DropClicks(); // the button counts as released now, but the player hasn't let go
                LetGo();
                break;
        }
    }

    /// <summary>Call it when all events of a frame are read.</summary>
    public void EndFrame()
    {
        PostMove();
        _lastRead = Now;
    }

    /// <summary>
    /// When the window changes its size, the mouse lies over another point of the screen: that is no drag.
    /// Its new place is known with its next movement.
    /// </summary>
    public void Slip()
    {
        _slips = true;
        SlipHere();
    }

    /// <summary>Asks the system's input method for text while a field has the focus, and tells it where its words belong.</summary>
    public void FollowField()
    {
        if (UITextInput.Focused is not { } field)
        {
            if (SDL_TextInputActive(window))
                SDL_StopTextInput(window);
            return;
        }

        Area area = field.Rect.Area;
        Vector3 corner = field.Rect.ToWorld(new Vector3(area.Min, 0));
        (int x, int y, int width, int height) = graphics.Fit.ToPixels(new Area(new Vector2(corner.X, corner.Y), area.Size));
        float density = SDL_GetWindowPixelDensity(window);
        var place = new SDL_Rect
        {
            x = (int)(x / density),
            y = (int)((graphics.Fit.Height + 2 * graphics.Fit.Y - y - height) / density),
            w = (int)(width / density),
            h = (int)(height / density),
        };
        if ((place.x, place.y, place.w, place.h) != (_field.x, _field.y, _field.w, _field.h))
            SDL_SetTextInputArea(window, &place, 0);
        _field = place;
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
    }

    /// <summary>
    /// Some mice move a thousand times a second. Only where they are in the end, or when something else happens, makes a difference.
    /// </summary>
    private void PostMove()
    {
        if (!_hasMoved)
            return;
        _hasMoved = false;
        if (_slips && _isDown)
        {
            SlipHere();
        }
        else
        {
            Input.Post(new InputEvent(InputKind.PointerMove, 0, At));
            if (_hasSecond)
                Input.Post(new InputEvent(InputKind.PointerMove, 1, Screen.Size - At));
        }

        _slips = false;
    }

    private void SlipHere()
    {
        Pointers.Slip(0, At);
        Pointers.Slip(1, Screen.Size - At);
    }

    private void LetGo()
    {
        if (!_isDown)
            return;
        _isDown = false;
        Input.Post(new InputEvent(InputKind.PointerUp, 0, At));
        FollowSecond();
    }

    /// <summary>
    /// With Left Alt the mouse is two fingers: the second lies opposite the first, as seen from the middle of the screen.
    /// </summary>
    private void FollowSecond()
    {
        bool isThere = _isDown && _hasAlt;
        if (_hasSecond == isThere)
            return;
        _hasSecond = isThere;
        Input.Post(new InputEvent(isThere ? InputKind.PointerDown : InputKind.PointerUp, 1, Screen.Size - At));
    }

    /// <summary>
    /// Whether a press makes a double click. It came at any time since the last reading, and the frame in which the first one has opened
    /// something may be a long one: the library counts from reading to reading, and would take a slow double click for two clicks.
    /// </summary>
    private bool IsSecond()
    {
        if (_lastRead - _first < DoubleClick && Vector2.Distance(At, _firstAt) < Pointers.DragThreshold)
            return true;
        _first = Now;
        _firstAt = At;
        return false;
    }

    private static bool IsCommand(SDL_Keycode key) =>
        key is SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL or SDL_Keycode.SDLK_LGUI or SDL_Keycode.SDLK_RGUI;

    private void LetGo(SDL_Keycode key)
    {
        _hasCommand &= !IsCommand(key);
        if (key == SDL_Keycode.SDLK_LALT)
        {
            _hasAlt = false;
            FollowSecond();
        }
        else if (_keys.TryGetValue(key, out (Key Key, bool Repeats) known))
        {
            Input.Post(new InputEvent(InputKind.KeyUp, Key: known.Key));
        }
    }

    private void Press(in SDL_KeyboardEvent what)
    {
        if (what.key == SDL_Keycode.SDLK_LALT)
        {
            _hasAlt = true;
            FollowSecond();
        }

        // With some input methods the library tells which keys are held by now, and not when this one was pressed:
        // in a slow frame Control is up again.
        _hasCommand |= IsCommand(what.key);
        // Many keyboards write accents with Alt and Control together.
        bool isCommand = (_hasCommand || (what.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0)
            && (what.mod & SDL_Keymod.SDL_KMOD_ALT) == 0;
        if (isCommand && what.key == SDL_Keycode.SDLK_A)
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.MarkAll));
        else if (isCommand && what.key == SDL_Keycode.SDLK_V && !what.repeat)
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Paste, Text: Clipboard.Paste()));
        else if (_keys.TryGetValue(what.key, out (Key Key, bool Repeats) known) && (known.Repeats || !what.repeat))
            Input.Post(new InputEvent(InputKind.KeyDown, Key: known.Key));
    }
}
