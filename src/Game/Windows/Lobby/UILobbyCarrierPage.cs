/*
 * Prepares the Carrier page and links its buttons to windows. The buttons are bound once in
 * OnAwake, while OnPreload runs at each visit: it picks the scene for the time of day, refreshes
 * the campaign shortcut, the arena's lock and the event button, then loads the scene. OnLoaded
 * makes that scene active and OnShow starts the effects. The handlers marked BoundInTemplate are
 * left to the template and have no binding in OnAwake.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The lobby's Carrier page, with another scene by day and by night. It leads to shop, rankings, pass and arena.</summary>
public sealed class UILobbyCarrierPage : IUILobbyPageBase
{
    /// <summary>
    /// CampaignOf is a format that takes the chapter's name; Campaign is used while the chapter
    /// isn't open.
    /// </summary>
    private const long Campaign = 810002009, CampaignOf = 810002026;

    [FromTemplate] private readonly UIButton _btnMall = null!;
    [FromTemplate] private readonly UIButton _btnRanking = null!;
    [FromTemplate] private readonly UIButton _btnEliteLicense = null!;
    [FromTemplate] private readonly UIButton _btnPVP = null!;
    [FromTemplate] private readonly SceneObject _goArenaShut = null!;
    [FromTemplate] private readonly UIButton _btnShortcutToCampaign = null!;
    [FromTemplate] private readonly UIText _textCampaign = null!;
    [FromTemplate] private readonly SceneObject _activityButtonGo = null!;
    [FromTemplate(Optional = true)] private readonly TimelineController[] _effects = [];

    /// <summary>
    /// Kept from OnPreload to OnLoaded, so that both name the same scene even if day turns to night
    /// in between.
    /// </summary>
    private string _sceneName = "";

    /// <summary>Opens the current event's banner.</summary>
    [BoundInTemplate]
    public async Task OnActivityADClick()
    {
        Log.Info("Activity AD button on click");
        // Null means that no window came up, so the button goes until OnPreload asks the servers
        // again.
        if (await UIActivityADWindow.TryShow(checkCondition: false) == null)
            _activityButtonGo.SetActive(false);
    }

    /// <summary>Claims today's reward, or shows the calendar if it was claimed.</summary>
    [BoundInTemplate]
    public async Task OnCalendarClick()
    {
        // Only when the first call returns null is the window asked for again, with 2.
        if (await UIDailyWindow.Do_ShowLoginRewardWindow(0) == null)
            await UIDailyWindow.Do_ShowLoginRewardWindow(2);
    }

    [BoundInTemplate]
    public Task OnNewsClick() => OpenWindow(ZDefine.WINDOW_ANNOUNCE);

    protected override void OnAwake()
    {
        Bind(_btnMall, "Mall button on click", ZDefine.WINDOW_MALL);
        Bind(_btnRanking, "Ranking button on click", ZDefine.WINDOW_RANKING);
        _btnEliteLicense.Click.Add(() =>
        {
            Log.Info("Elite License button on click");
            return UIElitePassWindow.OpenFresh();
        });
        _btnPVP.Click.Add(OpenPVP);
    }

    protected override async Task OnPreload()
    {
        Log.Info("UILobbyCarrierPage, OnPreload");
        _sceneName = Daylight.IsNow ? "Lobby002" : "Lobby001";
        int chapter = SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_CHAPTER);
        if (chapter == 0 || !GameTools.IsGuideFinished())
            _btnShortcutToCampaign.Object.SetActive(false);
        // It leads to the chapter chosen last, which needn't be the newest.
        _textCampaign.Text = ZUtility.IsChapterOpen(chapter)
            ? LocalizationManager.Format(CampaignOf, ZContentManager.Assets.GetChapter(chapter).Name)
            : LocalizationManager.Get(Campaign);
        _goArenaShut.SetActive(!ZUtility.IsSystemUnlocked(ZDefine.SYSTEM_UNLOCK_ID_PVP)); // a tap tells when it opens
        // Hidden while the servers are asked, or the button from the last visit would stay
        // although its event may be over.
        _activityButtonGo.SetActive(false);
        _activityButtonGo.SetActive(await HasActivities());
        await GameTools.TryLoadScene(_sceneName);
    }

    protected override Task OnLoaded()
    {
        Log.Info("UILobbyCarrierPage, OnLoaded");
        GameTools.TrySetSceneActive(_sceneName);
        return Task.CompletedTask;
    }

    protected override Task OnUnload()
    {
        Log.Info("UILobbyCarrierPage, OnUnload");
        return Task.CompletedTask;
    }

    protected override void OnShow()
    {
        // Not awaited: the effects run side by side, and the page counts as shown at once.
        foreach (TimelineController effect in _effects)
            effect.Play("Enter").Forget("Enter");
    }

    /// <summary>True when the servers list current events.</summary>
    private static async Task<bool> HasActivities()
    {
        NetOpenADsAck ack = await ZClient.Instance!.OpenADs();
        // A failed request counts as no events, so the button stays hidden.
        return ack.Succeed() && ack.ActivityInfoList is [_, ..];
    }

    private static async Task OpenPVP()
    {
        Log.Info("PVP button on click");
        if (ZUtility.IsPVPForbidden())
            await ZUtility.TellPVPForbidden();
        else
            await UIPVPWindow.Open(fromMissionPage: false);
    }

    /// <summary>
    /// Without a window manager the click opens nothing and still returns a finished task.
    /// </summary>
    private static Task OpenWindow(string name) => UIWindowManager.Instance?.OpenWindow(name) ?? Task.CompletedTask;

    private static void Bind(UIButton button, string log, string window) => button.Click.Add(() =>
    {
        Log.Info(log);
        return OpenWindow(window);
    });
}
