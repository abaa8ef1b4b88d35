/*
 * Adds a decaying tail to a stereo signal, one pair of samples for each call of Next. The input is
 * smeared, enters eight delay lines, and their damped outputs feed all eight again. Lines, filter
 * and smears keep state between calls, so an object belongs to one continuous signal.
 */
namespace Zentor.Content.Sounds;

/// <summary>A room of eight delay lines that feed each other, with soft walls. The bass stays dry.</summary>
public sealed class Reverb : IUnit
{
    private static readonly int[] _lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    private readonly DelayLine[] _lines = [.. _lengths.Select(length => new DelayLine(length))];
    private readonly float[] _gains, _soft = new float[8];
    private readonly Smear[] _left = [new(113), new(337), new(571)], _right = [new(136), new(360), new(594)];
    private readonly Cut _floor = new(Pass.High, 180);
    private readonly float _mix, _dry;

    public Reverb(double seconds, double mix, float dry = 1)
    {
        // The loss per pass is set so that each line falls to 0.001 (-60 dB) after the given
        // seconds; a longer line passes less often and loses more each time.
        _gains = [.. _lengths.Select(length => (float)Math.Pow(0.001, length / (seconds * Stereo.Rate)))];
        (_mix, _dry) = ((float)mix * 0.35f, dry);
    }

    public void Next(ref float left, ref float right)
    {
        (float inLeft, float inRight) = (left, right);
        _floor.Next(ref inLeft, ref inRight);
        for (int i = 0; i < 3; i++)
            (inLeft, inRight) = (_left[i].Next(inLeft), _right[i].Next(inRight));

        float sum = 0;
        for (int k = 0; k < 8; k++)
        {
            _soft[k] += 0.45f * (_lines[k].Oldest - _soft[k]);
            sum += _soft[k] * _gains[k];
        }

        // Taking 2 / 8 of the sum from each of eight lines mixes them without adding energy. The
        // sum must be complete before the first push.
        for (int k = 0; k < 8; k++)
            _lines[k].Push((k % 2 == 0 ? inLeft : inRight) + _soft[k] * _gains[k] - sum / 4);
        left = left * _dry + _mix * (_soft[0] + _soft[2] - _soft[4] - _soft[6]);
        right = right * _dry + _mix * (_soft[1] + _soft[3] - _soft[5] - _soft[7]);
    }

    /// <summary>Spreads an onset in time, so that a snare makes a cloud and not a row of clicks.</summary>
    private sealed class Smear(int length)
    {
        private readonly DelayLine _memory = new(length);

        public float Next(float sample)
        {
            float delayed = _memory.Oldest, inner = sample + 0.6f * delayed;
            _memory.Push(inner);
            // The same 0.6 in both places makes an all-pass: it spreads time but keeps the balance
            // of frequencies.
            return delayed - 0.6f * inner;
        }
    }
}
