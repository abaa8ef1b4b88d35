using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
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

    /// <summary>In the arena the rank counts: whoever has a place there shows its medal.</summary>
    protected static void ShowRankings(PlayerView view, UIText arena, UIImage medal, UIText endless)
    {
        const string none = "－";
        arena.Text = none;
        arena.Object.SetActive(view.RankingPVP < 1);
        medal.Object.SetActive(view.RankingPVP > 0);
        if (view.RankingPVP > 0)
            ZUtility.SetCachedSprite(medal, ZContentManager.Assets.GetRankingPVP(view.PVPRank).ImageMedalAddr, false).Forget();
        endless.Text = view.RankingUnlimited > 0 ? NumberTexts.Grouped[view.RankingUnlimited] : none;
    }
}
