using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Lets something come and go with timelines, one started after the other.</summary>
public sealed class TimelineEffect : Component, IEffectHandler
{
    public sealed class TimelineInfo
    {
        /// <summary>Below "timeline/"; empty for none, as the next one.</summary>
        public string showAssetName = "";

        public string hideAssetName = "";
        public TimelineDirector director = null!;

        /// <summary>Seconds after the entry before it has started.</summary>
        public float delay;

        private Timeline? _showAsset;
        private Timeline? _hideAsset;

        internal void SetAsset(bool isShow) => director.Asset = isShow ? _showAsset ??= Find(showAssetName) : _hideAsset ??= Find(hideAssetName);

        private static Timeline? Find(string name) => name.Length == 0 ? null : ResourceTools.GetTimelineAsset(name);
    }

    [FromTemplate] private readonly bool _playByController = true;
    [FromTemplate] private readonly bool _playOnStart = false;

    /// <summary>Whether it comes with an effect each time, and goes with one.</summary>
    [FromTemplate] private readonly bool _replay = false;

    [FromTemplate(Optional = true)] private readonly List<TimelineInfo> _timelines = [];
    [FromTemplate] private readonly TemplateEvent _onShowFinished = new();
    [FromTemplate] private readonly TemplateEvent _onHideFinished = new();

    private bool _played;

    public bool PlayByController => _playByController;

    public bool PlayOnStart => _playOnStart;

    public void OnShow()
    {
        if (_played && !_replay)
            return;
        Init();
        _played = true;
        _Play(isShow: true, _onShowFinished).Forget($"{this}");
    }

    public void OnHide()
    {
        if (_replay)
            _Play(isShow: false, _onHideFinished).Forget($"{this}");
    }

    /// <summary>As after the show.</summary>
    public void GoLast()
    {
        foreach (TimelineInfo entry in _timelines)
        {
            entry.SetAsset(isShow: true);
            entry.director.Time = entry.director.Duration;
        }
    }

    public void AddOnShowFinished(Action callback) => _onShowFinished.Add(callback);

    public void RemoveOnShowFinished(Action callback) => _onShowFinished.Remove(callback);

    protected override void OnStart()
    {
        Init();
        if (_playOnStart)
            OnShow();
    }

    /// <summary>Everything stands as the show begins.</summary>
    private void Init()
    {
        foreach (TimelineInfo entry in _timelines)
        {
            entry.director.PlayOnAwake = false;
            entry.SetAsset(isShow: true);
            entry.director.Time = 0;
            entry.director.Evaluate();
        }
    }

    private async Task _Play(bool isShow, TemplateEvent onFinished)
    {
        double left = 0;
        foreach (TimelineInfo entry in _timelines)
        {
            if (entry.director.OrNone() is not { Object.ActiveInHierarchy: true } director)
                continue;
            if (entry.delay > 0)
            {
                await Wait.Seconds(entry.delay, Destroyed);
                left -= entry.delay;
            }

            entry.SetAsset(isShow);
            director.Play(director.Asset);
            left = Math.Max(left, director.Duration);
        }

        await Wait.Seconds(left, Destroyed);
        onFinished.Raise();
    }
}
