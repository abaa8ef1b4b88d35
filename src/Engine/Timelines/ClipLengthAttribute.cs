namespace Zentor.Engine;

/// <summary>How long clips of a kind last when their timeline doesn't say "for". Without it they happen at once and have no length.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ClipLengthAttribute(double seconds) : Attribute
{
    public double Seconds { get; } = seconds;
}
