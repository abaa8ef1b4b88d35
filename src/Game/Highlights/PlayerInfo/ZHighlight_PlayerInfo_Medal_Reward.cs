/*
 * Shows one badge while at least one achievement of the account has a reward waiting, however many
 * there are. It is counted again on news from the servers and when a medal is completed.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>A medal can be claimed.</summary>
public sealed class ZHighlight_PlayerInfo_Medal_Reward : ZHighlight
{
    private const string Node = "PlayerInfo.Medal.Reward";
    private const long Medals = 4;

    protected override Task OnRegister()
    {
        Group("PlayerInfo", "PlayerInfo.Medal");
        // A missing account or list, or an achievement that can't be resolved, counts as no
        // reward.
        Count(Node, "PlayerInfo.Medal",
            () => (ZClient.Account?.Achievements ?? []).Any(id => AchievementEntity.Resolve(id.ID) is { HasReward: true }));
        ListenToNews(Medals, () => Notify(Node));
        NotifyAt(EGameEvent.PLAYERINFO_MEDAL_COMPLETED, Node);
        return Task.CompletedTask;
    }
}
