namespace Zentor.Game.Tutorial;

public sealed partial class ClickableMask
{
    /// <summary>What the player is to do with the thing that is shown.</summary>
    public enum InputType
    {
        Wait,
        Click,
        Down,
        Up,
        Drag,
    }
}
