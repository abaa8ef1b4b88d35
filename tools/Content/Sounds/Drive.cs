namespace Zentor.Content.Sounds;

/// <summary>Soft saturation: quiet sounds keep their level, loud ones are compressed and get overtones.</summary>
public sealed class Drive(double decibel) : IUnit
{
    private readonly float _gain = (float)Decibel.ToGain(decibel);

    public void Next(ref float left, ref float right)
    {
        left = MathF.Tanh(left * _gain) / _gain;
        right = MathF.Tanh(right * _gain) / _gain;
    }
}
