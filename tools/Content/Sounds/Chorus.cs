namespace Zentor.Content.Sounds;

/// <summary>A second, slowly wavering copy on each side. Its wave fits the loop a whole number of times.</summary>
public sealed class Chorus(double mix, double loopSeconds) : IUnit
{
    private readonly double _step = 2 * Math.PI / Stereo.Rate
        * (loopSeconds == 0 ? 0.5 : Math.Max(1, Math.Round(0.5 * loopSeconds)) / loopSeconds);
    private readonly float _mix = (float)mix;
    private readonly DelayLine _left = new(1024), _right = new(1024);
    private long _time;

    public void Next(ref float left, ref float right)
    {
        double phase = _step * _time++;
        _left.Push(left);
        _right.Push(right);
        left = left * (1 - 0.4f * _mix) + _mix * _left.Back(485 + 132 * Math.Sin(phase));
        right = right * (1 - 0.4f * _mix) + _mix * _right.Back(485 + 132 * Math.Cos(phase));
    }
}
