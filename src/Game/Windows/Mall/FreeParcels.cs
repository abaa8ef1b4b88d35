using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Number of free draws for today, and the time of the next one.</summary>
/// <param name="opens">Time from which on the next one can be used, in server seconds.</param>
public readonly struct FreeParcels(Design.FreeGacha? cycle, int opened, long opens)
{
    public const int TodayID = ZDefine.LOCALIZATION_MALL_REMAIN_FREE;

    private const int InID = ZDefine.LOCALIZATION_MALL_GACHA_FREE_COUNT_DOWN;

    public bool AreThere => cycle is { Number: > 0 };

    public long Left => Math.Max((cycle?.Number ?? 0) - opened, 0);

    /// <summary>Seconds until the next free draw.</summary>
    public long Wait =>
        Left > 0 ? Math.Max(opens - ZDayChangedNotifier.GetCurrentServerTimeStamp(), 0) : ZUtility.GetRemainedSecondToNextDay();

    public bool IsNow => Left > 0 && Wait == 0;

    /// <summary>Shows the time until the next free draw.</summary>
    /// <param name="again">Called when it is over. Not for a new day: the shop loads again some seconds later,
    /// and knows only then what is free.</param>
    public void CountDown(Countdown text, Action again) => text.Begin(Wait, LocalizationManager.Get(InID), Left > 0 ? again : null);

    /// <summary>Hours between two free draws.</summary>
    public double HoursApart => Math.Round((cycle?.Interval ?? 0) / 3600.0, 1);
}
