using Zentor.Design;

namespace Zentor.Game.Rules;

/// <summary>Calculates how experience raises a pilot's level up to the cap.</summary>
/// <param name="cap">The highest level that the pilot's stars allow.</param>
public readonly struct ZPilotTraining(int level, long exp, int cap)
{
    /// <summary>Experience that is missing to the cap.</summary>
    public long ExpToCap { get; } = Math.Max(Enumerable.Range(1, cap - 1).Skip(level - 1).Sum(step => NeedOf(step) ?? 0) - exp, 0);

    /// <summary>Experience that a level needs; null when there is no such level.</summary>
    public static long? NeedOf(long level) =>
        ZentorDocument.Instance!.Upgrades.TryGetValue(ZDefine.TABLE_WINGMAN_EXP_START_INDEX + level, out Upgrade? row)
            ? row.UpgradeValue?.WingmanExp ?? 0 : null;

    /// <summary>
    /// Level, experience in it, and what it needs, after gaining this experience. Experience beyond the cap is lost, and the last level's
    /// bar is full then.
    /// </summary>
    public (int Level, long Exp, long Need) After(long gained)
    {
        int at = level;
        long left = exp + gained;
        while (at < cap && NeedOf(at) is > 0 and var need)
        {
            if (left < need)
                return (at, left, need);
            left -= need;
            at++;
        }

        long last = NeedOf(at - 1) ?? 0;
        return (at, last, last);
    }

    /// <summary>Number of manuals that are useful. The last one may give more than is needed.</summary>
    /// <param name="chosen">Experience of the other manuals that are chosen.</param>
    public int MostOf(double worth, double chosen) => worth <= 0 ? 0 : (int)Math.Ceiling(Math.Max(ExpToCap - chosen, 0) / worth);
}
