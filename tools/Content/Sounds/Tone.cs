namespace Zentor.Content.Sounds;

/// <summary>One note as the synthesiser plays it. Times in seconds; <c>From</c> is the frequency it slides from.</summary>
public readonly record struct Tone(double Start, double Length, double Frequency, double Velocity, double From = 0);
