using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Ui;
using Zentor.Networking;
using Vector2 = System.Numerics.Vector2;

namespace Zentor.Game.Windows;

/// <summary>A mission of the season, in one of its states: not done, finished, or claimed.</summary>
public sealed class UIEliteMissionItem : Component
{
    public enum Status
    {
        Claimable,
        OnTheWay,
        Collected,
    }

    [FromTemplate] private readonly UIText _TextMissionName = null!;
    [FromTemplate] private readonly UIText _TextMissionProgress = null!;
    [FromTemplate] private readonly UIText _TextMissionPoint = null!;
    [FromTemplate] private readonly UIImage _ImageMissionProgressBar = null!;

    /// <summary>Light where the bar's filled part ends.</summary>
    [FromTemplate] private readonly RectTransform _light = null!;

    [FromTemplate] private readonly SceneObject _progress = null!;
    [FromTemplate] private readonly UIRewardItem[] _RewardItemArray = null!;

    /// <summary>Backgrounds: for all players, for the pass, finished, claimed.</summary>
    [FromTemplate] private readonly SceneObject[] _grounds = null!;

    /// <summary>Colours of the text: not done, finished, claimed.</summary>
    [FromTemplate] private readonly Colour[] _inks = null!;

    [FromTemplate] private readonly UIButton _ButtonReceiveEnable = null!;

    /// <summary>Replaces the button to the mission's place when there is none.</summary>
    [FromTemplate] private readonly UIButton _ButtonReceiveDisable = null!;

    [FromTemplate] private readonly UIButton _ButtonGotoConditionPage = null!;
    [FromTemplate] private readonly UIButton _ButtonPremiumDisable = null!;
    [FromTemplate] private readonly TooltipShower _score = null!;
    [FromTemplate] private readonly UIHighlight _UIHighlightNewShower = null!;

    private bool _isElite;

    public long EntityID { get; private set; }

    public MissisonConditionType Condition { get; private set; }

    public int Score { get; private set; }

    /// <summary>Week of the mission, from 1; below 1 for all.</summary>
    public int Week { get; private set; }

    /// <summary>True when it needs the pass and the player doesn't have it.</summary>
    public bool IsLocked { get; private set; }

    public Status State { get; private set; }

    /// <summary>
    /// Sorts the missions of a page: finished ones first (those for all players before those of the pass), claimed ones last.
    /// </summary>
    /// <param name="index">Index in the season's list. Among finished missions later ones come first.</param>
    public (int Group, int Place) PlaceOf(int index) =>
        State == Status.Collected ? (3, index) : !IsFinished ? (2, index) : (_isElite ? 1 : 0, -index);

    private bool IsFinished { get; set; }

    public RectTransform Points => _TextMissionPoint.Rect;

    public void SetOnClickAction(Action<UIEliteMissionItem> claim, Action<UIEliteMissionItem> go, Action<UIEliteMissionItem> locked)
    {
        _ButtonReceiveEnable.Click.Add(() => claim(this));
        _ButtonGotoConditionPage.Click.Add(() => go(this));
        _ButtonReceiveDisable.Click.Add(() => go(this)); // explains why there is no such place
        _ButtonPremiumDisable.Click.Add(() => locked(this));
        _score.SetWindow(ZDefine.ITEM_ELITE_PASS_INTEGRAL, 0);
    }

    /// <returns>False for a mission that isn't in the design data.</returns>
    public bool Assign(MissionEntity mission, bool isElite, bool hasPass)
    {
        if (ZentorDocument.Instance!.SeasonMission.GetValueOrDefault(mission.Template) is not { } row)
            return false;
        EntityID = mission.SerialNumber;
        Condition = row.MissionCondition;
        Score = (int)row.SeasonScore;
        Week = (int)row.Week;
        _isElite = isElite;
        IsLocked = isElite && !hasPass;
        long needed = Math.Max(1, row.MissionNumber), done = Math.Min(mission.Value, needed);
        IsFinished = done >= needed;
        State = !IsFinished || IsLocked ? Status.OnTheWay : mission.EventType == 0 ? Status.Collected : Status.Claimable;

        _TextMissionName.Text = LocalizationManager.Format(row.DescriptionID, NumberTexts.Grouped[needed]);
        _TextMissionProgress.Text = $"{NumberTexts.Grouped[done]} / {NumberTexts.Grouped[needed]}";
        float share = (float)done / needed;
        _ImageMissionProgressBar.FillAmount = share;
        _light.Object.SetActive(share is > 0 and < 1);
        _light.AnchorMin = _light.AnchorMax = new Vector2(share, 0.5f);
        _TextMissionPoint.Text = $"{Score}";
        ZGiveContent give = row.MissionReward > 0 ? ZContentManager.Assets.GetGive(row.MissionReward) : new ZGiveContent();
        for (int i = 0; i < _RewardItemArray.Length; i++)
            _RewardItemArray[i].Assign(give.rewardItemIDs.ElementAtOrDefault(i), give.itemCount.ElementAtOrDefault(i) ?? "");
        _UIHighlightNewShower.Assign(
            IsLocked || State == Status.Collected ? "" : ZHighlight.Key(PassMissionNewHighlight.INNER_NODE_KEY, mission.Template));
        ShowState();
        return true;
    }

    private void ShowState()
    {
        int ground = State switch { Status.Claimable => 2, Status.Collected => 3, _ => _isElite ? 1 : 0 };
        for (int i = 0; i < _grounds.Length; i++)
            _grounds[i].SetActive(i == ground);
        _TextMissionName.Colour = _inks[Math.Max(0, ground - 1)];
        _progress.SetActive(State == Status.OnTheWay);
        _ButtonReceiveEnable.Object.SetActive(State == Status.Claimable);
        _ButtonPremiumDisable.Object.SetActive(IsLocked);
        bool isOpen = State == Status.OnTheWay && !IsLocked;
        _ButtonGotoConditionPage.Object.SetActive(isOpen && MissionPlaces.Has(Condition));
        _ButtonReceiveDisable.Object.SetActive(isOpen && !MissionPlaces.Has(Condition));
    }
}
