namespace Zentor.Content.Sounds;

/// <summary>A value that moves once from one level to another, in equal ratios, as the ear counts.</summary>
public readonly record struct Glide(double From, double To, double Seconds)
{
    public double At(double time) =>
        From == To ? From : time >= Seconds ? To : From * Math.Pow(To / From, time / Seconds);

    public static implicit operator Glide(double value) => new(value, value, 1);
}
