/*
 * Adds the description and, for an event that ends, a countdown to the base window, whose Init
 * calls OnInit last.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An event without a leaderboard.</summary>
public sealed class UIActivityDetailWindow_Simple : UIActivityDetailWindow
{
    [FromTemplate] private readonly UIText _description = null!;
    [FromTemplate] private readonly SceneObject _time = null!;
    [FromTemplate] private readonly Countdown _timeLeft = null!;

    protected override Task OnInit(ZActivityContent content)
    {
        _description.Text = content.Description;
        // At 0 or at UNLIMIT_REMAIN_TIME and above, the whole time row is hidden and no countdown
        // begins.
        bool ends = ActivityData.DesignRemainingTime is > 0 and < (int)ZDefine.UNLIMIT_REMAIN_TIME;
        _time.SetActive(ends);
        if (ends)
            _timeLeft.Begin(ActivityData.DesignRemainingTime, LocalizationManager.Get(ZDefine.LOCALIZATION_LIMITED_TIME_ENDS));
        return Task.CompletedTask;
    }
}
