using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// A window that plays a show, as a rule the timeline "Init". A tap jumps to its end, the next one closes. The opener fills it, calls
/// <see cref="PlayTimelineEffect"/> and awaits <see cref="WaitFinish"/>.
/// </summary>
public abstract class UIShowWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _closeButton = null!;
    [FromTemplate] private readonly TimelineController _timelineController = null!;

    private TaskCompletionSource? _taskCompletion;

    protected virtual string Timeline => "Init";

    /// <summary>The show is over, was cut short, or never began.</summary>
    public bool IsAnimaDone { get; private set; } = true;

    public virtual void PlayTimelineEffect()
    {
        IsAnimaDone = false;
        _timelineController.Play(Timeline).Forget();
    }

    /// <summary>Until the window has closed.</summary>
    public Task WaitFinish() => _taskCompletion?.Task ?? Task.CompletedTask;

    [BoundInTemplate]
    public void onFinish()
    {
        IsAnimaDone = true;
        OnShown();
    }

    /// <summary>Whoever waits for what was shown before need not wait any longer.</summary>
    protected void Prepare()
    {
        _taskCompletion?.TrySetResult();
        _taskCompletion = new TaskCompletionSource();
        IsAnimaDone = true;
        _timelineController.SetAsFirstFrame(Timeline).Forget();
    }

    /// <summary>The show has come to its end, by itself or by a tap.</summary>
    protected virtual void OnShown() { }

    /// <summary>After the tap that closes the window, which waits for it.</summary>
    protected virtual Task OnDismissed() => Task.CompletedTask;

    protected Task Play(string timeline) => _timelineController.Play(timeline);

    protected override void OnWindowAwake() => _closeButton.Click.AddOnce(async () =>
    {
        if (!IsAnimaDone)
        {
            _timelineController.Stop(Timeline, completeTimeline: true);
            return;
        }

        await OnDismissed();
        await Close();
    });

    /// <summary>One that is cut short leaves everything as its end would: the next show of the same window counts on it.</summary>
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
