using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyCollect = Zentor.Game.Platform.QVAnalytics.CurrencyCollectSourceType;
using CurrencyUse = Zentor.Game.Platform.QVAnalytics.CurrencyUseSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;
using ResourceUse = Zentor.Game.Platform.QVAnalytics.ResourceUseSourceType;

namespace Zentor.Game.Client;

// The account itself: name, rank, medals, daily rewards and what the server keeps for it.
public sealed partial class ZClient
{
    /// <summary>Changes the player's name. The caller explains a refusal of the name.</summary>
    public async Task<NetPlayerChangeNameAck> PlayerChangeName(string newName)
    {
        Log($"Player Change Name AccountID: {_AccountID}, New Name: {newName}");
        NetPlayerChangeNameAck ack = await Try(
            () => Lobby.PlayerChangeName(new NetPlayerChangeName(GetHeader(), newName)),
            RESULT.ERROR_ITEM_DUPLICATE, RESULT.ERROR_INVALID_PARAM);
        if (ack.Succeed())
        {
            Log($"NewPlayerName:{Account?.PlayerName}, Recommend New Name:{ack.recommendNewName}");
            new ZentorEventPlayerRenameArgs().SendEvent();
        }

        return ack;
    }

    /// <summary>Asks for a promotion to the next rank.</summary>
    public async Task<NetCommissionUpgradeAck> CommissionUpgrade()
    {
        NetCommissionUpgradeAck ack = await Try(() => Lobby.CommissionUpgrade(new NetCommissionUpgrade(GetHeader())));
        if (ack.Succeed())
        {
            SendResourceEvents();
            new ZentorEventCommissionChangedArgs().SendEvent();
        }

        return ack;
    }

    public async Task<NetAchievementReceiveRewardAck> AchievementReward(long _achievementID)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetAchievementReceiveRewardAck ack =
            await Try(() => Lobby.AchievementReward(new NetAchievementReceiveReward(GetHeader(), _achievementID)));
        if (ack.Succeed())
            QVAnalytics.LogResourceFlow(rcType: ResourceCollect.Achievement);
        return ack;
    }

    /// <param name="_IsGetNewbieReward">True for the rewards of new players, false for those that repeat.</param>
    public Task<NetGetLoginRewardAck> GetLoginReward(bool _IsGetNewbieReward)
    {
        Log($"GetLoginReward , AccountID: {_AccountID} ");
        return Trade(
            () => Lobby.GetLoginReward(new NetGetLoginReward(GetHeader(), _IsGetNewbieReward)),
            CurrencyCollect.Daily_Login_Reward, rcType: ResourceCollect.Daily_Login_Reward);
    }

    /// <summary>Saves a value with the account, so that all its devices have it. Afterwards it is in <see cref="Account.Prefs"/>.</summary>
    public async Task<NetSetPrefsAck> SetPrefs(string _Key, string _Value)
    {
        NetSetPrefsAck ack = await Try(() => Lobby.SetPrefs(new NetSetPrefs(GetHeader(), _Key, _Value)));
        if (ack.Succeed())
            Log($"SetPrefs: {_Key} = {_Value}");
        return ack;
    }

    public async Task<NetSystemUnlockSetAck> SetSystemUnlocked(long id)
    {
        NetSystemUnlockSetAck ack = await Try(() => Lobby.SystemUnlockSet(new NetSystemUnlockSet(GetHeader(), id)));
        if (ack.Succeed())
            Log($"SetSystemUnlocked: {id}");
        return ack;
    }

    public Task<NetClearServerNotifyAck> ClearServerNotify(EClearServerNotifyType type, int flag)
    {
        Log($"ClearServerNotify , type={type} , flag={flag}");
        return Try(() => Lobby.ClearServerNotify(new NetClearServerNotify(GetHeader(), type, flag)));
    }

    /// <summary>
    /// Sends a request that spends or grants something. After a success it sends the resource events and then the request's own, and logs
    /// the difference for the analytics.
    /// </summary>
    private async Task<T> Trade<T>(
        Func<Task<T>> act, CurrencyCollect ccType = 0, CurrencyUse cuType = 0,
        ResourceCollect rcType = 0, ResourceUse ruType = 0, params GameEventArgs[] events)
        where T : struct, IZentorNetworkResult
    {
        QVAnalytics.MakeAccountSnapshot();
        T ack = await Try(act);
        if (ack.Succeed())
        {
            SendResourceEvents();
            foreach (GameEventArgs own in events)
                own.SendEvent();
            QVAnalytics.LogResourceFlow(ccType, cuType, rcType, ruType);
        }

        return ack;
    }

    /// <summary>Sends the events for changed resources, which most requests need before their own.</summary>
    private static void SendResourceEvents()
    {
        new ZentorEventResourceChangedArgs().SendEvent();
        new ZentorEventItemEntityChangedArgs().SendEvent();
    }
}
