using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Announces an unlocked system, and closes by itself.</summary>
public sealed class UISystemUnlockedWindow : UIGenericWindow
{
    /// <summary>The picture of a system on its letter.</summary>
    public sealed class Emblem
    {
        public long system;
        public Sprite sprite = null!;
    }

    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _desc = null!;

    /// <summary>Shows the post's own emblem for systems without one.</summary>
    [FromTemplate] private readonly UIImage _emblem = null!;

    [FromTemplate] private readonly List<Emblem> _emblems = [];

    /// <summary>Has the timeline "unlock". The window closes when it has ended.</summary>
    [FromTemplate(Optional = true)] private readonly TimelineController? _effect = null;

    private TaskCompletionSource<bool> _current = new();
    private long _id;

    /// <summary>Fills the window. Await it before the window is shown.</summary>
    public async Task Assign(long id)
    {
        _id = id;
        if (ZentorDocument.Instance?.SystemUnlock.TryGetValue(id, out SystemUnlock? system) != true)
            return;
        new ZentorSystemUnlockedEvent(EGameEvent.SYSTEM_UNLOCKING, id).SendEvent();
        _title.Text = LocalizationManager.Get(system!.TitleID);
        _desc.Text = LocalizationManager.Get(system.DescID);
        _emblem.OverrideSprite = _emblems.Find(emblem => emblem.system == id)?.sprite;
        await ZUtility.SyncSystemUnlockInfo(id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW);
    }

    /// <summary>Completed when the window is closed and the event was sent.</summary>
    public Task<bool> WaitFinish() => _current.Task;

    /// <summary>Ends the effect, after which the window closes as always.</summary>
    public override Task GoBack()
    {
        _effect?.Stop(completeTimeline: false);
        return WaitFinish();
    }

    protected override void OnOpened() => Present().Forget();

    protected override void OnWindowDestroy() => _current.TrySetResult(false);

    private async Task Present()
    {
        try
        {
            if (_effect != null)
                await _effect.Play(ZDefine.UI_UNLOCK_ANIMATION_NAME);
            await Close();
            ZUtility.PlayUnlockGuide(_id).Forget();
            new ZentorSystemUnlockedEvent(EGameEvent.SYSTEM_UNLOCKED, _id).SendEvent();
        }
        finally
        {
            // Replaces the task before it completes the old one: the code that waits may open the window again at once.
            TaskCompletionSource<bool> shown = _current;
            _current = new TaskCompletionSource<bool>();
            shown.TrySetResult(true);
        }
    }
}
