using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>
/// Shows the remaining time on the text of its object. In a template:
/// <c>&lt;Text set="_timeLeft"&gt;&lt;With.Countdown/&gt;&lt;/Text&gt;</c> for a field of this type. It runs on real time, also while it is
/// hidden.
/// </summary>
public sealed class Countdown : Component
{
    private const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    private double _end;
    private Func<int, string> _write = ZUtility.GetTimeSpanString;
    private Action? _over;
    private bool _toTheSecond;
    private int _begun;

    /// <summary>0 when the time is over, or the countdown hasn't begun.</summary>
    public int SecondsLeft => (int)Math.Ceiling(Math.Max(_end - Time.RealNow, 0));

    /// <summary>Starts the countdown, or starts it again.</summary>
    /// <param name="over">Called once when the time is over, or when the text is shown the next time after that.</param>
    /// <param name="write">Makes the text. Null for the two largest units, as "1d 23h".</param>
    /// <param name="toTheSecond">True when the text made by <paramref name="write"/> shows seconds also
    /// while hours or days are left.</param>
    public void Begin(double seconds, Action? over = null, Func<int, string>? write = null, bool toTheSecond = true)
    {
        _end = Time.RealNow + seconds;
        _over = over;
        _write = write ?? ZUtility.GetTimeSpanString;
        _toTheSecond = write != null && toTheSecond;
        _begun++;
        if (IsRunning)
            Run(_begun).Forget();
    }

    /// <param name="format">Text with {0} for the time, as "Ends in {0}".</param>
    public void Begin(double seconds, string format, Action? over = null) =>
        Begin(seconds, over,
            left => string.Format(CultureInfo.CurrentCulture, format, ZUtility.GetTimeSpanString(left)), toTheSecond: false);

    /// <summary>Stops the countdown. The text stays as it is.</summary>
    public void Stop()
    {
        _begun++;
        _end = 0;
        _over = null;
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

            int unit = _toTheSecond ? 1 : left >= Day ? Hour : left >= Hour ? Minute : 1; // seconds to wait until the text changes
            await Wait.RealSeconds(Math.Max(_end - Time.RealNow - (left / unit * unit - 1), 0.01), Disabled);
        }
    }
}
