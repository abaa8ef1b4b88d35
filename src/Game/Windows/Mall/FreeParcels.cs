using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>How many parcels of one kind cost nothing today, and when the next one does.</summary>
/// <param name="opens">When the player may open it, by the servers' clock.</param>
public readonly struct FreeParcels(Design.FreeGacha? cycle, int opened, long opens)
{
    public const int InID = 800800106, TodayID = 800800115;

    public bool AreThere => cycle is { Number: > 0 };

    public long Left => Math.Max((cycle?.Number ?? 0) - opened, 0);

    /// <summary>Seconds until the next one.</summary>
    public long Wait => Left > 0 ? Math.Max(opens - ZDayChangedNotifier.GetCurrentServerTimeStamp(), 0) : ZUtility.GetRemainedSecondToNextDay();

    public bool IsNow => Left > 0 && Wait == 0;

    /// <summary>From one to the next.</summary>
    public double HoursApart => Math.Round((cycle?.Interval ?? 0) / 3600.0, 1);
}
