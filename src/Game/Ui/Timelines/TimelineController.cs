using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Plays the timelines of one object by their keys: "show", "hide", "Enter" … Of several entries with the same key, the first one with an
/// active director plays. Several calls that wait at the same time share one result: the first that ends.
/// </summary>
public sealed class TimelineController : Component
{
    public sealed class TimelineInfo
    {
        public string key = "";
        public AssetRef_PlayableAsset? assetAddr;
        public TimelineDirector director = null!;

        /// <summary>True to show the timeline's first moment from the start.</summary>
        public bool doInit = true;

        public bool playAtStart;

        private Timeline? _asset;

        internal bool IsActive => director.OrNone() is { Object.ActiveInHierarchy: true };

        /// <summary>False when the object was destroyed while the timeline was loading.</summary>
        internal async Task<bool> SetAsset()
        {
            await Load();
            return Assign();
        }

        internal async Task Load()
        {
            if (_asset == null && assetAddr is { AssetGUID.Length: > 0 } reference)
                _asset = await reference.LoadAsync();
        }

        internal bool Assign()
        {
            if (!director.Exists())
                return false;
            director.Asset = _asset;
            return true;
        }

        /// <summary>Shows one moment without playing.</summary>
        internal void Pose(double time)
        {
            director.Time = time;
            director.Evaluate();
        }
    }

    [FromTemplate(Optional = true)] private readonly List<TimelineInfo> _timelines = [];
    [FromTemplate] private readonly TemplateEvent _onFinished = new();

    private readonly HashSet<TimelineDirector> _used = [];
    private TaskCompletionSource<bool> _current = new();
    private bool _inited;

    public async Task Init()
    {
        if (_inited)
            return;
        _inited = true;
        foreach (TimelineInfo entry in _timelines)
        {
            entry.director.PlayOnAwake = false;
            if (entry.playAtStart)
            {
                Play(entry.key).Forget(entry.key);
            }
            else if (entry.doInit)
            {
                await entry.Load();
                if (_used.Contains(entry.director))
                    continue; // a timeline that has started meanwhile isn't reset
                if (!entry.Assign())
                    return;
                entry.Pose(0);
            }
        }
    }

    /// <summary>
    /// Loads also the timelines that only <see cref="Play(string)"/> shows. Otherwise the first play would begin a picture late.
    /// </summary>
    public async Task Prepare()
    {
        await Init();
        foreach (TimelineInfo entry in _timelines)
            await entry.Load();
    }

    /// <summary>True when it has played to its end or there was nothing to play, false when it was stopped.</summary>
    public async Task<bool> Play(string key)
    {
        await Init();
        if (Find(key) is { } entry)
        {
            if (!await entry.SetAsset())
                return false;
            _used.Add(entry.director);
            if (entry.director.Duration > 0)
            {
                entry.director.Play(entry.director.Asset);
                Task<bool> result = _current.Task;
                WaitFinished(entry).Forget(key);
                return await result;
            }
        }

        _SetResult(true);
        _onFinished.Raise();
        return true;
    }

    /// <summary>Shows the timeline's first moment without playing it.</summary>
    public async Task SetAsFirstFrame(string key)
    {
        if (_timelines.Find(entry => entry.key == key) is not { } found)
            return;
        if (!await found.SetAsset())
            return;
        _used.Add(found.director);
        found.Pose(0);
    }

    /// <param name="completeTimeline">True to show the timeline's end and raise the finished event.</param>
    public void Stop(string key, bool completeTimeline)
    {
        if (Find(key) is not { } entry)
            return;
        entry.director.Stop();
        _SetResult(false);
        if (!completeTimeline)
            return;
        entry.Pose(entry.director.Duration);
        _onFinished.Raise();
    }

    public void Stop(bool completeTimeline)
    {
        foreach (TimelineInfo entry in _timelines)
        {
            if (!entry.IsActive)
                continue;
            entry.director.Stop();
            if (completeTimeline)
                entry.Pose(entry.director.Duration);
        }

        _SetResult(false);
        if (completeTimeline)
            _onFinished.Raise();
    }

    public void AddOnFinished(Action callback) => _onFinished.Add(callback);

    public void RemoveOnFinished(Action callback) => _onFinished.Remove(callback);

    protected override void OnStart() => Prepare().Forget($"{this}, {nameof(Prepare)}");

    private TimelineInfo? Find(string key) => _timelines.Find(entry => entry.key == key && entry.IsActive);

    private async Task WaitFinished(TimelineInfo entry)
    {
        TaskCompletionSource<bool> watched = _current;
        await Wait.While(() => entry.director.Exists() && entry.director.IsPlaying && entry.director.Time < entry.director.Duration);
        if (_current != watched)
            return; // stopped, or another timeline has ended first
        _SetResult(true);
        _onFinished.Raise();
    }

    /// <summary>Replaces the task before it completes the old one: the code that waits may start the next timeline at once.</summary>
    private void _SetResult(bool result)
    {
        TaskCompletionSource<bool> source = _current;
        _current = new TaskCompletionSource<bool>();
        source.SetResult(result);
    }
}
