/*
 * Tracks new events with two records of seen numbers, one for the button and one for the posters.
 * Activities fetches the open events and starts both records before anything is compared with
 * them. Opening the window updates the first record, closing it updates both. News from the
 * servers and a new day go through QueueCheck, which sets up the posters' nodes again and recounts
 * the button.
 */
using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>New events: on the button of the noticeboard until it is opened, on their posters until it is closed.</summary>
public sealed class ZHighlight_Mission_Activity_New : ZHighlight
{
    public const string INNER_NODE_KEY = "Mission.Activity.{0}.New";

    internal const string Window = ZDefine.WINDOW_ACTIVITY;

    private const string Node = "Mission.Activity.New";
    private const long EventNews = 8;

    private readonly SeenRecord _onWay = new("ActivityNew"), _onPoster = new("ActivityNew_Item");
    private CacheExecute _refresh = null!;

    public override long RequireSystemUnlockID => ZDefine.SYSTEM_UNLOCK_ID_ACTIVITY;

    protected override Task OnRegister()
    {
        Group("Mission", "Mission.Activity");
        // The button shows only whether there is something new: three new events still count as 1.
        Count(Node, "Mission.Activity", async () => _onWay.FindNew(NumbersOf(await Activities())).Count > 0 ? 1 : 0);
        ListenToWindow(Window, opened: () => Start(SeeAll), closed: () => Start(async () =>
        {
            await SeeAll(); // a new day may have brought another event meanwhile
            _onPoster.See(NumbersOf(await Activities()), INNER_NODE_KEY);
        }));
        ListenToNews(EventNews, () =>
        {
            // Must come before the check, which would otherwise read the cached list without the
            // new event.
            ZClient.Instance!.SetCacheDirty(ZClient.ActivitiesCache);
            Start(QueueCheck);
        });
        Listen(EGameEvent.DAY_CHANGED, QueueCheck);
        // Has to be set before QueueCheck, which uses it at once.
        _refresh = new CacheExecute(_CheckActivityList);
        return QueueCheck();
    }

    private static List<long> NumbersOf(List<ZActivityData> activities) => activities.ConvertAll(activity => activity.DesignID);

    private async Task<List<ZActivityData>> Activities()
    {
        // Begin changes nothing when a record exists, so calling it on each fetch is harmless to
        // what was seen.
        List<ZActivityData> open = await Ask(() => ZUtility.GetActivities(StageSubType.Activity));
        _onWay.Begin(NumbersOf(open));
        _onPoster.Begin(NumbersOf(open));
        return open;
    }

    private async Task SeeAll()
    {
        _onWay.See(NumbersOf(await Activities()));
        Notify(Node);
    }

    private Task QueueCheck()
    {
        // Without this, Check would keep its earlier result and not run _CheckActivityList again.
        _refresh.SetDirty();
        return _refresh.Check();
    }

    private async Task _CheckActivityList()
    {
        CountEach(INNER_NODE_KEY, _onPoster, NumbersOf(await Activities()));
        Notify(Node);
    }
}
