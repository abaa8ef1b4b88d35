using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A page of the store.</summary>
public abstract class IUIMallPageBase : UIPageBase
{
    protected UIMallWindow Mall { get; private set; } = null!;

    public void SetOwner(UIMallWindow window) => Mall = window;

    protected sealed override async Task OnLoad()
    {
        await Mall.Loading;
        if (!IsDestroyed) // the game may have begun anew meanwhile
            await Fill();
    }

    /// <summary>Each time before the page is seen. The shops are there by then.</summary>
    protected abstract Task Fill();
}
