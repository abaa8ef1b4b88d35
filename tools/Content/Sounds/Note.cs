namespace Zentor.Content.Sounds;

/// <summary>A note of the finished piece. Times in sixteenths from the start; drums have pitch 0.</summary>
public sealed record Note(string Track, int Pitch, double Start, double Length, double Force, char Role)
{
    public double End => Start + Length;
}
