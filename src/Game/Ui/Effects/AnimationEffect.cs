using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Lets something come and go with the named timelines of several objects, one started after the other.</summary>
public sealed class AnimationEffect : Component, IEffectHandler
{
    public sealed class AnimationInfo
    {
        public string showAnimationName = ZDefine.UI_ENTER_ANIMATION_NAME;
        public string hideAnimationName = ZDefine.UI_LEAVE_ANIMATION_NAME;
        public NamedTimelines animation = null!;

        /// <summary>Seconds after the entry before it has started.</summary>
        public float delay;
    }

    [FromTemplate] private readonly bool _playByController = true;
    [FromTemplate] private readonly bool _playOnStart = false;

    /// <summary>Whether it comes with an effect each time, and goes with one.</summary>
    [FromTemplate] private readonly bool _replay = false;

    [FromTemplate(Optional = true)] private readonly List<AnimationInfo> _animations = [];
    [FromTemplate] private readonly TemplateEvent _onShowFinished = new();
    [FromTemplate] private readonly TemplateEvent _onHideFinished = new();

    private bool _played;

    public bool PlayByController => _playByController;

    public bool PlayOnStart => _playOnStart;

    public void OnShow()
    {
        if (_played && !_replay)
            return;
        _played = true;
        Init();
        Run().Forget($"{this}");

        async Task Run()
        {
            await Wait.NextFrame(Destroyed); // the first moment is seen
            await _PlayAnimations(isShow: true, _onShowFinished);
        }
    }

    public void OnHide()
    {
        if (_replay)
            _PlayAnimations(isShow: false, _onHideFinished).Forget($"{this}");
    }

    protected override void OnStart()
    {
        Init();
        if (_playOnStart)
            OnShow();
    }

    /// <summary>Everything stands as the show begins.</summary>
    private void Init()
    {
        foreach (AnimationInfo entry in _animations)
            entry.animation.Rewind(entry.showAnimationName);
    }

    private async Task _PlayAnimations(bool isShow, TemplateEvent onFinished)
    {
        double left = 0;
        foreach (AnimationInfo entry in _animations)
        {
            if (entry.animation.OrNone() is not { Object.ActiveInHierarchy: true } animation)
                continue;
            if (entry.delay > 0)
            {
                await Wait.Seconds(entry.delay, Destroyed);
                left -= entry.delay;
            }

            left = Math.Max(left, animation.Play(isShow ? entry.showAnimationName : entry.hideAnimationName));
        }

        await Wait.Seconds(left, Destroyed);
        onFinished.Raise();
    }
}
