using System.Numerics;

namespace Zentor.Engine;

/// <summary>Colours of a control's own picture in each state.</summary>
public sealed record ControlColours(Colour Normal, Colour Over, Colour Pressed, Colour Disabled)
{
    public static readonly ControlColours Plain = new(Colour.White, Colour.White, new Colour(0.82f, 0.82f, 0.82f), Colour.White);
}

/// <summary>Something to press, slide or type into: it can be disabled, and shows what the pointer does to it.</summary>
public abstract class UIControl : Component, IPointerDown, IPointerUp, IPointerOver
{
    private const float DownTime = 0.06f, BackTime = 0.12f;

    /// <summary>How much brighter a control is under the mouse.</summary>
    private const float OverLight = 0.14f;

    private bool _interactable = true;
    private bool _looksDisabled;
    private bool _over;
    private ControlColours _colours = ControlColours.Plain;
    private Tween? _tween;
    private float _press; // 0 up, 1 down

    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            ShowState();
        }
    }

    /// <summary>Shows the disabled picture and still takes clicks, to tell why not.</summary>
    public bool LooksDisabled
    {
        get => _looksDisabled;
        set
        {
            if (_looksDisabled == value)
                return;
            _looksDisabled = value;
            ShowState();
        }
    }

    /// <summary>Its own switch and those of all groups above.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!_interactable)
                return false;
            for (SceneObject? at = Object; at != null; at = at.Parent)
                if (at.Get<CanvasGroup>() is { IsRunning: true, Interactable: false })
                    return false;
            return true;
        }
    }

    public ControlColours Colours
    {
        get => _colours;
        set
        {
            _colours = value;
            ShowState();
        }
    }

    public Sprite? OverSprite { get; set; }

    public Sprite? PressedSprite { get; set; }

    public Sprite? DisabledSprite { get; set; }

    /// <summary>Colour of texts and icons on the control while it is disabled.</summary>
    public Colour? DisabledInk { get; set; }

    /// <summary>
    /// Units by which the control sinks when it is pressed. With a picture for its pressed state, only its content moves.
    /// </summary>
    public float Sink { get; set; }

    /// <summary>Seen only while the control waits to be pressed.</summary>
    public SceneObject? Halo { get; set; }

    /// <summary>The picture that shows the states: the first graphic of the object.</summary>
    public UIGraphic? Graphic => Get<UIGraphic>();

    public UIImage? Image => Get<UIImage>();

    public bool IsPressed { get; private set; }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        IsPressed = IsInteractable;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        IsPressed = false;
        ShowState();
    }

    public virtual void OnPointerOver(bool over)
    {
        _over = over;
        ShowState();
    }

    protected override void OnEnabled() => ShowState();

    protected override void OnDisabled()
    {
        _tween?.Kill();
        _press = 0;
        _over = IsPressed = false;
        Move(0);
        ShowState();
    }

    /// <summary>Brings the look in line with the state.</summary>
    protected virtual void ShowState()
    {
        if (Object == null)
            return;
        bool disabled = _looksDisabled || !_interactable; // not for a group, which is disabled only while it comes or goes
        if (Image is { } image)
        {
            image.StateSprite = disabled ? DisabledSprite : IsPressed ? PressedSprite : _over ? OverSprite : null;
            image.Light = _over && !disabled && !IsPressed && OverSprite == null ? OverLight : 0;
        }

        if (Graphic is { } graphic)
        {
            // The press fades in and out; the other states are there at once.
            Colour rest = disabled ? _colours.Disabled : _over ? _colours.Over : _colours.Normal;
            graphic.Tint = PressedSprite != null ? rest : Colour.Mix(rest, _colours.Pressed, _press);
        }

        Halo?.SetActive(!disabled && !IsPressed);
        if (DisabledInk is { } ink)
            for (int i = 0; i < Object.Children.Count; i++)
                Ink(Object.Children[i], disabled ? ink : null);
        if (IsRunning && (IsPressed ? 1 : 0) is var goal && goal != _press && _tween is not { IsActive: true })
            _tween = Tween.To(() => _press, Press, goal, goal == 1 ? DownTime : BackTime, this).Unscaled().OnComplete(ShowState);
    }

    private void Press(float press)
    {
        _press = press;
        Move(press);
        if (PressedSprite == null && Graphic is { } graphic)
            graphic.Tint = Colour.Mix(_over ? _colours.Over : _colours.Normal, _colours.Pressed, press);
    }

    private void Move(float press)
    {
        if (Sink == 0)
            return;
        var nudge = new Vector2(0, -Sink * press);
        if (PressedSprite == null)
            Rect.Nudge = nudge;
        else
            for (int i = 0; i < Object.Children.Count; i++)
                if (Object.Children[i].Transform is RectTransform child)
                    child.Nudge = nudge;
    }

    private static void Ink(SceneObject node, Colour? ink)
    {
        for (int i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is UIGraphic graphic)
                graphic.StateColour = ink;
        for (int i = 0; i < node.Children.Count; i++)
            Ink(node.Children[i], ink);
    }
}
