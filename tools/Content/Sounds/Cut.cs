/*
 * Filters left and right alike, each with its own state.
 */
namespace Zentor.Content.Sounds;

public sealed class Cut : IUnit
{
    /// <summary>
    /// Not readonly: Filter is a mutable struct, and Run would then change a copy.
    /// </summary>
    private Filter _left, _right;

    public Cut(Pass pass, double hertz)
    {
        (_left, _right) = (new Filter(pass), new Filter(pass));
        _left.Set(hertz, 0.7);
        _right.Set(hertz, 0.7);
    }

    public void Next(ref float left, ref float right)
    {
        left = (float)_left.Run(left);
        right = (float)_right.Run(right);
    }
}
