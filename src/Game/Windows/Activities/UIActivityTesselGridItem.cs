/*
 * Fills one cell of the event grid from its data: texts, picture, chests, frame, countdown and
 * highlights. Show does all of this for each item it is given, and InvokeClick decides whether a
 * tap gets through to the base class.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A cell for an event: picture, remaining time, and today's chests.</summary>
public sealed class UIActivityTesselGridItem : ZTesselItem<ZActivityGridItemData>
{
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIImage _icon = null!;
    [FromTemplate] private readonly UIStageBonusReward _bonusReward = null!;
    [FromTemplate] private readonly SceneObject _duration = null!;
    [FromTemplate] private readonly Countdown _durationText = null!;

    /// <summary>Frames for events without an end, and for those with one.</summary>
    [FromTemplate] private readonly SceneObject _lightFrame = null!;

    [FromTemplate] private readonly SceneObject _goldFrame = null!;
    [FromTemplate] private readonly UIHighlight _highlight = null!;
    [FromTemplate] private readonly UIHighlight _highlightNew = null!;

    public override void InvokeClick()
    {
        // A cell without data fails the pattern too, so a tap on it does nothing.
        if (Data is { IsUnlocked: true })
            base.InvokeClick();
    }

    protected override void Show(ZActivityGridItemData item)
    {
        ZActivityData activity = item.ActivityData;
        ZActivityContent content = ZContentManager.Assets.GetActivity(activity.DesignID);
        _name.Text = content.Name;
        ZUtility.SetCachedSprite(_icon, content.bannerImageAddr, setNativeSize: false).Forget();
        (int total, int left) = ZUtility.ChestsOf(
            ZentorDocument.Instance!.Stages.GetValueOrDefault(activity.Design!.ActivityType.StageEnable.ID.FirstOrDefault()));
        // Only the event's first stage is counted, whatever the number of its difficulties.
        _bonusReward.Assign(total, left);
        bool ends = activity.DesignRemainingTime is > 0 and < (int)ZDefine.UNLIMIT_REMAIN_TIME;
        // Each part is switched both ways, so that a cell shown again for another event doesn't
        // keep the frame or time of the last one.
        _lightFrame.SetActive(!ends);
        _goldFrame.SetActive(ends);
        _duration.SetActive(ends);
        if (ends)
            _durationText.Begin(activity.DesignRemainingTime, LocalizationManager.Get(ZDefine.LOCALIZATION_LIMITED_TIME_ENDS));
        // Both keys contain the event's DesignID, so each event has its own marks.
        _highlight.Assign($"Mission.Activity.{activity.DesignID}");
        _highlightNew.Assign(ZHighlight.Key(ZHighlight_Mission_Activity_New.INNER_NODE_KEY, activity.DesignID));
    }
}
