using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Lists all pilots: first those who have joined, then the others with their bond.</summary>
public sealed class UIPilotTraining : UIGenericWindow
{
    private const float ScrollSeconds = 0.3f, Middle = 0.5f;
    private const long MeetInBar = 810070026, InviteWithBadges = 810070093;

    [FromTemplate] private readonly UIButton _CloseButton = null!;
    [FromTemplate] private readonly UIText _PilotName = null!;
    [FromTemplate] private readonly UIText _PilotDescription1 = null!;
    [FromTemplate] private readonly UIImage _PilotPhoto = null!;
    [FromTemplate] private readonly UIImage _PilotTypeImage = null!;
    [FromTemplate] private readonly UIText _PilotTypeDescription = null!;
    [FromTemplate] private readonly UIText _PilotAbilityValue1 = null!;
    [FromTemplate] private readonly UIText _PilotAbilityValue2 = null!;
    [FromTemplate] private readonly UIText _PilotAbilityValue3 = null!;
    [FromTemplate] private readonly UIImage[] _PilotSkillImageArray = null!;
    [FromTemplate] private readonly UIButton[] _ButtonPilotSkillToolsTips = null!;
    [FromTemplate] private readonly UIButton _UpgradeButton = null!;
    [FromTemplate] private readonly SceneObject _textButtonNotJoined = null!;
    [FromTemplate] private readonly UIText _howToMeet = null!;
    [FromTemplate] private readonly UIPilotTesselGridAdapter _pilotAdapter = null!;
    [FromTemplate] private readonly UIPilotTesselSortMenu _pilotSortMenu = null!;

    private ZPilotData? _selectedPilot;

    private bool IsJoined => _selectedPilot?.Entity is { Star: > 0 };

    /// <summary>Loads the data. Await it before the window is shown.</summary>
    public async Task Init()
    {
        await Wait.Until(() => _pilotAdapter.IsInitialized, Destroyed);
        _pilotAdapter.SetNewData([.. ZUtility.GetAllPilot().Select(MakeItem)]);
        _pilotSortMenu.SortByPreviousMethod(false);
        _pilotAdapter.ResetItems();
        int chosen = Math.Max(_pilotAdapter.Data.FindIndex(item => item.Data!.DesignID == _selectedPilot?.DesignID), 0);
        Select(_pilotAdapter.Data.ElementAtOrDefault(chosen));
        _pilotAdapter.ScrollTo(chosen, Middle, Middle); // the list may have been scrolled last time
    }

    protected override void OnWindowAwake()
    {
        _CloseButton.Click.Add(GoBack);
        _UpgradeButton.Click.AddOnce(ButtonUpgradeOnClick);
        for (int i = 0; i < _ButtonPilotSkillToolsTips.Length; i++)
        {
            int skill = i;
            _ButtonPilotSkillToolsTips[i].Click.Add(() => ButtonPilotSkillToolsTipsOnClick(skill));
        }

        this.Listen(EGameEvent.PILOT_SKILL_UPGRADED, Refresh);
        this.Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, args =>
        {
            if (args.WindowName == ZDefine.WINDOW_PILOT_TRAIN_ITEM)
                Refresh();
        });
        this.Listen(EGameEvent.RESOURCE_CHANGED, ShowSigns);
    }

    public override Task GoBack() => ZLobbyModule.CloseInTheDark(this);

    private ZPilotGridItemData MakeItem(ZPilotData pilot) => Show(new ZPilotGridItemData
    {
        OnClick = PilotItemOnClick,
        OnLongPress = item =>
            ZUtility.Open<UIPilotTrainItem>(ZDefine.WINDOW_PILOT_TRAIN_ITEM_WINDOW, window => window.Assign(item.Data!, true, true)),
        HighlightNodeName = ZHighlight.Key(ZHighlight_Base_WingmanTraining_New.INNER_NODE_KEY, pilot.DesignID),
    }, pilot);

    private static ZPilotGridItemData Show(ZPilotGridItemData item, ZPilotData pilot)
    {
        bool joined = pilot.Entity is { Star: > 0 };
        item.Data = pilot;
        item.NotJoined = !joined;
        item.IsUpgradable = joined && ZUtility.IsPilotHasAnySkillUpgradable(pilot);
        item.IsAway = joined && ZUtility.GetUnitsOnErrands().Contains(pilot.Entity!.SerialNumber);
        return item;
    }

    /// <summary>Updates the list after a pilot was trained.</summary>
    private void Refresh()
    {
        if (!Object.ActiveSelf)
            return;
        Dictionary<long, ZPilotData> pilots = ZUtility.GetAllPilot().ToDictionary(pilot => pilot.DesignID);
        foreach (ZPilotGridItemData item in _pilotAdapter.Data)
            Show(item, pilots[item.Data!.DesignID]);
        Select(_pilotAdapter.Data.Find(item => item.Data!.DesignID == _selectedPilot?.DesignID));
    }

    /// <summary>
    /// Marks the pilots whose skills can be upgraded now: shops and letters, which open above this window, bring what that takes.
    /// </summary>
    private void ShowSigns()
    {
        if (!Object.ActiveSelf)
            return;
        foreach (ZPilotGridItemData item in _pilotAdapter.Data)
            Show(item, item.Data!);
        _pilotAdapter.RefreshItems();
    }

    private void PilotItemOnClick(ZPilotGridItemData item)
    {
        Select(item);
        _pilotAdapter.SmoothScroll(item.Index, ScrollSeconds);
    }

    private void Select(ZPilotGridItemData? chosen)
    {
        foreach (ZPilotGridItemData item in _pilotAdapter.Data)
            item.IsSelected = item == chosen;
        _pilotAdapter.RefreshItems();
        _selectedPilot = chosen?.Data;
        _UpgradeButton.Object.SetActive(IsJoined);
        _textButtonNotJoined.SetActive(!IsJoined);
        if (_selectedPilot is not { } pilot)
            return;
        _howToMeet.TextID = pilot.Design.LegendaryEnbale ? InviteWithBadges : MeetInBar;
        new ZentorEventTrainingPilotSelectedArgs(pilot.DesignID).SendEvent(); // also for the one that is selected from the start
        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilot.DesignID);
        _PilotName.Text = content.Name;
        _PilotDescription1.Text = content.Description;
        _PilotPhoto.OverrideSprite = null; // the old picture must not be shown with the new name
        ZUtility.SetCachedSprite(_PilotPhoto, content.HalfPortraitImageAddr, false).Forget();
        ZUtility.SetUnitTypeSprite(_PilotTypeImage, (int)pilot.Design.Label);
        _PilotTypeDescription.Text = ZUtility.GetAircraftOrPilotType(pilot.Design.Label);
        ZUtility.GetPilotAtilityValue(pilot, out string technique, out string prob, out string multiplier, 0);
        _PilotAbilityValue1.Text = technique;
        _PilotAbilityValue2.Text = prob;
        _PilotAbilityValue3.Text = multiplier;
        for (int i = 0; i < _PilotSkillImageArray.Length; i++)
        {
            _ButtonPilotSkillToolsTips[i].Object.SetActive(i < pilot.Design.UpgradeSkill.Count);
            if (i < pilot.Design.UpgradeSkill.Count)
                ZUtility.SetImageAsync(_PilotSkillImageArray[i], SkillOf(pilot, i)).Forget();
        }
    }

    /// <summary>Upgrade row of the skill's current level; the first one when it isn't learnt.</summary>
    private static long SkillOf(ZPilotData pilot, int skill)
    {
        int level = (skill == 0 ? pilot.Entity?.SLv1 : pilot.Entity?.SLv2) ?? 1;
        return pilot.Design.UpgradeSkill[skill].UpgradeID[Math.Max(level, 1) - 1];
    }

    private void ButtonPilotSkillToolsTipsOnClick(int skill)
    {
        if (_selectedPilot is not { } pilot)
            return;
        long id = SkillOf(pilot, skill);
        int star = pilot.Entity?.Star ?? 0;
        TooltipManager.Instance?.ShowWindowTooltip(id, ZUtility.GetUpgradePilotSkillName(id, star, false, ""),
            ZUtility.GetUpgradePilotSkillDesc(id, star, false, ""));
    }

    private async Task ButtonUpgradeOnClick()
    {
        ZPilotData pilot = _selectedPilot!;
        await UIWindowManager.Instance!.OpenWindow<UIPilotTrainItem>(window => window.Assign(pilot, false, true));
        new ZentorEventTrainingPilotTrainingArgs(pilot.DesignID).SendEvent();
    }
}
