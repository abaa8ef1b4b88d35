/*
 * Fetches the current events each time the component is enabled or the day changes, and shows them
 * in a carousel. Both triggers run Refresh, which keeps the events that UIActivityADItem.IsOpen
 * accepts, puts the highest adOrder first and has Banners make one item for each. The items are
 * filled before Begin starts the carousel and the strip fades in.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A carousel of current events. Hidden when there are none.</summary>
public sealed class UIActivityBanner : Component
{
    [FromTemplate] private readonly ScrollRectCenterOnChild _centerOnChild = null!;
    [FromTemplate] private readonly ScrollRectPageInfo _pageInfo = null!;
    [FromTemplate] private readonly SceneObject _bannerRoot = null!;
    [FromTemplate] private readonly UIActivityBannerItem _bannerObj = null!;
    [FromTemplate] private readonly CanvasGroup _strip = null!;

    private Banners<UIActivityBannerItem>? _banners;

    protected override void OnCreated() => this.Listen(EGameEvent.DAY_CHANGED, () => Refresh().Forget());

    protected override void OnEnabled() => Refresh().Forget();

    private async Task Refresh()
    {
        // Hidden before the first await, so that neither old banners nor half-filled ones are
        // seen; each early return leaves the strip hidden.
        _strip.Alpha = 0;
        (ZActivityData Data, ZActivityContent Content)[] open = [.. (await ZUtility.GetActivities())
            .Select(activity => (Data: activity, Content: ZContentManager.Assets.GetActivity(activity.DesignID)))
            .Where(activity => UIActivityADItem.IsOpen(activity.Content.shortcutType))
            .OrderByDescending(activity => activity.Content.adOrder)];
        _banners ??= new Banners<UIActivityBannerItem>(_centerOnChild, _pageInfo, _bannerRoot, _bannerObj);
        IReadOnlyList<UIActivityBannerItem> items = await _banners.Make(open.Length);
        // The loop uses one index for both lists, so their counts must match.
        if (open.Length == 0 || open.Length != items.Count)
            return;
        for (int i = 0; i < open.Length; i++)
        {
            UIActivityBannerItem item = items[i];
            item.ComesForward = () => _banners.BringForward(item);
            item.Assign(open[i].Data, open[i].Content);
        }

        _banners.Begin();
        _strip.FadeTo(1, 0.25f).Unscaled();
    }
}
