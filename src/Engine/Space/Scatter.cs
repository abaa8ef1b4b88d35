namespace Zentor.Engine;

/// <summary>Numbers that look random and are the same for the same seed: for things that are drawn anew each frame.</summary>
public struct Scatter(uint seed)
{
    private uint _state = seed * 747796405 + 2891336453;

    public float Next()
    {
        _state = _state * 747796405 + 2891336453;
        uint word = (_state >> (int)(_state >> 28) + 4 ^ _state) * 277803737;
        return (word >> 22 ^ word) * (1f / 4294967296);
    }

    public float Between(float from, float to) => from + (to - from) * Next();
}
