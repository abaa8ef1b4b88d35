namespace Zentor.Battle;

/// <summary>
/// Knuth's subtractive generator. It is written out here because a battle's outcome depends on every bit of it. The same seed
/// gives the same numbers on every machine; so does its negative.
/// </summary>
internal sealed class Random
{
    private const int Big = int.MaxValue;

    private readonly int[] _state = new int[56]; // entry 0 is never read
    private int _next;
    private int _nextp = 21;

    public Random(int seed)
    {
        int j = 161803398 - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed)), k = 1;
        _state[55] = j;
        for (int i = 1; i < 55; i++)
        {
            int at = 21 * i % 55;
            _state[at] = k;
            k = j - k;
            if (k < 0)
                k += Big;
            j = _state[at];
        }

        for (int round = 0; round < 4; round++)
        {
            for (int i = 1; i < 56; i++)
            {
                _state[i] -= _state[1 + (i + 30) % 55];
                if (_state[i] < 0)
                    _state[i] += Big;
            }
        }
    }

    /// <summary>The last sample: it changes with every draw.</summary>
    public int Fingerprint => _state[_next];

    /// <summary>0 to 2147483646.</summary>
    public int Next()
    {
        if (++_next == 56)
            _next = 1;
        if (++_nextp == 56)
            _nextp = 1;

        int sample = _state[_next] - _state[_nextp];
        if (sample == Big)
            sample--;
        if (sample < 0)
            sample += Big;
        return _state[_next] = sample;
    }

    /// <summary>0 up to, but not including, <paramref name="bound"/>.</summary>
    public int Next(int bound)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(bound);
        return (int)(Next() * (1.0 / Big) * bound);
    }
}
