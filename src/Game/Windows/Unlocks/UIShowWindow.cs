using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Base of windows that play an animation, usually the timeline "Init". A tap skips to its end, the next one closes the window. The opener
/// fills it, calls <see cref="PlayTimelineEffect"/> and awaits <see cref="WaitFinish"/>.
/// </summary>
public abstract class UIShowWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _closeButton = null!;
    [FromTemplate] private readonly TimelineController _timelineController = null!;

    private TaskCompletionSource? _taskCompletion;
    private Task _leaving = Task.CompletedTask;

    protected virtual string Timeline => "Init";

    /// <summary>True when no animation is running.</summary>
    public bool IsAnimaDone { get; private set; } = true;

    public virtual void PlayTimelineEffect()
    {
        IsAnimaDone = false;
        _timelineController.Play(Timeline).Forget();
    }

    /// <summary>Completed when the window is closed, and cancelled when it is destroyed before.</summary>
    public Task WaitFinish() => _taskCompletion?.Task ?? Task.CompletedTask;

    [BoundInTemplate]
    public void onFinish()
    {
        IsAnimaDone = true;
        OnShown();
    }

    /// <summary>Starts a new task for <see cref="WaitFinish"/> and completes the one before.</summary>
    protected void Prepare()
    {
        _taskCompletion?.TrySetResult();
        _taskCompletion = new TaskCompletionSource();
        IsAnimaDone = true;
        _timelineController.SetAsFirstFrame(Timeline).Forget();
    }

    /// <summary>Called when the animation has ended, by itself or by a tap.</summary>
    protected virtual void OnShown() { }

    /// <summary>Called after the tap that closes the window. The window waits for it.</summary>
    protected virtual Task OnDismissed() => Task.CompletedTask;

    protected Task Play(string timeline) => _timelineController.Play(timeline);

    /// <summary>Brings a running animation to its end. Afterwards it closes the window.</summary>
    public override Task GoBack() => _leaving.IsCompleted ? _leaving = Leave() : Task.CompletedTask;

    protected override void OnWindowAwake() => _closeButton.Click.Add(GoBack);

    protected override void OnWindowDestroy() => _taskCompletion?.TrySetCanceled(Destroyed);

    private async Task Leave()
    {
        if (!IsAnimaDone)
        {
            _timelineController.Stop(Timeline, completeTimeline: true);
            return;
        }

        await OnDismissed();
        await Close();
    }

    /// <summary>Brings a running animation to its end, so that the window can be used again.</summary>
    protected override void OnClosing()
    {
        if (!IsAnimaDone)
            _timelineController.Stop(Timeline, completeTimeline: true);
    }

    protected override void OnClosed()
    {
        if (!IsAnimaDone)
            onFinish();
        _taskCompletion?.TrySetResult();
    }
}
