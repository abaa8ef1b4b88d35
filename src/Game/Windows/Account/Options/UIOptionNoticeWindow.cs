/*
 * Shows the reminder switches and writes each change into the shared ZOptionSetting, where
 * GetReminders and some of the Register methods read them. A toggle and its setting are tied only
 * by their index, which StatusOf resolves, so the order in the template and in that switch must
 * agree.
 */
using Zentor.Engine;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Switches for the reminders: one for all, and one for each kind. They aren't saved.</summary>
public sealed partial class UIOptionNoticeWindow : UIGenericWindow
{
    /// <summary>In this order: all, rewards, energy, bar, dispatch, events, offers.</summary>
    [FromTemplate] private readonly UIToggle[] _buttonNotice = null!;

    private static ZOptionSetting Settings => ZOptionSetting.Instance;

    /// <summary>Changes a switch. The first one changes all of them.</summary>
    public void SelectToggle(int index)
    {
        bool on = _buttonNotice[index].IsOn;
        for (int i = 0; i < _buttonNotice.Length; i++)
        {
            // For index 0 nothing is skipped. For another index only that switch changes, and the
            // one for all keeps its state even if the others now differ from it.
            if (index != 0 && i != index)
                continue;
            // Raising the event here would call SelectToggle again for each toggle that changes.
            _buttonNotice[i].SetWithoutEvent(on);
            StatusOf(i) = on ? ZOptionSetting.ButtonStatus.ON : ZOptionSetting.ButtonStatus.OFF;
        }

        // Logged once per tap, also when all switches change.
        QVAnalytics.LogNotificationSetting((QVAnalytics.NotificationType)index, on);
    }

    protected override void OnWindowAwake()
    {
        for (int i = 0; i < _buttonNotice.Length; i++)
        {
            int index = i;
            _buttonNotice[i].Changed.Add(_ => SelectToggle(index));
        }
    }

    protected override void OnWindowEnable()
    {
        for (int i = 0; i < _buttonNotice.Length; i++)
            _buttonNotice[i].SetWithoutEvent(StatusOf(i) == ZOptionSetting.ButtonStatus.ON);
    }

    /// <summary>
    /// Returns a reference to the field, so that one mapping serves both reading and assigning.
    /// </summary>
    private static ref ZOptionSetting.ButtonStatus StatusOf(int index)
    {
        switch (index)
        {
            case 0: return ref Settings.IsAllNotice;
            case 1: return ref Settings.IsRewardNotice;
            case 2: return ref Settings.IsEnergyNotice;
            case 3: return ref Settings.IsBarNotice;
            case 4: return ref Settings.IsDeploymentNotice;
            case 5: return ref Settings.IsNewEventNotice;
            default: return ref Settings.IsLimitedTimeOnSale;
        }
    }
}
