/*
 * Orders two flights by their phase and, when both are in the same one, by the value of that
 * phase's channel.
 */
namespace Zentor.Battle;

/// <summary>The order of a race.</summary>
public static class IReplayAccessorExtensions
{
    /// <summary>
    /// The smaller number stands ahead. An unknown phase gets -1 and so sorts before the known
    /// ones.
    /// </summary>
    public static int PhasePriority(int phase) => phase switch
    {
        ZReplay.ValueKeys.Complete => 0,
        ZReplay.ValueKeys.BossHP => 1,
        ZReplay.ValueKeys.Mileage => 2,
        ZReplay.ValueKeys.Dead => 3,
        _ => -1,
    };

    /// <summary>Negative when <paramref name="a"/> stands ahead.</summary>
    public static int CompareTo(this IReplayAccessor a, IReplayAccessor b)
    {
        int phase = a.GetValue(ZReplay.ValueKeys.Phase), other = b.GetValue(ZReplay.ValueKeys.Phase);
        if (phase != other)
            return PhasePriority(phase) - PhasePriority(other);
        // Completing in frame 900 against 960 gives -60, which is ahead; Dead swaps the operands
        // because there the later frame wins.
        return phase switch
        {
            ZReplay.ValueKeys.Mileage or ZReplay.ValueKeys.BossHP or ZReplay.ValueKeys.Complete => a.GetValue(phase) - b.GetValue(phase),
            ZReplay.ValueKeys.Dead => b.GetValue(phase) - a.GetValue(phase), // who lasted longer
            _ => 0,
        };
    }
}
