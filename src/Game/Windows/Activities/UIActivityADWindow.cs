using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// Advertisements for current events. Opens automatically when the lobby does, with those that the player hasn't seen yet and without those
/// of locked systems: at most every six hours, unless the player has switched it off for today.
/// </summary>
public sealed class UIActivityADWindow : UIGenericWindow
{
    /// <summary>Seconds after which the lobby may show advertisements again, also in a new run of the game.</summary>
    private const long Evening = 6 * 3_600;

    private const string LastKey = "Activity.AD.Last";

    /// <summary>An event with terms, such as a season, is new again with each.</summary>
    private const long MostTerms = 100_000;

    /// <summary>Advertisements of the servers' own. Each has a picture, and together they could fill the memory.</summary>
    private const int MostAds = 8;

    private static readonly SeenRecord _seen = new("PosterNew");

    [FromTemplate] private readonly UIToggle _showTodayToggle = null!;
    [FromTemplate] private readonly SceneObject _todayRow = null!;
    [FromTemplate] private readonly ScrollRectCenterOnChild _centerOnChild = null!;
    [FromTemplate] private readonly ScrollRectPageInfo _pageInfo = null!;
    [FromTemplate] private readonly SceneObject _bannerRoot = null!;
    [FromTemplate] private readonly UIActivityADItem _bannerObj = null!;

    private Banners<UIActivityADItem>? _banners;

    private static bool IsTodayShowed =>
        ZUtility.GetGameDate() is var today
        && SaveManager.GetInt(ZDefine.KEY_ACTIVITY_AD_TODAT_MONTH) == today.Month
        && SaveManager.GetInt(ZDefine.KEY_ACTIVITY_AD_TODAT_DAY) == today.Day;

    private static bool IsSameEvening =>
        ZDayChangedNotifier.GetCurrentServerTimeStamp() - SaveManager.GetInt64(LastKey) is >= 0 and < Evening;

    private static bool CouldAutoShow =>
        !IsSameEvening && !(IsTodayShowed && SaveManager.GetBool(ZDefine.KEY_ACTIVITY_AD_DO_NOT_SHOW_TODAY));

    /// <summary>Asks for the advertisements before it is their turn, so that <see cref="TryShow"/> finds the answer there.</summary>
    public static void AskAhead()
    {
        if (CouldAutoShow)
            ZClient.Quietly(ZClient.Instance!.OpenADs).Forget();
    }

    /// <param name="checkCondition">True when the window opens by itself.</param>
    /// <returns>The window; null when there is nothing to show.</returns>
    public static async Task<UIActivityADWindow?> TryShow(bool checkCondition)
    {
        if (checkCondition && (GameData.GetData(ZDefine.KEY_ACTIVITY_AD_SHOWED, false) || !CouldAutoShow))
            return null;
        NetOpenADsAck ack = await ZClient.Instance!.OpenADs();
        _seen.BeginEmpty();
        if (checkCondition)
            ack = ack with
            {
                ActivityInfoList = [.. (ack.ActivityInfoList ?? []).Where(activity => _seen.IsNew(NumberOf(activity))
                    && UIActivityADItem.IsOpen(ZContentManager.Assets.GetActivity(activity.ActivityID).shortcutType))],
                ADInfoList = [.. (ack.ADInfoList ?? []).Where(ad => UIActivityADItem.IsOpen((ZActivityContent.ShortcutType)ad.ActionType))],
            };
        if (!ack.Succeed() || (ack.ActivityInfoList ?? []).Length + (ack.ADInfoList ?? []).Length == 0)
            return null;
        if (checkCondition && ZLobbyModule.Instance is { } lobby)
            await Wait.While(() => lobby.IsBusy, lobby.Destroyed); // a page that is just opening would hide it
        if (checkCondition && UIWindowManager.Instance!.HasTopWindow)
            return null; // the player has already opened something else; the window comes with the next visit to the lobby
        GameData.SetData(ZDefine.KEY_ACTIVITY_AD_SHOWED, true);
        return await UIWindowManager.Instance!.OpenWindow<UIActivityADWindow>(window =>
        {
            window._todayRow.SetActive(checkCondition); // the switch for today is only for windows that open by themselves
            return window.Assign(ack);
        });
    }

    public async Task Assign(NetOpenADsAck ack)
    {
        bool isOff = IsTodayShowed && SaveManager.GetBool(ZDefine.KEY_ACTIVITY_AD_DO_NOT_SHOW_TODAY);
        _showTodayToggle.SetWithoutEvent(isOff);
        OnShowTodayToggle(isOff); // forgets the choice of an earlier day
        ADInfo[] ads = [.. (ack.ADInfoList ?? []).Where(HasSafePicture).OrderBy(ad => ad.RemainingTime).Take(MostAds)];
        ActivityInfo[] events = [.. ZUtility.WithTimeLeft(ack.ActivityInfoList, ack.Result)
            .OrderByDescending(activity => RowOf(activity)?.ADOrder ?? 0)
            .ThenBy(activity => RowOf(activity)?.StartDateTime?.ToUnixSeconds() ?? 0)];
        _banners ??= new Banners<UIActivityADItem>(_centerOnChild, _pageInfo, _bannerRoot, _bannerObj);
        IReadOnlyList<UIActivityADItem> items = await _banners.Make(ads.Length + events.Length);
        Task first = Task.CompletedTask;
        for (int i = 0; i < items.Count; i++)
        {
            UIActivityADItem item = items[i];
            item.ComesForward = () => _banners.BringForward(item);
            item.Done = () => Close().Forget();
            Task pictures = Task.CompletedTask;
            if (i < ads.Length)
                item.Assign(ads[i]);
            else
                pictures = item.Assign(events[i - ads.Length], ZContentManager.Assets.GetActivity(events[i - ads.Length].ActivityID));
            if (i == 0)
                first = pictures;
        }

        _seen.See([.. events.Select(NumberOf)]);
        await first; // waits for the first picture, so that the window isn't empty when it opens
        _banners.Begin();
        DateTimeOffset today = ZUtility.GetGameDate();
        SaveManager.SetInt(ZDefine.KEY_ACTIVITY_AD_TODAT_MONTH, today.Month);
        SaveManager.SetInt(ZDefine.KEY_ACTIVITY_AD_TODAT_DAY, today.Day);
        SaveManager.SetInt64(LastKey, ZDayChangedNotifier.GetCurrentServerTimeStamp());
    }

    [BoundInTemplate]
    public void OnShowTodayToggle(bool isOn) => SaveManager.SetBool(ZDefine.KEY_ACTIVITY_AD_DO_NOT_SHOW_TODAY, isOn);

    protected override void OnWindowAwake() => this.Listen(EGameEvent.DAY_CHANGED, async () =>
    {
        if (IsRunning && await ZClient.Instance!.OpenADs() is var ack && ack.Succeed() && IsRunning)
            await Assign(ack); // yesterday's events are over
    });

    /// <summary>
    /// A visited server could name a program on the player's own machine, which trusts whoever asks from there. No such program has a
    /// certificate.
    /// </summary>
    private static bool HasSafePicture(ADInfo ad) =>
        Configuration.ResolveConfiguration<ServerConfiguration>() is not { Hosts.Visited.Length: > 0 }
        || ad.URL.StartsWith("https:", StringComparison.OrdinalIgnoreCase);

    private static long NumberOf(ActivityInfo activity) =>
        activity.ActivityID * MostTerms + (RowOf(activity) is { } row
            ? ZentorDocument.Instance!.TermOf(row, ZDayChangedNotifier.GetCurrentServerTimeStamp())?.Number ?? 0 : 0);

    private static Activity? RowOf(ActivityInfo activity) => ZentorDocument.Instance!.Activity.GetValueOrDefault(activity.ActivityID);
}
