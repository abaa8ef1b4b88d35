namespace Zentor.Engine;

public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Comes before the click, and when a drag takes the pointer away.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Comes right before a click, whose receivers may disable or hide the object.</summary>
public interface IBeforeClick
{
    void OnBeforeClick(PointerEvent pointer);
}

/// <summary>Pressed and released over the same receiver without a drag in between.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}

/// <summary>The mouse came over the object or left it. Fingers do so only while they are down.</summary>
public interface IPointerOver
{
    void OnPointerOver(bool over);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}

/// <summary>Needed also by a component that only wants the beginning or the end of a drag.</summary>
public interface IDrag
{
    /// <summary>Movement, in screen units, from which on a press is a drag.</summary>
    float DragThreshold => Pointers.DragThreshold;

    void OnDrag(PointerEvent pointer);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent pointer);
}

public interface IScroll
{
    void OnScroll(PointerEvent pointer);
}
