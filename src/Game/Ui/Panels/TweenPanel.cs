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
}
