using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyCollect = Zentor.Game.Platform.QVAnalytics.CurrencyCollectSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;

namespace Zentor.Game.Client;

// The account itself: name, rank, medals, daily rewards and what the server keeps for it.
public sealed partial class ZClient
{
    public async Task<NetPlayerChangeNameAck> PlayerChangeName(string newName)
    {
        Log($"Player Change Name AccountID: {_AccountID}, New Name: {newName}");
        NetPlayerChangeNameAck ack = await Try(() => Lobby.PlayerChangeName(new NetPlayerChangeName(GetHeader(), newName)));
        if (ack.Succeed())
        {
            Log($"NewPlayerName:{Account?.PlayerName}, Recommend New Name:{ack.recommendNewName}");
            new ZentorEventPlayerRenameArgs().SendEvent();
        }

        return ack;
    }

    /// <summary>Asks for the next rank.</summary>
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
        NetAchievementReceiveRewardAck ack = await Try(() => Lobby.AchievementReward(new NetAchievementReceiveReward(GetHeader(), _achievementID)));
        if (ack.Succeed())
            QVAnalytics.LogResourceFlow(rcType: ResourceCollect.Achievement);
        return ack;
    }

    /// <param name="_IsGetNewbieReward">The track for new players, or the one that repeats.</param>
    public async Task<NetGetLoginRewardAck> GetLoginReward(bool _IsGetNewbieReward)
    {
        QVAnalytics.MakeAccountSnapshot();
        Log($"GetLoginReward , AccountID: {_AccountID} ");
        NetGetLoginRewardAck ack = await Try(() => Lobby.GetLoginReward(new NetGetLoginReward(GetHeader(), _IsGetNewbieReward)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(CurrencyCollect.Daily_Login_Reward, rcType: ResourceCollect.Daily_Login_Reward);
        }

        return ack;
    }

    /// <summary>Keeps a value with the account, on all its machines. <see cref="Account.Prefs"/> has it afterwards.</summary>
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

    /// <summary>What most requests that spend or grant something tell everybody, before any event of their own.</summary>
    private static void SendResourceEvents()
    {
        new ZentorEventResourceChangedArgs().SendEvent();
        new ZentorEventItemEntityChangedArgs().SendEvent();
    }
}
