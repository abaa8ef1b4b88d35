namespace Zentor.Battle;

/// <summary>A skill that fires some time later.</summary>
public record struct ZDelayedID(Fixed Duration, int ID)
{
    public static ZDelayedID FromDesign(Design.DelayedID d) => new(d.T, (int)d.S);
}
