using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The missions of the day, of the weeks, or of the season. Finished ones come first, claimed ones last.</summary>
public class UIEliteMissionPage : UIPageBase
{
    private const long NeedsPass = ZDefine.LOCALIZATION_SEASON_MISSION_NOT_HAS_ELITE_PASS;

    [FromTemplate] private readonly UIScrollView _scroll = null!;
    [FromTemplate] private readonly UIEliteMissionItem _GameObjectMissionPrefab = null!;
    [FromTemplate] private readonly UIButton _ButtonReceiveAll = null!;
    [FromTemplate] private readonly EGameEvent _entered = EGameEvent.CARRIER_ELITEPASS_ENTER_DAY_PAGE;

    private readonly List<UIEliteMissionItem> _missions = [];
    private Func<UIEliteMissionItem[], Task>? _claim;
    private Task _claiming = Task.CompletedTask;
    private Action? _fill; // fills the page with new missions when it is shown

    protected IReadOnlyList<UIEliteMissionItem> Missions => _missions;

    /// <param name="claim">Called with the mission to claim, or with all finished ones.</param>
    public void SetOnClickAction(Func<UIEliteMissionItem[], Task> claim) => _claim = claim;

    /// <summary>Sets the missions. A hidden page creates its cells only when it is shown.</summary>
    public void SetMissions(IReadOnlyList<CoreID>? free, IReadOnlyList<CoreID>? elite, bool hasPass)
    {
        _fill = () => Fill(free, elite, hasPass);
        if (Object.ActiveSelf)
            FillNow();
    }

    /// <summary>Tells the badges that the player sees these missions.</summary>
    public void TellSeen() => new ZentorEventArgs(_entered).SendEvent();

    /// <summary>Creates or updates the cells. A cell keeps its mission.</summary>
    protected virtual void Fill(IReadOnlyList<CoreID>? free, IReadOnlyList<CoreID>? elite, bool hasPass)
    {
        (CoreID ID, bool IsElite)[] all = [.. (free ?? []).Select(id => (id, false)), .. (elite ?? []).Select(id => (id, true))];
        int used = 0;
        foreach ((CoreID id, bool isElite) in all)
        {
            if (MissionEntity.Resolve(id.ID) is not { } mission)
                continue;
            if (used == _missions.Count)
                _missions.Add(Make());
            if (_missions[used].Assign(mission, isElite, hasPass))
                used++;
        }

        foreach (UIEliteMissionItem left in _missions[used..]) // a new season begins with fewer missions
        {
            left.Object.SetActive(false); // a destroyed cell takes space until the end of the frame
            left.Object.Destroy();
        }

        _missions.RemoveRange(used, _missions.Count - used);
        foreach (UIEliteMissionItem mission in _missions)
            mission.Object.SetActive(true);
        foreach ((int place, (_, UIEliteMissionItem mission)) in _missions.Index().OrderBy(cell => cell.Item.PlaceOf(cell.Index)).Index())
            mission.Object.SiblingIndex = place;
        _ButtonReceiveAll.Interactable = _missions.Exists(IsWaiting);
    }

    protected void GoToTop() => _scroll.VerticalPosition = 1;

    protected override void OnCreated()
    {
        _ButtonReceiveAll.Click.Add(() => Claim([.. _missions.Where(IsWaiting)]));
    }

    protected override Task OnLoad()
    {
        FillNow();
        return Task.CompletedTask;
    }

    protected override void OnEntered() => TellSeen();

    private void FillNow()
    {
        _fill?.Invoke();
        _fill = null;
        GoToTop();
    }

    /// <summary>True when the mission can be claimed, also if its week isn't shown.</summary>
    private static bool IsWaiting(UIEliteMissionItem mission) => mission.State == UIEliteMissionItem.Status.Claimable;

    private void Claim(UIEliteMissionItem[] missions)
    {
        if (!_claiming.IsCompleted)
            return;
        _claiming = _claim?.Invoke(missions) ?? Task.CompletedTask;
        _claiming.Forget();
    }

    /// <summary>
    /// Not while rewards are on their way: the claimed mission has made room for this one, under a hand that may click twice.
    /// </summary>
    private void Go(UIEliteMissionItem unfinished)
    {
        if (_claiming.IsCompleted)
            MissionPlaces.Go(unfinished.Condition).Forget();
    }

    private UIEliteMissionItem Make()
    {
        UIEliteMissionItem mission = _GameObjectMissionPrefab.Copy();
        mission.SetOnClickAction(
            claimed => Claim([claimed]),
            Go,
            _ => ZUtility.ShowFloatingWindow(LocalizationManager.Get(NeedsPass), showIcon: true));
        return mission;
    }
}
