/*
 * Shows one day's reward and its state in a calendar. InitItem must run before AssignStatus, since
 * it stores the day number that the status is compared with.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>One day of a login calendar.</summary>
public sealed class UIDailyItem : Component
{
    [FromTemplate] private readonly UIImage _ImageIcon = null!;
    [FromTemplate] private readonly UIText _TextDay = null!;
    [FromTemplate] private readonly UIText _TextAmount = null!;
    [FromTemplate] private readonly SceneObject _GameObjectDone = null!;
    [FromTemplate] private readonly SceneObject _GameObjectToday = null!;
    [FromTemplate] private readonly TooltipShower _ToolTipShower = null!;

    private int _day;

    public void InitItem(LoginReward reward, int day)
    {
        _day = day;
        _TextDay.Text = $"{day}";
        _TextAmount.Text = "x" + NumberTexts.Grouped[reward.ItemCount];
        _ToolTipShower.SetWindow(reward.Item, 0);
        ZUtility.SetImageAsync(_ImageIcon, reward.Item).Forget();
        // Days count from 1, so 0 matches none and both marks stay hidden until the real status is
        // assigned.
        AssignStatus(0);
    }

    /// <param name="current">Today's number, from 1.</param>
    /// <param name="isTaken">True when today's reward was claimed.</param>
    public void AssignStatus(int current, bool isTaken = false)
    {
        // With current 3, days 1 and 2 are done whatever isTaken says; day 3 is done if taken and
        // otherwise marked as today. Later days get neither mark.
        _GameObjectDone.SetActive(_day < current || isTaken && _day == current);
        _GameObjectToday.SetActive(!isTaken && _day == current);
    }
}
