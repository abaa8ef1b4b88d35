namespace Zentor.Content.Sounds;

/// <summary>The last samples of one channel.</summary>
public sealed class DelayLine(int length)
{
    private readonly float[] _samples = new float[length];
    private int _at;

    public float Oldest => _samples[_at];

    public void Push(float sample)
    {
        _samples[_at] = sample;
        if (++_at == _samples.Length)
            _at = 0;
    }

    /// <summary>The sample pushed this long ago, between two if need be.</summary>
    public float Back(double samples)
    {
        int whole = (int)samples;
        float part = (float)(samples - whole);
        return At(whole) * (1 - part) + At(whole + 1) * part;
    }

    private float At(int back) => _samples[_at >= back ? _at - back : _at - back + _samples.Length];
}
