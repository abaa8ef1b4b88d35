using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows and hides objects by their named timelines, one after the other.</summary>
public sealed class AnimationEffect : StaggeredEffect
{
    public sealed class AnimationInfo
    {
        public string showAnimationName = ZDefine.UI_ENTER_ANIMATION_NAME;
        public string hideAnimationName = ZDefine.UI_LEAVE_ANIMATION_NAME;
        public NamedTimelines animation = null!;

        /// <summary>Seconds to wait after the previous entry has started.</summary>
        public float delay;
    }

    [FromTemplate(Optional = true)] private readonly List<AnimationInfo> _animations = [];

    protected override void Rewind()
    {
        foreach (AnimationInfo entry in _animations)
            entry.animation.Rewind(entry.showAnimationName);
    }

    protected override async Task Show()
    {
        await Wait.NextFrame(Destroyed); // the first moment must be drawn once
        await base.Show();
    }

    protected override IEnumerable<(Component? Moved, float Delay, Func<double> Start)> Movements(bool isShow)
    {
        foreach (AnimationInfo entry in _animations)
            yield return (entry.animation, entry.delay,
                () => entry.animation.Play(isShow ? entry.showAnimationName : entry.hideAnimationName));
    }
}
