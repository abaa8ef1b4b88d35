using System.Numerics;

namespace Zentor.Engine;

/// <summary>The state of one finger or of the mouse. It is the same object from the press to the release.</summary>
public sealed class PointerEvent
{
    /// <summary>0 for the mouse or the first finger.</summary>
    public int Id { get; set; }

    /// <summary>In screen units from the bottom left.</summary>
    public Vector2 Position { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>Movement since the last event.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>Turns of the wheel; a gesture may put its own zoom here.</summary>
    public Vector2 Scroll { get; set; }

    /// <summary>The press makes a double click: it comes soon after another one in the same place.</summary>
    public bool IsSecond { get; set; }

    /// <summary>
    /// Meant for what lay there before: the second half of a double click, or a click of somebody who clicks on and on.
    /// It clicks nothing, and what answers to the press itself should leave it, too.
    /// </summary>
    public bool IsLeftover { get; set; }

    /// <summary>The pointer moved so far since the press that it no longer clicks.</summary>
    public bool IsDragged { get; set; }

    /// <summary>The object that lay under the pointer when it was pressed.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>The object that received the press.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The object that receives the drag.</summary>
    public SceneObject? Dragged { get; set; }

    internal SceneObject? Clicked { get; set; }

    /// <summary>Makes the release no click. Call it before or during the release.</summary>
    public void PreventClick() => Clicked = null;

    internal SceneObject? Over { get; set; }

    internal bool IsDown { get; set; }
}
