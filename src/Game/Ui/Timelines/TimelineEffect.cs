using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows and hides objects by timelines, one after the other.</summary>
public sealed class TimelineEffect : StaggeredEffect
{
    public sealed class TimelineInfo
    {
        /// <summary>Path below "timeline/"; empty for none. The same for the next field.</summary>
        public string showAssetName = "";

        public string hideAssetName = "";
        public TimelineDirector director = null!;

        /// <summary>Seconds to wait after the previous entry has started.</summary>
        public float delay;

        private Timeline? _showAsset;
        private Timeline? _hideAsset;

        internal void SetAsset(bool isShow) =>
            director.Asset = isShow ? _showAsset ??= Find(showAssetName) : _hideAsset ??= Find(hideAssetName);

        internal double Play(bool isShow)
        {
            SetAsset(isShow);
            director.Play(director.Asset);
            return director.Duration;
        }

        private static Timeline? Find(string name) => name.Length == 0 ? null : ResourceTools.GetTimelineAsset(name);
    }

    [FromTemplate(Optional = true)] private readonly List<TimelineInfo> _timelines = [];

    /// <summary>Shows the state after the show.</summary>
    public void GoLast()
    {
        foreach (TimelineInfo entry in _timelines)
        {
            entry.SetAsset(isShow: true);
            entry.director.Time = entry.director.Duration;
        }
    }

    protected override void Rewind()
    {
        foreach (TimelineInfo entry in _timelines)
        {
            entry.director.PlayOnAwake = false;
            entry.SetAsset(isShow: true);
            entry.director.Time = 0;
            entry.director.Evaluate();
        }
    }

    protected override IEnumerable<(Component? Moved, float Delay, Func<double> Start)> Movements(bool isShow)
    {
        foreach (TimelineInfo entry in _timelines)
            yield return (entry.director, entry.delay, () => entry.Play(isShow));
    }
}
