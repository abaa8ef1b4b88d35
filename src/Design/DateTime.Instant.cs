namespace Zentor.Design;

public partial class DateTime : IComparable<DateTime>
{
    /// <summary>
    /// Seconds since 1970, the numbers read as UTC. Throws for a moment that doesn't exist; midnight is a <see cref="Time"/>
    /// of zeros, not a missing one.
    /// </summary>
    public long ToUnixSeconds()
    {
        if (Date == null || Time == null)
            throw new FormatException("a date needs its day and its time of day");
        return new DateTimeOffset((int)Date.Y, (int)Date.M, (int)Date.D, (int)Time.H, (int)Time.M, (int)Time.S, TimeSpan.Zero)
            .ToUnixTimeSeconds();
    }

    public int CompareTo(DateTime? other) => other == null ? 1 : ToUnixSeconds().CompareTo(other.ToUnixSeconds());
}
