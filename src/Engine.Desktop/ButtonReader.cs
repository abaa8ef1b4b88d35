using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>One button of the mouse, with presses so short that no frame saw them.</summary>
internal sealed class ButtonReader(MouseButton button, StickyPress sticky)
{
    /// <summary>The button was down when the window lost the focus. Its release comes later, and looks like a short press.</summary>
    private bool _isHeldOn;

    public bool IsDown { get; private set; }

    /// <summary>True when it was pressed and released since the last frame.</summary>
    public bool IsTapped { get; private set; }

    public void Read(bool losesFocus)
    {
        bool wasDown = IsDown, hasEnded = sticky.Take(button);
        IsDown = Rl.IsMouseButtonDown(button);
        IsTapped = false;
        if (hasEnded && !IsDown && !wasDown)
            (IsTapped, _isHeldOn) = (!_isHeldOn, false);
        else if (IsDown != wasDown)
            _isHeldOn = losesFocus && !IsDown;
    }
}
