using Zentor.Game.Client;

namespace Zentor.Game.Rules;

/// <summary>
/// Sends an event when the servers' day changes, so that missions, shops and events are loaded again. It uses the servers' clock.
/// </summary>
public sealed class ZDayChangedNotifier : ISingleton<ZDayChangedNotifier>
{
    private const float CheckSeconds = 10;
    private const long Day = 24 * 60 * 60, Hour = 60 * 60;

    private Timer? _dayChangedTimer = Timer.Manager.CreateTimer();
    private long _previousCheckedTimeStamp;

    /// <summary>Starts to watch for the next change. Earlier ones don't raise the event any more.</summary>
    public void StartAlarm()
    {
        _previousCheckedTimeStamp = GetCurrentServerTimeStamp();
        Arm();
    }

    public void StopAlarm() => _dayChangedTimer?.StopTimer();

    public static long GetCurrentServerTimeStamp() =>
        ZClient.HasInstance() ? ZClient.Instance!.ServerTime : DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>
    /// True when the two times are of different days. The second one can be earlier: then the computer's clock was set back.
    /// </summary>
    public static bool HasChanged(long previous, long now, long resetHour) =>
        (previous - resetHour * Hour) / Day != (now - resetHour * Hour) / Day;

    protected override void Finish() => Timer.Manager.DestroyTimer(ref _dayChangedTimer);

    private void Arm()
    {
        _dayChangedTimer?.SetTimerRealtime(true); // real time, because the game's time may be stopped or slowed down
        _dayChangedTimer?.StartTimer(CheckSeconds, false, (_, _) => CheckDayChanged());
    }

    private void CheckDayChanged()
    {
        long now = GetCurrentServerTimeStamp(), previous = _previousCheckedTimeStamp;
        _previousCheckedTimeStamp = now;
        Arm();
        if (!HasChanged(previous, now, ZentorDocument.Instance?.GameConfigs.TimeZone ?? 0))
            return;
        if (ZClient.HasInstance())
            ZClient.Instance!.ForgetAnswers();
        new ZentorEventArgs(EGameEvent.DAY_CHANGED).SendEvent();
    }
}
