namespace Zentor.Game.Tutorial;

public sealed partial class ClickableMask
{
    /// <summary>Input that a guide waits for.</summary>
    public enum InputType
    {
        Wait,
        Click,
        Down,
        Up,
        Drag,
    }
}
