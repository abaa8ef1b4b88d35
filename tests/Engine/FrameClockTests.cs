/*
 * Checks FrameClock against a machine whose two clocks are moved by hand. The timestamp stands
 * still while a computer sleeps and the date goes on; a date far ahead counts as sleep, a small
 * lead or a step back as a corrected date.
 */
namespace Zentor.Engine.Tests;

public sealed class FrameClockTests
{
    [Theory]
    [InlineData(0.016, 0.016, 0.016)]
    [InlineData(2, 8 * 3600, 8 * 3600)] // the lid was closed for the night
    [InlineData(0.5, 1.5, 0.5)] // the date was set right
    [InlineData(0.5, -3600, 0.5)]
    public void Frames_count_the_time_for_which_the_computer_slept(double awake, double all, double expected)
    {
        var time = new Machine();
        var clock = new FrameClock(time);
        time.Pass(awake, all);
        Assert.Equal(expected, clock.Next(), 3);
        // No time has passed since the last call, so the sleep isn't counted twice.
        Assert.Equal(0, clock.Next());
    }

    private sealed class Machine : TimeProvider
    {
        private long _ticks;
        private DateTimeOffset _date = DateTimeOffset.UnixEpoch.AddYears(60);

        /// <summary>
        /// One tick is 100 nanoseconds, as in TimeSpan, so Pass can add its ticks unchanged.
        /// </summary>
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp() => _ticks;

        public override DateTimeOffset GetUtcNow() => _date;

        public void Pass(double awake, double all) => (_ticks, _date) = (_ticks + TimeSpan.FromSeconds(awake).Ticks, _date.AddSeconds(all));
    }
}
