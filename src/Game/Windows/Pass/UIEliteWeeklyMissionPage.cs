/*
 * Shows one week's missions at a time, chosen by a row of week buttons. SetWeek only stores the
 * current week and its end; Fill then lets the base fill the list and calls Select, which updates
 * buttons, missions and notice. A click calls Select directly. SetWeek has to come before the
 * first Fill, because _selected starts at -1, which is no week.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using State = Zentor.Game.Windows.UIEliteWeeklyMissionButton.BUTTON_STATE;

namespace Zentor.Game.Windows;

/// <summary>The missions of the season's weeks. Past weeks stay open, and later ones tell when they open.</summary>
public sealed class UIEliteWeeklyMissionPage : UIEliteMissionPage
{
    private const int WeekSeconds = 7 * 24 * 60 * 60;

    /// <summary>Texts for the second to the fourth week.</summary>
    private static readonly long[] _opens =
    [
        ZDefine.LOCALIZATION_SEASON_MISSION_COUNT_DOWN_WEEK_2,
        ZDefine.LOCALIZATION_SEASON_MISSION_COUNT_DOWN_WEEK_3,
        ZDefine.LOCALIZATION_SEASON_MISSION_COUNT_DOWN_WEEK_4,
    ];

    [FromTemplate] private readonly UIEliteWeeklyMissionButton[] _ButtonWeekArray = null!;
    [FromTemplate] private readonly SceneObject _GameObjectUnlockMessage = null!;
    [FromTemplate] private readonly Countdown _TextWeekRefresh = null!;

    private int _week;
    private int _selected = -1;
    private long _weekEnds;

    /// <param name="week">The current week, from 0.</param>
    /// <param name="weekEnds">End of the week in server seconds.</param>
    public void SetWeek(int week, long weekEnds)
    {
        week = Math.Clamp(week, 0, _ButtonWeekArray.Length - 1);
        // Loading the same week again keeps the player's choice, while a new week moves it. This
        // has to compare before _week is overwritten.
        if (_selected < 0 || week != _week)
            _selected = week;
        _week = week;
        _weekEnds = weekEnds;
    }

    protected override void Fill(IReadOnlyList<CoreID>? free, IReadOnlyList<CoreID>? elite, bool hasPass)
    {
        base.Fill(free, elite, hasPass);
        Select(_selected);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach ((int week, UIEliteWeeklyMissionButton button) in _ButtonWeekArray.Index())
            button.SetOnClickAction(() => Select(week));
    }

    private void Select(int week)
    {
        _selected = week;
        GoToTop();
        foreach ((int one, UIEliteWeeklyMissionButton button) in _ButtonWeekArray.Index())
            button.SetButtonState(one == week ? State.CURRENT : one > _week ? State.LOCKED : State.NORMAL);
        // Mission weeks count from 1 and button indexes from 0, so index 2 shows the missions of
        // week 3. Missions with a week below 1 appear under each button.
        foreach (UIEliteMissionItem mission in Missions)
            mission.Object.SetActive(mission.EntityID != 0 && (mission.Week < 1 || mission.Week == week + 1));
        bool hasNotice = week > _week && !Missions.Any(mission => mission.Object.ActiveSelf); // the notice stands in the list's place
        _GameObjectUnlockMessage.SetActive(hasNotice);
        // With _week 0 and index 2 selected, the countdown is the rest of the current week plus 2
        // - 0 - 1 = 1 full week. As week > _week >= 0 here, week - 1 can't be negative.
        if (hasNotice)
            _TextWeekRefresh.Begin(_weekEnds - ZDayChangedNotifier.GetCurrentServerTimeStamp() + (long)(week - _week - 1) * WeekSeconds,
                LocalizationManager.Get(_opens[week - 1]));
    }
}
