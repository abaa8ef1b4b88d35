using Zentor.Engine;

namespace Zentor.Game.Ui;

public enum TweenPanelMethod
{
    /// <summary>Shown after it was inactive: begins from nothing.</summary>
    Initial,
    Show,
    Hide,
}

/// <summary>A cover that comes and goes with an animation. What kind, the derived classes say.</summary>
public class TweenPanel : Component
{
    public virtual IAsyncOperation Tween(TweenPanelMethod method) => Async.Completed;

    public IAsyncOperation Show()
    {
        if (Object.ActiveSelf)
            return Tween(TweenPanelMethod.Show);
        Object.SetActive(true);
        return Tween(TweenPanelMethod.Initial);
    }

    public IAsyncOperation Hide() =>
        Object.ActiveSelf ? Tween(TweenPanelMethod.Hide).Then(() => Object.SetActive(false)) : Async.Completed;

    /// <summary>Fades from where it stands; from nothing when it has just become active.</summary>
    private protected static IAsyncOperation Fade(UIGraphic graphic, TweenPanelMethod method, float shown, float seconds, Ease ease)
    {
        if (!Enum.IsDefined(method))
            return Async.FromError(new ArgumentException("invalid method"));
        Engine.Tween.KillAll(graphic);
        if (method == TweenPanelMethod.Initial)
            graphic.Alpha = 0;
        return graphic.FadeTo(method == TweenPanelMethod.Hide ? 0 : shown, seconds).Ease(ease).ToAsync();
    }
}
