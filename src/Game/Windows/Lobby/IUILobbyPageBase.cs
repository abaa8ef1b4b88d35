using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Base of the lobby's pages. A page overrides the steps that it needs: preload, loaded and show at each visit, unload and hide when it is
/// left.
/// </summary>
public abstract class IUILobbyPageBase : Component, ILobbyPageHandler
{
    private List<IEffectHandler> _pageItemHandler = [];

    /// <summary>True from the page's show until the lobby begins to leave it. Then all windows close.</summary>
    protected bool IsShown { get; private set; }

    public Task OnPageLoad() => OnPreload();

    public async Task OnPageEnter()
    {
        Log.Info($"{this} OnPageEnter");
        Object.SetActive(true);
        await OnLoaded();
        OnShow();
        IsShown = true;
        foreach (IEffectHandler effect in _pageItemHandler)
            if (effect.PlayByController)
                effect.OnShow();
    }

    public async Task OnPageLeave(bool skipUnload)
    {
        Log.Info($"{this} OnPageLeaveskipUnload:{skipUnload}");
        IsShown = false;
        foreach (IEffectHandler effect in _pageItemHandler)
            if (effect.PlayByController)
                effect.OnHide();
        if (UIWindowManager.Instance is { } windows)
            await windows.CloseAllWindows(includeSceneWindow: true);
        if (!skipUnload)
            await OnUnload();
        OnHide();
        Object.SetActive(false);
    }

    protected sealed override void OnCreated()
    {
        _pageItemHandler = Object.AllBelow<IEffectHandler>(includeInactive: true);
        OnAwake();
    }

    protected override void OnDestroyed() => OnUnload().Forget();

    protected virtual void OnAwake() { }

    protected virtual void OnShow() { }

    protected virtual void OnHide() { }

    protected virtual Task OnPreload() => Task.CompletedTask;

    protected virtual Task OnLoaded() => Task.CompletedTask;

    protected virtual Task OnUnload() => Task.CompletedTask;
}
