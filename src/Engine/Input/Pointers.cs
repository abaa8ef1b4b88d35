using System.Numerics;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Gives what people do with fingers and mouse to the objects they mean: the topmost graphic under the pointer is the
/// target, and the nearest object from there upwards that handles an event of a kind receives it.
/// </summary>
public static class Pointers
{
    /// <summary>Movement, in screen units, that turns a press into a drag.</summary>
    public const float DragThreshold = 12;

    private static readonly Dictionary<int, PointerEvent> _all = [];
    private static SceneObject? _goal; // of the first half of a double click
    private static string _look = ""; // of that, when it was pressed

    /// <summary>Raised for every press, also one that hits nothing.</summary>
    public static event Action<PointerEvent>? AnyDown;

    /// <summary>Raised for every release, after the pressed object has received it.</summary>
    public static event Action<PointerEvent>? AnyUp;

    public static bool IsAnyDown
    {
        get
        {
            foreach (PointerEvent pointer in _all.Values)
                if (pointer.IsDown)
                    return true;
            return false;
        }
    }

    /// <summary>Where the mouse or the last finger is.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>Where something was pressed last that answers to it.</summary>
    public static Vector2 LastGoal { get; private set; }

    /// <summary>True while the window shows no arrow for the mouse.</summary>
    public static bool IsHidden { get; set; }

    /// <summary>Hands one event to every component of an object that handles its kind, in their order. Parents aren't asked.</summary>
    public static bool Hand<T>(SceneObject? target, PointerEvent pointer, Action<T, PointerEvent> call) where T : class
    {
        if (target is not { IsDestroyed: false })
            return false;
        bool handled = false;
        for (int i = 0; i < target.Components.Count; i++)
        {
            if (target.Components[i] is not (T receiver and Component { IsRunning: true } component))
                continue;
            handled = true;
            try
            {
                call(receiver, pointer);
            }
            catch (Exception error)
            {
                Log.Error(error, $"{component}, {typeof(T).Name}");
            }
        }

        return handled;
    }

    public static bool HandDown(SceneObject? target, PointerEvent pointer) =>
        Hand<IPointerDown>(target, pointer, static (to, what) => to.OnPointerDown(what));

    public static bool HandUp(SceneObject? target, PointerEvent pointer) =>
        Hand<IPointerUp>(target, pointer, static (to, what) => to.OnPointerUp(what));

    public static bool HandClick(SceneObject? target, PointerEvent pointer)
    {
        Hand<IBeforeClick>(target, pointer, static (to, what) => to.OnBeforeClick(what));
        return Hand<IPointerClick>(target, pointer, static (to, what) => to.OnPointerClick(what));
    }

    /// <summary>Makes a click that was held back, on the object that lies there now.</summary>
    public static void ClickAt(Vector2 place)
    {
        if (ReceiverOf<IPointerClick>(Interface.Hit(place)?.Object) is { } meant)
            HandClick(meant, new PointerEvent { Position = place, Target = meant });
    }

    public static bool HandBeginDrag(SceneObject? target, PointerEvent pointer) =>
        Hand<IBeginDrag>(target, pointer, static (to, what) => to.OnBeginDrag(what));

    public static bool HandDrag(SceneObject? target, PointerEvent pointer) =>
        Hand<IDrag>(target, pointer, static (to, what) => to.OnDrag(what));

    public static bool HandEndDrag(SceneObject? target, PointerEvent pointer) =>
        Hand<IEndDrag>(target, pointer, static (to, what) => to.OnEndDrag(what));

    public static bool HandScroll(SceneObject? target, PointerEvent pointer) =>
        Hand<IScroll>(target, pointer, static (to, what) => to.OnScroll(what));

    /// <summary>The nearest object from here upwards with a running component that handles such events.</summary>
    public static SceneObject? ReceiverOf<T>(SceneObject? from) where T : class
    {
        for (SceneObject? at = from; at != null; at = at.Parent)
            for (int i = 0; i < at.Components.Count; i++)
                if (at.Components[i] is T and Component { IsRunning: true })
                    return at;
        return null;
    }

    /// <summary>What a press on an object is meant for: what it clicks, or else what answers to the press itself.</summary>
    internal static SceneObject? GoalOf(SceneObject? target) =>
        ReceiverOf<IPointerClick>(target) ?? ReceiverOf<IPointerDown>(target) ?? ReceiverOf<IPointerUp>(target);

    /// <summary>Takes a drag under way from its receiver and gives it to another: a list inside a page hands sideways moves on.</summary>
    public static void PassDrag(PointerEvent pointer, SceneObject? to)
    {
        pointer.Dragged = to;
        HandBeginDrag(to, pointer);
    }

    /// <summary>Takes a whole press from its receiver: for another it begins now.</summary>
    public static void PassPress(PointerEvent pointer, SceneObject to)
    {
        HandUp(pointer.Pressed, pointer);
        pointer.Clicked = null;
        pointer.Pressed = pointer.Dragged = to;
        HandDown(to, pointer);
    }

    /// <summary>Moves a pressed pointer without a drag, when the window's picture moved under it.</summary>
    public static void Slip(int id, Vector2 to)
    {
        if (_all.TryGetValue(id, out PointerEvent? pointer))
            pointer.Position = to;
    }

    /// <summary>What is pressed now won't be clicked when it is released: the player has turned to another program.</summary>
    public static void DropClicks()
    {
        foreach (PointerEvent pointer in _all.Values)
            pointer.Clicked = null;
    }

    /// <summary>
    /// Gives a held press to this object if it lies under the pointer and the
    /// object that was pressed is gone: a loading picture covered it.
    /// </summary>
    public static void TakeHeld(SceneObject to)
    {
        if (!IsAnyDown)
            return;
        foreach (PointerEvent pointer in _all.Values.ToArray())
        {
            if (!pointer.IsDown || pointer.Pressed is { IsDestroyed: false, ActiveInHierarchy: true }
                || ReceiverOf<IPointerDown>(Interface.Hit(pointer.Position)?.Object) != to)
            {
                continue;
            }

            pointer.Clicked = null;
            Down(pointer, pointer.IsSecond);
        }
    }

    internal static void Step()
    {
        IReadOnlyList<InputEvent> events = Input.Events;
        for (int i = 0; i < events.Count; i++)
        {
            InputEvent what = events[i];
            if (what.Kind > InputKind.Scroll)
                continue;
            PointerEvent pointer = Of(what.Pointer);
            pointer.Delta = what.Position - pointer.Position;
            Position = pointer.Position = what.Position;
            switch (what.Kind)
            {
                case InputKind.PointerDown:
                    Down(pointer, what.IsSecond);
                    break;
                case InputKind.PointerMove:
                    Move(pointer);
                    break;
                case InputKind.PointerUp:
                    Move(pointer);
                    Up(pointer);
                    break;
                case InputKind.Scroll:
                    pointer.Scroll = what.Scroll;
                    HandScroll(ReceiverOf<IScroll>(Interface.Hit(what.Position)?.Object), pointer);
                    pointer.Scroll = default;
                    break;
            }
        }
    }

    internal static void Reset()
    {
        _all.Clear();
        _goal = null;
        LastGoal = default;
        IsHidden = false;
    }

    private static PointerEvent Of(int id)
    {
        if (!_all.TryGetValue(id, out PointerEvent? pointer))
            _all[id] = pointer = new PointerEvent { Id = id };
        return pointer;
    }

    private static void Down(PointerEvent pointer, bool isSecond = false)
    {
        if (pointer.IsDown)
            Up(pointer);
        // A new object for each press: receivers may keep the old one.
        SceneObject? over = pointer.Over;
        pointer = _all[pointer.Id] = new PointerEvent
        {
            Id = pointer.Id, Position = pointer.Position, PressPosition = pointer.Position, Over = over, IsSecond = isSecond, IsDown = true,
        };
        SceneObject? target = Interface.Hit(pointer.Position)?.Object;
        SetOver(pointer, target);
        pointer.Target = target;
        pointer.Dragged = ReceiverOf<IDrag>(target);
        if (!UIScrollView.StopAround(target))
        {
            pointer.Clicked = ReceiverOf<IPointerClick>(target);
            pointer.Pressed = ReceiverOf<IPointerDown>(target) ?? ReceiverOf<IPointerUp>(target);
        }

        // The second half of a double click is meant for the same as the first, or for what has taken its place and looks like it. Whatever
        // else lies there has only just come: nobody has seen it yet, and it may cost something.
        SceneObject? goal = pointer.Clicked ?? pointer.Pressed;
        if (goal != null)
            LastGoal = pointer.Position;
        if (!isSecond || _goal == null)
        {
            _goal = goal;
            _look = LookOf(goal);
        }
        else if (goal != _goal && (LookOf(goal) != _look || Interface.Has(_goal, pointer.Position)))
        {
            pointer.IsLeftover = true;
            pointer.Clicked = null;
        }

        AnyDown.Tell(pointer);
        HandDown(pointer.Pressed, pointer);
    }

    private static void Move(PointerEvent pointer)
    {
        if (!pointer.IsDown)
        {
            SetOver(pointer, Interface.Hit(pointer.Position)?.Object);
            return;
        }

        if (pointer.Delta == Vector2.Zero)
            return;
        if (!pointer.IsDragged)
        {
            if (pointer.Dragged?.Get<IDrag>() is not { } receiver
                || Vector2.Distance(pointer.Position, pointer.PressPosition) < receiver.DragThreshold)
            {
                return;
            }

            pointer.IsDragged = true;
            if (pointer.Pressed != pointer.Dragged)
            {
                HandUp(pointer.Pressed, pointer);
                pointer.Pressed = null;
            }

            HandBeginDrag(pointer.Dragged, pointer);
        }

        HandDrag(pointer.Dragged, pointer);
    }

    private static void Up(PointerEvent pointer)
    {
        if (!pointer.IsDown)
            return;
        pointer.IsDown = false;
        SceneObject? under = Interface.Hit(pointer.Position)?.Object;
        HandUp(pointer.Pressed, pointer);
        if (pointer.IsDragged)
            HandEndDrag(pointer.Dragged, pointer);
        else if (pointer.Clicked.Exists() && ReceiverOf<IPointerClick>(under) == pointer.Clicked)
            HandClick(pointer.Clicked, pointer);
        pointer.Pressed = pointer.Dragged = pointer.Clicked = null;
        SetOver(pointer, pointer.Id == 0 ? Interface.Hit(pointer.Position)?.Object : null);
        AnyUp.Tell(pointer);
    }

    /// <summary>
    /// By what players know a button again, whichever object it is by then: the arrow back of the window below, the next row's "Claim". The
    /// width may differ where a row has fewer buttons.
    /// </summary>
    private static string LookOf(SceneObject? button)
    {
        if (button == null)
            return "";
        string[] texts = [.. button.AllBelow<UIText>().Select(static text => text.Text).Where(static text => text.Length > 0)];
        return string.Join('|', texts.Length > 0 ? texts : button.AllBelow<UIImage>().Select(static image => image.Sprite?.Name))
            + button.Rect.Height;
    }

    private static void SetOver(PointerEvent pointer, SceneObject? target)
    {
        SceneObject? now = ReceiverOf<IPointerOver>(target), before = pointer.Over;
        if (now == before)
            return;
        pointer.Over = now;
        Hand<IPointerOver>(before, pointer, static (to, _) => to.OnPointerOver(false));
        Hand<IPointerOver>(now, pointer, static (to, _) => to.OnPointerOver(true));
    }
}
