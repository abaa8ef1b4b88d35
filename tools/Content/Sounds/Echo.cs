namespace Zentor.Content.Sounds;

/// <summary>Echoes that get darker and alternate between left and right.</summary>
/// <param name="dry">The share of the original sound: 0 on a bus that only returns the echoes.</param>
public sealed class Echo(double seconds, double feedback, double mix, float dry = 1) : IUnit
{
    private readonly DelayLine _left = new((int)Math.Round(seconds * Stereo.Rate)), _right = new((int)Math.Round(seconds * Stereo.Rate));
    private readonly float _feedback = (float)feedback, _mix = (float)mix;
    private float _darkLeft, _darkRight;

    public void Next(ref float left, ref float right)
    {
        (float wetLeft, float wetRight) = (_left.Oldest, _right.Oldest);
        _darkLeft += 0.4f * (wetRight - _darkLeft);
        _darkRight += 0.4f * (wetLeft - _darkRight);
        _left.Push((left + right) * 0.7f + _darkLeft * _feedback);
        _right.Push(_darkRight * _feedback);
        left = left * dry + wetLeft * _mix;
        right = right * dry + wetRight * _mix;
    }
}
