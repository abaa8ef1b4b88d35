using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A page about one player. Each time before it is seen it asks the servers what everybody may know of them.</summary>
public abstract class IUIPlayerInfoPageBase : UIPageBase
{
    /// <summary>0 for whoever is signed in.</summary>
    protected long TargetPlayerID { get; private set; }

    protected bool IsOwn => TargetPlayerID == 0;

    public void Assign(long targetPlayerID) => TargetPlayerID = targetPlayerID;

    protected sealed override Task OnLoad() => Refresh();

    protected async Task Refresh()
    {
        if ((await ZClient.Instance!.GetPlayerView(IsOwn, TargetPlayerID)) is var ack && ack.Succeed() && !IsDestroyed && PlayerView.Resolve(ack.PlayerViewID.ID) is { } view)
            Show(view);
    }

    protected abstract void Show(PlayerView view);
}
