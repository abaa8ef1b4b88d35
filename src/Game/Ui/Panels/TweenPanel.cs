using Zentor.Engine;

namespace Zentor.Game.Ui;

public enum TweenPanelMethod
{
    /// <summary>The panel was inactive: starts from transparent.</summary>
    Initial,
    Show,
    Hide,
}

/// <summary>Base of panels that cover the screen and appear and disappear with an animation.</summary>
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

    /// <summary>Fades from the current alpha, or from 0 when the panel has just become active.</summary>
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
