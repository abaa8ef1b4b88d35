using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Missions that a team flies on its own. A caller that changes one must drop the cached "GetDispatchMission".
public sealed partial class ZClient
{
    public Task<NetDispatchMissionAck> GetDispatchMission() =>
        TryAndCache(DispatchCache, () => Lobby.GetDispatchMission(new NetDispatchMission(GetHeader())), false);

    /// <summary>Sends a team. The lists hold its aircraft and pilots in the order of the places.</summary>
    public Task<NetAcceptDispatchMissionAck> AcceptDispatchMission(long DispatchEntityID, long[] _AirplaneList, long[] _WingmanList) =>
        Try(() => Lobby.AcceptDispatchMission(new NetAcceptDispatchMission(GetHeader(), DispatchEntityID, _AirplaneList, _WingmanList)));

    public async Task<NetDispatchRewardAck> GetDispatchReward(long DispatchEntityID)
    {
        Core.Log.Info($"Deployment GetDispatchReward Step5.ID={DispatchEntityID}");
        QVAnalytics.MakeAccountSnapshot();
        NetDispatchRewardAck ack = await Try(() => Lobby.GetDispatchReward(new NetDispatchReward(GetHeader(), DispatchEntityID)));
        Core.Log.Info("Deployment GetDispatchReward Step6.");
        if (ack.Succeed())
        {
            Core.Log.Info("Deployment GetDispatchReward Step7.");
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(QVAnalytics.CurrencyCollectSourceType.Deployment,
                rcType: QVAnalytics.ResourceCollectSourceType.Deployment);
        }

        Core.Log.Info($"Deployment GetDispatchReward Step8.result.Succeed()={ack.Succeed()}");
        return ack;
    }

    /// <summary>Replaces a mission by a new offer.</summary>
    public Task<NetDispatchRefreshAck> DispatchRefresh(long DispatchEntityID) => Trade(
        () => Lobby.DispatchRefresh(new NetDispatchRefresh(GetHeader(), DispatchEntityID)),
        cuType: QVAnalytics.CurrencyUseSourceType.Deployment_Reset);
}
