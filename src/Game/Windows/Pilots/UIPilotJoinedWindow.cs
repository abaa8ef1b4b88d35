using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A shape at the counter, then a face, then a signed card. A tap jumps to the end of the show, the next one closes.</summary>
public sealed class UIPilotJoinedWindow : UIGenericWindow
{
    private const string Show = "Init";

    [FromTemplate] private readonly UIButton _closeButton = null!;
    [FromTemplate] private readonly UIImage _imagePilotPhoto = null!;
    [FromTemplate] private readonly UIImage _imagePilotDarkness = null!;
    [FromTemplate] private readonly UIText _textPilotName = null!;
    [FromTemplate] private readonly UIText _textPilotCallSign = null!;
    [FromTemplate] private readonly UIText _textPilotLine = null!;
    [FromTemplate] private readonly UIImage _imagePilotType = null!;
    [FromTemplate] private readonly TimelineController _timelineController = null!;

    private long _pilotDesignID;
    private bool _isTold;
    private TaskCompletionSource? _taskCompletion;

    /// <summary>The show is over, or was cut short.</summary>
    public bool IsAnimaDone { get; private set; }

    public void Assign(long pilotDesignID)
    {
        _taskCompletion?.TrySetResult();
        _taskCompletion = new TaskCompletionSource();
        (_pilotDesignID, IsAnimaDone, _isTold) = (pilotDesignID, true, false);
        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilotDesignID);
        _textPilotName.Text = content.Name;
        _textPilotCallSign.TextID = content.CallSignID;
        _textPilotLine.TextID = content.JoinID;
        ZUtility.SetUnitTypeSprite(_imagePilotType, (int)ZentorDocument.Instance!.Wingmen[pilotDesignID].Label);
        ZUtility.SetCachedSprite(_imagePilotPhoto, content.FullPortraitImageAddr, false).Forget();
        ZUtility.SetCachedSprite(_imagePilotDarkness, content.FullPortraitImageAddr, false).Forget();
        _timelineController.SetAsFirstFrame(Show).Forget();
    }

    public void PlayTimelineEffect()
    {
        IsAnimaDone = false;
        _timelineController.Play(Show).Forget();
    }

    /// <summary>Until the window has closed.</summary>
    public Task WaitFinish() => _taskCompletion?.Task ?? Task.CompletedTask;

    /// <summary>The pilot is there, and whoever waits for new faces hears it once.</summary>
    [BoundInTemplate]
    public void onFinish()
    {
        IsAnimaDone = true;
        if (_isTold || _pilotDesignID == 0)
            return;
        _isTold = true;
        new ZentorEventUIPilotJoinedWindowCompletedArgs(_pilotDesignID).SendEvent();
    }

    protected override void OnWindowAwake() => _closeButton.Click.Add(async () =>
    {
        if (IsAnimaDone)
            await Close();
        else
            _timelineController.Stop(Show, completeTimeline: true);
    });

    protected override void OnClosed()
    {
        onFinish();
        _taskCompletion?.TrySetResult();
    }
}
