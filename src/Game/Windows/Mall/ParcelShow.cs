using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A parcel is opened. A tap jumps to the end, and Escape is as good as a tap.</summary>
public abstract class ParcelShow : UIGenericWindow
{
    [FromTemplate] private readonly UIParcel _parcel = null!;

    private CancellationTokenSource _skip = new();
    private Task _show = Task.CompletedTask;

    protected UIParcel Parcel => _parcel;

    /// <summary>Cancelled when the player has seen enough.</summary>
    protected CancellationToken Skipped => _skip.Token;

    public override Task GoBack()
    {
        Skip();
        return Task.CompletedTask;
    }

    [BoundInTemplate]
    public void Skip() => _skip.Cancel();

    /// <summary>Ends when the show has. The stage stands until somebody closes it: see <see cref="GiveWay"/>.</summary>
    protected static async Task<ParcelShow?> Run<T>(string name, Func<T, Task> fill) where T : ParcelShow
    {
        T? window = await UIWindowManager.Instance!.OpenWindow(name, fill);
        if (window != null)
            await window._show;
        return window;
    }

    /// <summary>Closes a stage as soon as the next window covers it, so that nobody sees the shop in between.</summary>
    /// <param name="next">Opens that window. It may take its time.</param>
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

    /// <summary>Puts the parcel on the counter, then lets the show begin by itself.</summary>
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
            // What was in it comes next, whatever was seen of this.
        }
    }
}
