/*
 * Shows one event in the carousel and sends the player to it on a tap. The owner sets ComesForward
 * and calls Assign, which keeps the event for the click handler that OnCreated adds.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A banner that leads to an event.</summary>
public sealed class UIActivityBannerItem : Component
{
    [FromTemplate] private readonly UIImage _banner = null!;
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _message = null!;
    [FromTemplate] private readonly Countdown _remaining = null!;
    [FromTemplate] private readonly UIButton _button = null!;

    private ZActivityData _data = null!;
    private ZActivityContent _content = null!;

    /// <summary>Called for a tap. True when it only scrolled the banner to the middle.</summary>
    public Func<bool>? ComesForward { get; set; }

    public void Assign(ZActivityData data, ZActivityContent content)
    {
        _data = data;
        _content = content;
        ZUtility.SetImageAsync(_banner, content.adImageAddr).Forget();
        _name.Text = content.Name;
        _message.Text = content.AdMessage;
        // Only a time strictly between 0 and the limit counts as an end; 0 and the limit itself
        // hide the countdown.
        bool ends = data.DesignRemainingTime is > 0 and < (int)ZDefine.UNLIMIT_REMAIN_TIME;
        _remaining.Object.SetActive(ends);
        if (ends)
            _remaining.Begin(data.DesignRemainingTime, ZUtility.GetTimeLeftText(content.shortcutType));
    }

    protected override void OnCreated() => _button.Click.Add(OnBannerClick);

    private void OnBannerClick()
    {
        // Without a callback the result is null, not true, and the tap goes on to the event.
        if (ComesForward?.Invoke() == true)
            return;
        if (_content.shortcutType == ZActivityContent.ShortcutType.Unlimited)
        {
            UIShortcut.GoMissionEndless();
            return;
        }

        // Must be stored before the jump: UIActivityWindow takes it out in OnOpened and opens this
        // event's details.
        GameData.SetData(ZDefine.KEY_SHORTCUT_ACTIVITY_DETAIL_ID, _data);
        UIShortcut.GoMissionActivity();
    }
}
