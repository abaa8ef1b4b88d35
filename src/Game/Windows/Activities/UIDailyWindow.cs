using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// The calendars with daily rewards: seven days for new players, and four weeks that repeat. The button claims today's reward.
/// </summary>
public sealed class UIDailyWindow : UIGenericWindow
{
    /// <summary>A calendar with the player's progress.</summary>
    private readonly record struct Track(long First, int Days, int Count, bool IsReceived)
    {
        public bool IsPending => !IsReceived && Count < Days;

        /// <summary>Index of today, from 0.</summary>
        public int Today => IsReceived ? Count - 1 : Count;
    }

    private const long EveryDay = 810002023, FirstWeek = 810002024, Taken = 810021026;

    [FromTemplate] private readonly UIButton _CloseButton = null!;
    [FromTemplate] private readonly UIDailyItem[] _DailyNewbie = null!;
    [FromTemplate] private readonly UIDailyItem[] _DailyReward = null!;
    [FromTemplate] private readonly SceneObject _GameObjectLoginRewardPage = null!;
    [FromTemplate] private readonly SceneObject _GameObjectLoginRewardNewbiePage = null!;
    [FromTemplate] private readonly UIText _heading = null!;
    [FromTemplate] private readonly UIImage _ImageIcon = null!;
    [FromTemplate] private readonly UIText _amount = null!;

    /// <summary>Explains the item on the large stamp.</summary>
    [FromTemplate] private readonly TooltipShower _RewardToolTipShower = null!;

    /// <summary>Postmark on the large stamp when its reward was claimed.</summary>
    [FromTemplate] private readonly SceneObject _postmark = null!;

    [FromTemplate] private readonly UIText _TextTitle = null!;
    [FromTemplate] private readonly UIText _TextDescription = null!;
    [FromTemplate] private readonly UIText _textButton = null!;

    private bool _isNewbie;
    private bool _isDisplay;
    private bool _inited;
    private Task _leaving = Task.CompletedTask;
    private readonly Occasion _finish = new();

    public static bool IsCurrentlyHasNewbieLoginReward() => TrackOf(isNewbie: true).IsPending;

    public static bool IsCurrentlyHasRepeatLoginReward() => TrackOf(isNewbie: false).IsPending;

    /// <param name="DisplayOnly">0 to claim a reward, 1 and 2 to only show the new players' or the other calendar.</param>
    /// <returns>The window; null when there is nothing to show.</returns>
    public static async Task<UIDailyWindow?> Do_ShowLoginRewardWindow(int DisplayOnly)
    {
        bool isNewbie = DisplayOnly < 1 ? IsCurrentlyHasNewbieLoginReward() : DisplayOnly == 1;
        if (DisplayOnly > 2 || DisplayOnly < 1 && !isNewbie && !IsCurrentlyHasRepeatLoginReward())
            return null;
        return await UIWindowManager.Instance!.OpenWindow<UIDailyWindow>(window => window.Show(isNewbie, DisplayOnly >= 1));
    }

    /// <summary>Completed when the player has closed the window.</summary>
    public Task<bool> WaitFinish() => _finish.Next;

    public void Show(bool isNewbieLoginReward, bool bJustDisplay)
    {
        Init();
        _isNewbie = isNewbieLoginReward;
        _isDisplay = bJustDisplay;
        _GameObjectLoginRewardPage.SetActive(!_isNewbie);
        _GameObjectLoginRewardNewbiePage.SetActive(_isNewbie);
        _textButton.Text = LocalizationManager.Get(bJustDisplay ? ZDefine.LOCALIZATION_CONFIRM : 810001007);
        _heading.Text = LocalizationManager.Get(_isNewbie ? FirstWeek : EveryDay);
        Track track = TrackOf(_isNewbie);
        _postmark.SetActive(track.IsReceived);
        foreach (UIDailyItem day in _isNewbie ? _DailyNewbie : _DailyReward)
            day.AssignStatus(track.Today + 1, track.IsReceived);
        if (track.Today < 0 || track.Today >= track.Days)
            return;
        LoginReward today = RewardOf(track.First + track.Today);
        _TextTitle.Text = TextOf(today.TitleID);
        _TextDescription.Text = track.IsReceived ? LocalizationManager.Get(Taken) : TextOf(today.SubTitleID);
        _amount.Text = "x" + NumberTexts.Grouped[today.ItemCount];
        _RewardToolTipShower.SetWindow(today.Item, 0);
        ZUtility.SetImageAsync(_ImageIcon, today.Item).Forget();
    }

    /// <summary>Takes the day's reward, like the button.</summary>
    public override Task GoBack() => _leaving.IsCompleted ? _leaving = ButtonCloseOnClick() : Task.CompletedTask;

    protected override void OnWindowAwake() => _CloseButton.Click.Add(GoBack);

    protected override void OnClosed() => _finish.Come();

    protected override void OnWindowDestroy() => _finish.Come(); // completes the task also when the window is destroyed

    private static Track TrackOf(bool isNewbie)
    {
        GameConfig config = ZentorDocument.Instance!.GameConfigs;
        return ZClient.Account is not { } account ? default
            : isNewbie ? new Track(config.LoginRewardNewbie, (int)config.LoginRewardNewbieCount,
                account.LoginRewardCount_newbie, account.LoginRewardReceived_newbie)
            : new Track(config.LoginRewardRepeat, (int)config.LoginRewardRepeatCount,
                account.LoginRewardCount, account.LoginRewardReceived);
    }

    private static LoginReward RewardOf(long id) =>
        ZentorDocument.Instance!.LoginRewards.TryGetValue(id, out LoginReward? row) ? row
            : throw new ArgumentException($"missing login reward ID reference #{id}");

    /// <summary>Reads a number of a text, or the text itself.</summary>
    private static string TextOf(string text) => long.TryParse(text, out long id) ? LocalizationManager.Get(id) : text;

    private void Init()
    {
        if (_inited)
            return;
        _inited = true;
        foreach ((UIDailyItem[] items, Track track) in new[] { (_DailyNewbie, TrackOf(true)), (_DailyReward, TrackOf(false)) })
            for (int day = 0; day < Math.Min(items.Length, track.Days); day++)
                items[day].InitItem(RewardOf(track.First + day), day + 1);
    }

    private async Task ButtonCloseOnClick()
    {
        bool isNewbie = IsCurrentlyHasNewbieLoginReward();
        if (_isDisplay && (isNewbie || IsCurrentlyHasRepeatLoginReward()))
        {
            Show(isNewbie, bJustDisplay: false); // a new day has begun meanwhile
            return;
        }

        if (!_isDisplay && TrackOf(_isNewbie).IsPending && (await ZClient.Instance!.GetLoginReward(_isNewbie)).Succeed())
        {
            new ZentorEventPlayerInfoArgs().SendEvent();
            isNewbie = IsCurrentlyHasNewbieLoginReward(); // again if the answer came the next morning, for yesterday's reward
            if (isNewbie || IsCurrentlyHasRepeatLoginReward())
            {
                Show(isNewbie, bJustDisplay: false);
                return;
            }
        }

        await Close();
    }
}
