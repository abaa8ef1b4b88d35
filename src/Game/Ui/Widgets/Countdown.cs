using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>
/// Shows on the text of its object how long something still takes: <c>&lt;Text set="_timeLeft"&gt;&lt;With.Countdown/&gt;&lt;/Text&gt;</c>
/// fills a field of this type. It goes on by real time, also while it isn't seen.
/// </summary>
public sealed class Countdown : Component
{
    private const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    private double _end;
    private Func<int, string> _write = ZUtility.GetTimeSpanString;
    private Action? _over;
    private bool _toTheSecond;
    private int _begun;

    /// <summary>0 when it is over, or was never begun.</summary>
    public int SecondsLeft => (int)Math.Ceiling(Math.Max(_end - Time.RealNow, 0));

    /// <summary>Begins anew.</summary>
    /// <param name="over">Called once, when the time is over and the text is seen.</param>
    /// <param name="write">Makes the text; without it "1d 23h", or whatever two units are the largest.</param>
    /// <param name="toTheSecond">Whether that text shows seconds also when hours or days are left.</param>
    public void Begin(double seconds, Action? over = null, Func<int, string>? write = null, bool toTheSecond = true)
    {
        _end = Time.RealNow + seconds;
        (_over, _write, _toTheSecond) = (over, write ?? ZUtility.GetTimeSpanString, write != null && toTheSecond);
        _begun++;
        if (IsRunning)
            Run(_begun).Forget();
    }

    /// <param name="format">With {0} for the time, as "Ends in {0}".</param>
    public void Begin(double seconds, string format, Action? over = null) =>
        Begin(seconds, over, left => string.Format(CultureInfo.CurrentCulture, format, ZUtility.GetTimeSpanString(left)), toTheSecond: false);

    /// <summary>Leaves the text as it is.</summary>
    public void Stop()
    {
        _begun++;
        (_end, _over) = (0, null);
    }

    protected override void OnEnabled()
    {
        if (_end > 0)
            Run(++_begun).Forget();
    }

    private async Task Run(int begun)
    {
        while (begun == _begun)
        {
            int left = SecondsLeft;
            Get<UIText>()!.Text = _write(left);
            if (left <= 0)
            {
                Action? over = _over;
                _over = null;
                over?.Invoke();
                return;
            }

            int unit = _toTheSecond ? 1 : left >= Day ? Hour : left >= Hour ? Minute : 1; // nobody wakes up before the text changes
            await Wait.RealSeconds(Math.Max(_end - Time.RealNow - (left / unit * unit - 1), 0.01), Disabled);
        }
    }
}
