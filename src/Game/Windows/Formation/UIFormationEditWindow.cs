/*
 * Lets the player choose what goes into a formation place and hands the choice back through a
 * callback. Assign takes the task and SetConfirmCallback the receiver; confirming closes the
 * window and passes on _result, while closing it otherwise passes on nothing. Opening, turning a
 * tab and COMMISSION_CHANGED all end in ShowPage, which redraws the chosen items from _result and
 * shows the list of _pageType. The flags in _loaded tell a list whether to load, so they have to
 * be cleared whenever its content can have changed.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Chooses aircraft, pilot, skills or equipment for a place. It only returns the choice to its opener.</summary>
public sealed partial class UIFormationEditWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;
    [FromTemplate] private readonly UITabButton _uiTabBtnAircraft = null!;
    [FromTemplate] private readonly UITabButton _uiTabBtnPilot = null!;
    [FromTemplate] private readonly UITabButton _uiTabBtnSpEquip = null!;
    [FromTemplate] private readonly UITabButton _uiTabBtnSkillA = null!;
    [FromTemplate] private readonly UITabButton _uiTabBtnSkillB = null!;
    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textPlace = null!;

    /// <summary>Lists of aircraft, pilots, special equipment and skills.</summary>
    [FromTemplate] private readonly SceneObject[] _pages = null!;

    /// <summary>Shows the chosen aircraft.</summary>
    [FromTemplate] private readonly UIFormationAircraftInfo _chosenAircraft = null!;

    [FromTemplate] private readonly UIFormationPilotInfo _chosenPilot = null!;

    /// <summary>Combat power of aircraft and pilot. Hidden for dispatch missions, where it doesn't count.</summary>
    [FromTemplate] private readonly SceneObject _goWorth = null!;

    [FromTemplate] private readonly UIMightInfo _might = null!;
    [FromTemplate] private readonly UIMightInfo _speed = null!;
    [FromTemplate] private readonly TimelineController _timelineCtrl = null!;

    /// <summary>Type and tier that a dispatch mission prefers.</summary>
    [FromTemplate] private readonly SceneObject _goWanted = null!;

    [FromTemplate] private readonly UIDeploymentItem _wantedType = null!;
    [FromTemplate] private readonly UIDeploymentItem _wantedTier = null!;

    private readonly bool[] _loaded = new bool[4];

    private FormationEditCmd _cmd = new();
    private FormationEditResult _result = new();
    /// <summary>
    /// Used up by the first confirmation and dropped on closing, so it has to be set again for each
    /// opening.
    /// </summary>
    private Action<FormationEditResult>? _confirmCallback;
    private UIPageType _pageType;
    private bool _isPageChanging;

    /// <summary>
    /// _result has to be built before Refresh, because ShowChosen reads it. The flags are cleared,
    /// since lists loaded for an earlier command may not fit the new one.
    /// </summary>
    public async Task Assign(FormationEditCmd cmd)
    {
        _cmd = cmd;
        _pageType = cmd.PageType;
        _result = InitResult(cmd);
        Array.Clear(_loaded);
        await _timelineCtrl.SetAsFirstFrame("FadeOut"); // the list stays half faded when the window closes while a tab turns
        await Refresh(playTween: false);
    }

    public void SetConfirmCallback(Action<FormationEditResult> callback) => _confirmCallback = callback;

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(Close);
        _btnConfirm.Click.Add(ButtonConfirmOnClick);
        _btnAircraftInfo.Click.Add(() => ShowAircraftInfo(SelectedAircraft));
        _btnPilotInfo.Click.Add(() => ShowPilotInfo(SelectedPilot));
        foreach ((UITabButton tab, UIPageType page) in Tabs())
            tab.SetOnClickAction(() => ToPage(page).Forget($"{this}, {page}"));
        this.Listen(EGameEvent.COMMISSION_CHANGED, () =>
        {
            if (!IsRunning)
                return;
            Array.Clear(_loaded); // a new rank can teach a skill
            ShowPage();
        });
    }

    protected override void OnClosed() => _confirmCallback = null;

    private async Task ToPage(UIPageType type)
    {
        // A tap on the open tab or during a fade is dropped, not queued. Otherwise two runs of
        // Refresh could play their fades and swap the lists at the same time.
        if (type == _pageType || _isPageChanging)
            return;
        _isPageChanging = true;
        try
        {
            _pageType = type;
            await Refresh(playTween: true);
        }
        finally
        {
            _isPageChanging = false;
        }

        // Sent once the fade-in has ended and the tabs work again; a Refresh that throws sends
        // nothing, nor does Assign.
        new ZentorEventUIFormationEditPageChangedArgs().SendEvent();
    }

    private async Task Refresh(bool playTween)
    {
        foreach ((UITabButton tab, UIPageType page) in Tabs())
        {
            tab.Object.SetActive(EditTypeOf(page, _cmd.EditType));
            tab.SetTabActive(page == _pageType);
        }

        // The tabs above change at once, but title and list wait until the old list has faded out,
        // so that the swap isn't seen.
        if (playTween)
            await _timelineCtrl.Play("FadeOut");
        _textTitle.Text = _cmd.EditType switch
        {
            UIEditType.LeaderAircraft => LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_EDIT_TITLE_LEADER),
            UIEditType.LeaderSkill => LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_EDIT_TITLE_SKILL),
            UIEditType.Wingman => LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_EDIT_TITLE_WINGMAN),
            _ => "",
        };
        _textPlace.Text = _cmd.CurUserName;
        ShowPage();
        if (playTween)
            await _timelineCtrl.Play("FadeIn");
    }

    private void ShowChosen()
    {
        ZAircraftData? aircraft = ZUtility.GetAircraftData(_result.SelectedAircraft);
        _chosenAircraft.Assign(aircraft, useFullImage: true, 0);
        ZPilotData? pilot = ZUtility.GetPilotData(_result.SelectedPilot);
        _chosenPilot.Assign(pilot);
        // Combat power needs a wingman's aircraft and no dispatch wish. With an aircraft alone the
        // values are shown, with a pilot alone they are hidden.
        bool isTeam = _cmd is { EditType: UIEditType.Wingman, Wanted: null } && aircraft != null;
        _goWorth.SetActive(isTeam);
        if (isTeam)
        {
            ZUtility.GetWingmanTeamMightAndSpeed(aircraft, pilot, out int might, out int speed);
            _might.Assign(might, 0, 0);
            _speed.Assign(speed, 0, 0);
        }

        _goWanted.SetActive(_cmd.Wanted != null);
        if (_cmd.Wanted is not { } wanted)
            return;
        _wantedType.Assign(wanted.Type, (int?)aircraft?.Design.Label);
        _wantedTier.Assign(wanted.Tier, (int?)aircraft?.Design.Tier);
    }

    private void ShowPage()
    {
        ShowChosen();
        // Relies on SkillA being numbered above the other pages and SkillB above SkillA: Min
        // leaves the others as they are and turns SkillB into SkillA, so that both skills also
        // share one flag in _loaded.
        int shown = Math.Min((int)_pageType, (int)UIPageType.SkillA); // both skills use the same list
        for (int i = 0; i < _pages.Length; i++)
            _pages[i].SetActive(i == shown);
        _aircraftSortMenu.Object.SetActive(_pageType == UIPageType.Aircraft);
        _pilotSortMenu.Object.SetActive(_pageType == UIPageType.Pilot);
        // Read before it is set, so load is true only for the first showing since the flags were
        // cleared. The list's method is called in either case.
        bool load = !_loaded[shown];
        _loaded[shown] = true;
        switch (_pageType)
        {
            case UIPageType.Aircraft:
                ShowAircraft(load);
                break;
            case UIPageType.Pilot:
                ShowPilots(load);
                break;
            case UIPageType.SpEquip:
                ShowSpEquip(load);
                break;
            default:
                ShowSkills(load);
                ScrollTo(_skillAdapter, _skillAdapter.Data.FindIndex(item => item.IsSelected)).Forget(); // also from one skill to the other
                break;
        }
    }

    /// <summary>Closes the window before it calls the opener, which then shows the choice.</summary>
    private void ButtonConfirmOnClick()
    {
        // The callback is kept in a local variable, because OnClosed clears the field too. Close
        // isn't awaited, so the opener is called without waiting for the window to finish closing.
        if (_confirmCallback is not { } callback)
            return;
        _confirmCallback = null; // so that a second tap has no effect
        Close().Forget($"{this}");
        callback(_result);
    }

    /// <summary>
    /// Decides which tabs Refresh shows: aircraft and pilot for a wingman, aircraft and special
    /// equipment for LeaderAircraft, and the two skills for LeaderSkill.
    /// </summary>
    private static bool EditTypeOf(UIPageType page, UIEditType edited) => page switch
    {
        UIPageType.Aircraft => edited is UIEditType.LeaderAircraft or UIEditType.Wingman,
        UIPageType.Pilot => edited == UIEditType.Wingman,
        UIPageType.SpEquip => edited == UIEditType.LeaderAircraft,
        _ => edited == UIEditType.LeaderSkill,
    };

    /// <summary>
    /// The one pairing of tabs and pages, used for the taps and for the highlighting; a tab missing
    /// here would neither react nor be switched on or off.
    /// </summary>
    private IEnumerable<(UITabButton Tab, UIPageType Page)> Tabs() =>
    [
        (_uiTabBtnAircraft, UIPageType.Aircraft), (_uiTabBtnPilot, UIPageType.Pilot), (_uiTabBtnSpEquip, UIPageType.SpEquip),
        (_uiTabBtnSkillA, UIPageType.SkillA), (_uiTabBtnSkillB, UIPageType.SkillB),
    ];

    /// <summary>Asks whether to take an aircraft or pilot away from another place.</summary>
    private static Task<bool> MaySwap() => ZUtility.Ask(new UIMessageWindow.MessageCmd
    {
        DisplayStyle = UIMessageWindow.DisplayStyle.Warning,
        Msg = LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_SWAP_HINT),
    });
}
