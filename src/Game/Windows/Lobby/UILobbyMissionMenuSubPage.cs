using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using static Zentor.Game.Windows.UILobbyMissionPage;
using Time = Zentor.Engine.Time;

namespace Zentor.Game.Windows;

/// <summary>
/// The menu of the Mission page: campaign, events, arena, test flights and endless stage, with their remaining times and locks.
/// </summary>
public sealed class UILobbyMissionMenuSubPage : IUIMissionPage
{
    /// <summary>The second lines of "Endless Run" and "Events" while no event is open.</summary>
    private const long EndlessLine = 810800029, NoEventLine = 810021079;

    private const string Boards = "showMenu";

    [FromTemplate] private readonly TimelineController _effectController = null!;

    [FromTemplate] private readonly UIButton _btnTryout = null!;
    [FromTemplate] private readonly UIButton _btnCampaign = null!;
    [FromTemplate] private readonly UIButton _btnEndless = null!;
    [FromTemplate] private readonly UIButton _btnEvent = null!;
    [FromTemplate] private readonly UIButton _btnPVP = null!;
    [FromTemplate] private readonly UIText _textCountDown = null!;

    /// <summary>The name of the open event.</summary>
    [FromTemplate] private readonly UIText _textEvent = null!;

    /// <summary>Special rules of the arena's current course.</summary>
    [FromTemplate] private readonly UIText _textCourse = null!;

    [FromTemplate] private readonly UISystemLocker[] _lockers = null!;
    [FromTemplate] private readonly UIText _textTryoutCountDown = null!;

    /// <summary>The countdown with its ground.</summary>
    [FromTemplate] private readonly SceneObject _goTryoutCountDown = null!;

    /// <summary>Picture of the next lent aircraft, or a symbol while the servers haven't chosen one.</summary>
    [FromTemplate] private readonly UIImage _imageTryout = null!;

    /// <summary>One mark for each test flight that can be saved up.</summary>
    [FromTemplate] private readonly UIImage[] _imageTryoutCount = null!;

    [FromTemplate] private readonly Sprite _imageTryoutResLight = null!;
    [FromTemplate] private readonly Sprite _imageTryoutResDark = null!;

    private UILobbyMissionPage _uiLobbyMission = null!;
    private int _countDown;
    private int _countDownRun; // counts the countdowns, so that only the last one goes on
    private bool _tryoutCountEnough;
    private long _lentAircraft;

    /// <summary>Lets the boards wait unseen on the first visit, too.</summary>
    public Task Prepare() => _effectController.Init();

    public override void RefreshPage()
    {
        ShowDay();
        PlayZoomIn();
    }

    public async Task PlayButtonEffect() => await _effectController.Play(Boards);

    public void PlayZoomIn() => ZoomIn().Forget();

    public void GetEndlessRunCountDown() => StartCountDown().Forget();

    protected override void OnCreated()
    {
        _uiLobbyMission = Object.GetInParents<UILobbyMissionPage>()!;
        _btnTryout.Click.Add(ButtonTryoutOnClick);
        _btnCampaign.Click.Add(() => _uiLobbyMission.EnterMenu(UISubPageType.Campaign));
        _btnEndless.Click.Add(() => _uiLobbyMission.EnterMenu(UISubPageType.Endless));
        _btnEvent.Click.Add(() => _uiLobbyMission.EnterMenu(UISubPageType.Activity));
        _btnPVP.Click.Add(ButtonPVPOnClick);
        this.Listen(EGameEvent.PVP_INFO_RECEIVED, ShowCourse);
        this.Listen(EGameEvent.DAY_CHANGED, ShowDay);
    }

    protected override void OnEnabled() => CountTryouts().Forget();

    private void ShowDay()
    {
        CheckActivities().Forget();
        GetEndlessRunCountDown();
        ShowCourse();
    }

    private void ButtonTryoutOnClick()
    {
        if (_tryoutCountEnough)
            _uiLobbyMission.EnterMenu(UISubPageType.Tryout);
        else
            ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_MISSION_TRYOUT_COUNT_NOT_ENOUGH), showIcon: true);
    }

    private async Task ButtonPVPOnClick()
    {
        if (ZUtility.IsPVPForbidden())
            await ZUtility.TellPVPForbidden();
        else
            _uiLobbyMission.EnterMenu(UISubPageType.PVP);
    }

    /// <summary>
    /// Shows the course from the cached data. A request here would also pay out the arena's rewards, which then would have to be shown.
    /// </summary>
    private void ShowCourse() =>
        _textCourse.Text = ZentorDocument.Instance!.Stages.TryGetValue(ZUtility.GetCourse(ZClient.Instance?.PVPDay ?? 0), out Stage? course)
            ? string.Join("\n", course.PVPFeature.Select(LocalizationManager.Get)) : "";

    private async Task CheckActivities()
    {
        ZActivityData? open = (await ZUtility.GetActivities(StageSubType.Activity)).FirstOrDefault();
        _btnEvent.Interactable = open != null;
        _textEvent.Text = open == null ? LocalizationManager.Get(NoEventLine) : ZContentManager.Assets.GetActivity(open.DesignID).Name;
    }

    private async Task ZoomIn()
    {
        await _effectController.SetAsFirstFrame(Boards); // or they would flash up
        await Wait.NextFrame(Disabled);
        await PlayButtonEffect();
        foreach (UISystemLocker locker in _lockers)
            locker.TryPlayUnlock().Forget();
    }

    private async Task StartCountDown()
    {
        int run = ++_countDownRun;
        _countDown = await ZUtility.GetEndlessRunCountDown() is var left and < (int)ZDefine.UNLIMIT_REMAIN_TIME ? left : -1;
        double end = Time.RealNow + _countDown;
        for (; run == _countDownRun; await Wait.RealSeconds(1, Disabled))
        {
            _countDown = (int)Math.Ceiling(Math.Max(end - Time.RealNow, 0)); // the same second as on the notes above the map
            _textCountDown.Text = _countDown > 0
                ? Format(ZDefine.LOCALIZATION_COUNT_DOWN_RESULT, _countDown)
                : LocalizationManager.Get(EndlessLine);
        }
    }

    private async Task CountTryouts()
    {
        for (; ; await Wait.Seconds(1, Disabled))
            if (ZClient.Account is { } account && ZentorDocument.Instance?.GameConfigs is { } config)
                ShowTryouts(account, config);
    }

    /// <summary>Calculates the available test flights, because the servers update their number only when they are asked for it.</summary>
    private void ShowTryouts(Account account, GameConfig config)
    {
        long wait = config.StageTryoutResetTime,
            elapsed = Math.Max(ZDayChangedNotifier.GetCurrentServerTimeStamp() - account.TryoutStartTs, 0);
        long regained = wait > 0 ? elapsed / wait : 0, count = (account.TryoutIDs?.Count ?? 0) + regained;
        for (int i = 0; i < _imageTryoutCount.Length; i++)
            _imageTryoutCount[i].Sprite = i < count ? _imageTryoutResLight : _imageTryoutResDark;
        bool comes = count < config.StageTryoutMaxNum;
        _goTryoutCountDown.SetActive(comes);
        if (comes)
            _textTryoutCountDown.Text = Format(ZDefine.LOCALIZATION_COUNT_DOWN_COOLDOWN, (int)(wait - (elapsed - regained * wait)));
        _tryoutCountEnough = count > 0;
        _btnTryout.LooksDisabled = !_tryoutCountEnough;
        ShowLentAircraft(account);
    }

    private void ShowLentAircraft(Account account)
    {
        long lent = account.TryoutIDs is [var next, ..]
            && ZentorDocument.Instance!.StageTryout.TryGetValue(next.ID, out StageTryout? tryout)
                ? tryout.Leader.AircraftID : 0;
        if (lent == _lentAircraft)
            return;
        _lentAircraft = lent;
        ZUtility.SetImageAsync(_imageTryout, lent).Forget();
    }

    private static string Format(long text, int seconds) => LocalizationManager.Format(text, ZUtility.GetTimeSpanString(seconds));
}
