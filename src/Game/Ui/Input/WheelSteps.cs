using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Turns the wheel into steps from one page to the next. A touchpad sends dozens of turns for one gesture: alone each would be a step,
/// and the gesture would always lead to the last page.
/// </summary>
public sealed class WheelSteps
{
    /// <summary>Seconds within which a turn belongs to the same gesture as the one before.</summary>
    private const double Together = 0.1;

    /// <summary>Seconds after which a gesture that goes on makes another step.</summary>
    private const double Lasting = 0.4;

    private double _turned = double.MinValue;
    private double _stepped = double.MinValue;

    /// <returns>1 for the next page, -1 for the one before, 0 for none.</returns>
    public int Take(PointerEvent pointer)
    {
        bool goesOn = Time.RealNow < _turned + Together && Time.RealNow < _stepped + Lasting;
        _turned = Time.RealNow;
        if (goesOn)
            return 0;
        _stepped = Time.RealNow;
        return -MathF.Sign(pointer.Scroll.X + pointer.Scroll.Y);
    }
}
