using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of the animations in which a parcel is opened. A tap or Escape skips to the end.</summary>
public abstract class ParcelShow : UIGenericWindow
{
    [FromTemplate] private readonly UIParcel _parcel = null!;

    private CancellationTokenSource _skip = new();
    private Task _show = Task.CompletedTask;

    protected UIParcel Parcel => _parcel;

    /// <summary>Cancelled when the player skips the animation.</summary>
    protected CancellationToken Skipped => _skip.Token;

    public override Task GoBack()
    {
        Skip();
        return Task.CompletedTask;
    }

    [BoundInTemplate]
    public void Skip() => _skip.Cancel();

    /// <summary>Who leaves the window gets the items at once.</summary>
    protected override void OnWindowDisable() => Skip();

    /// <summary>Opens the window and plays the animation. The window stays open afterwards until <see cref="GiveWay"/> closes it.</summary>
    protected static async Task<ParcelShow?> Run<T>(string name, Func<T, Task> fill) where T : ParcelShow
    {
        T? window = await UIWindowManager.Instance!.OpenWindow(name, fill);
        if (window != null)
            await window._show;
        return window;
    }

    /// <summary>Opens the next window and then closes this one, so that the shop isn't seen in between.</summary>
    /// <param name="next">Opens the next window.</param>
    public static async Task<T> GiveWay<T>(ParcelShow? stage, string window, Func<Task<T>> next)
    {
        Task<T> shown = next();
        if (stage.Exists())
        {
            await Wait.Until(() => shown.IsCompleted || UIWindowManager.Instance!.IsWindowOpened(window), stage.Destroyed);
            await stage.Close();
        }

        return await shown;
    }

    /// <summary>Shows the parcel, then starts the animation.</summary>
    protected async Task Begin(long gacha, Func<Task> play)
    {
        _skip.Cancel();
        _skip = new CancellationTokenSource();
        await Parcel.Assign(gacha);
        _show = Play(play);
    }

    private async Task Play(Func<Task> play)
    {
        try
        {
            Parcel.Untie();
            await Wait.RealSeconds(UIParcel.StringSeconds, Skipped);
            await play();
        }
        catch (OperationCanceledException) when (!IsDestroyed)
        {
            // The items are shown next, whatever was skipped here.
        }
    }
}
