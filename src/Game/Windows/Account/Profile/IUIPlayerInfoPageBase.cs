using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Base of a profile's pages. It loads the player's public data each time before the page is shown.</summary>
public abstract class IUIPlayerInfoPageBase : UIPageBase
{
    /// <summary>Account of the player who is shown; 0 for the signed-in one.</summary>
    protected long TargetPlayerID { get; private set; }

    protected bool IsOwn => TargetPlayerID == 0;

    public void Assign(long targetPlayerID) => TargetPlayerID = targetPlayerID;

    protected sealed override Task OnLoad() => Refresh();

    protected async Task Refresh()
    {
        if ((await ZClient.Instance!.GetPlayerView(IsOwn, TargetPlayerID)) is var ack
            && ack.Succeed() && !IsDestroyed && PlayerView.Resolve(ack.PlayerViewID.ID) is { } view)
        {
            Show(view);
        }
    }

    /// <summary>For pages with the player's places, which change with the day.</summary>
    protected void FollowDays() => this.Listen(EGameEvent.DAY_CHANGED, () =>
    {
        if (Object.ActiveInHierarchy)
            Refresh().Forget();
    });

    protected abstract void Show(PlayerView view);

    /// <summary>Shows the player's place in the arena and the endless stage, with the medal of the arena's rank.</summary>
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

    /// <summary>
    /// Shows the player's place in boss battles or survival flights. Not all servers have these: without a place nothing of it is shown.
    /// </summary>
    /// <param name="whole">The text with its icon and name.</param>
    protected static void ShowRanking(int place, UIText text, SceneObject whole)
    {
        whole.SetActive(place > 0);
        text.Text = NumberTexts.Grouped[place];
    }
}
