namespace Zentor.Engine;

/// <summary>How long clips of a kind last when their timeline doesn't say "for". Without it, they just happen.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ClipLengthAttribute(double seconds) : Attribute
{
    public double Seconds { get; } = seconds;
}
