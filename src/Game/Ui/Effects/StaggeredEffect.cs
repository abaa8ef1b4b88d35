using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows and hides objects with several movements, each started some time after the one before.</summary>
public abstract class StaggeredEffect : Component, IEffectHandler
{
    [FromTemplate] private readonly bool _playByController = true;
    [FromTemplate] private readonly bool _playOnStart = false;

    /// <summary>True to play at every show and hide; false to play only at the first show.</summary>
    [FromTemplate] private readonly bool _replay = false;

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
        Rewind();
        Show().Forget($"{this}");
    }

    public void OnHide()
    {
        if (_replay)
            Play(isShow: false).Forget($"{this}");
    }

    public void AddOnShowFinished(Action callback) => _onShowFinished.Add(callback);

    public void RemoveOnShowFinished(Action callback) => _onShowFinished.Remove(callback);

    protected override void OnStart()
    {
        Rewind();
        if (_playOnStart)
            OnShow();
    }

    /// <summary>Puts all objects into the position in which the show begins.</summary>
    protected abstract void Rewind();

    protected virtual Task Show() => Play(isShow: true);

    /// <summary>
    /// The movements with the seconds to wait before each, and a function that starts it and returns its length in seconds.
    /// </summary>
    protected abstract IEnumerable<(Component? Moved, float Delay, Func<double> Start)> Movements(bool isShow);

    protected async Task Play(bool isShow)
    {
        double left = 0;
        foreach ((Component? moved, float delay, Func<double> start) in Movements(isShow))
        {
            if (moved.OrNone() is not { Object.ActiveInHierarchy: true })
                continue;
            if (delay > 0)
            {
                await Wait.Seconds(delay, Destroyed);
                left -= delay;
            }

            left = Math.Max(left, start());
        }

        await Wait.Seconds(left, Destroyed);
        (isShow ? _onShowFinished : _onHideFinished).Raise();
    }
}
