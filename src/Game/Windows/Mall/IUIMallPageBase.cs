using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of the shop's pages.</summary>
public abstract class IUIMallPageBase : UIPageBase
{
    protected UIMallWindow Mall { get; private set; } = null!;

    public void SetOwner(UIMallWindow window) => Mall = window;

    protected sealed override async Task OnLoad()
    {
        await Mall.Loading;
        if (!IsDestroyed) // the game may have restarted meanwhile
            await Fill();
    }

    /// <summary>Fills the page. Called each time before it is shown, when the shops are loaded.</summary>
    protected abstract Task Fill();
}
