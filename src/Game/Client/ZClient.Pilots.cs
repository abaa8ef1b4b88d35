using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyUse = Zentor.Game.Platform.QVAnalytics.CurrencyUseSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;
using ResourceUse = Zentor.Game.Platform.QVAnalytics.ResourceUseSourceType;

namespace Zentor.Game.Client;

// The bar, where pilots are met, and the training of pilots and of the leader.
public sealed partial class ZClient
{
    public async Task<NetBarWingmanListAck> BarWingmanList(EBarWingmanListType _type)
    {
        Log($"BarWingmanList , AccountID: {_AccountID} ");
        NetBarWingmanListAck ack = await Try(() => Lobby.BarWingmanList(new NetBarWingmanList(GetHeader(), _type)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            new ZentorEventArgs(EGameEvent.BAR_PILOT_UPDATED).SendEvent();
        }

        return ack;
    }

    /// <summary>Gives a drink or a present to a pilot.</summary>
    public async Task<NetBarGiveSTUAck> BarGiveSTU(CoreID wingman, CoreID item)
    {
        Log($"BarGiveSTU , AccountID: {_AccountID} ");
        QVAnalytics.MakeAccountSnapshot();
        NetBarGiveSTUAck ack = await Try(() => Lobby.BarGiveSTU(new NetBarGiveSTU(GetHeader(), wingman, item)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            new ZentorEventBarSTUGaveArgs().SendEvent();
            // A present is one of the player's objects, and those have numbers below 1; a drink goes by its design id.
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Buy_Drinks, ruType: item.ID < 1 ? ResourceUse.Use_On_Wingman : ResourceUse.Buy_Drinks);
        }

        return ack;
    }

    public Task<NetBarFreeShotCoolDownAck> BarFreeShotCoolDown()
    {
        Log($"BarFreeShotCoolDown , AccountID: {_AccountID} ");
        return Try(() => Lobby.BarFreeShotCoolDown(new NetBarFreeShotCoolDown(GetHeader())));
    }

    public async Task<NetBarFreeShotGetAck> BarFreeShotGet()
    {
        QVAnalytics.MakeAccountSnapshot();
        Log($"BarFreeShotGet , AccountID: {_AccountID} ");
        NetBarFreeShotGetAck ack = await Try(() => Lobby.BarFreeShotGet(new NetBarFreeShotGet(GetHeader())));
        if (ack.Succeed())
        {
            SendResourceEvents();
            new ZentorEventBarFreeTicketReceivedArgs().SendEvent();
            QVAnalytics.LogResourceFlow(rcType: ResourceCollect.Free_Drink_Vouchers);
        }

        return ack;
    }

    /// <summary>Puts training points on the leader's three properties.</summary>
    public async Task<NetPropertyPointUseAck> PropertyPointUse(int pointUse1, int pointUse2, int pointUse3)
    {
        QVAnalytics.MakeAccountSnapshot();
        Log($"PropertyPointUse , PointUse 1: {pointUse1}, 2: {pointUse2}, 3: {pointUse3} ");
        NetPropertyPointUseAck ack = await Try(() => Lobby.PropertyPointUse(new NetPropertyPointUse(GetHeader(), pointUse1, pointUse2, pointUse3)));
        if (ack.Succeed())
            QVAnalytics.LogResourceFlow(ruType: ResourceUse.Property_Assign);
        return ack;
    }

    public async Task<NetWingmanGiveExpAck> WingmanGiveExp(long PilotID, IReadOnlyList<RewardItem> UseBooks)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetWingmanGiveExpAck ack = await Try(() => Lobby.WingmanGiveExp(new NetWingmanGiveExp(GetHeader(), PilotID, [.. UseBooks])));
        if (ack.Succeed())
        {
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Upgrade_Wingman_Skill, ruType: ResourceUse.Use_On_Wingman);
        }

        return ack;
    }

    public async Task<NetWingmanSkillUpgradeAck> WingmanSkillUpgrade(long PilotID, int skillIndex)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetWingmanSkillUpgradeAck ack = await Try(() => Lobby.WingmanSkillUpgrade(new NetWingmanSkillUpgrade(GetHeader(), PilotID, skillIndex)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            new ZentorEventPilotSkillUpgradedArgs().SendEvent();
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Upgrade_Wingman_Skill, ruType: ResourceUse.Use_On_Wingman);
        }

        return ack;
    }

    /// <summary>One of the leader's skills.</summary>
    public async Task<NetSkillUpgradeAck> SkillUpgrade(long _skillID)
    {
        QVAnalytics.MakeAccountSnapshot();
        Log($"SkillUpgrade , _skillID: {_skillID}");
        NetSkillUpgradeAck ack = await Try(() => Lobby.SkillUpgrade(new NetSkillUpgrade(GetHeader(), _skillID)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Upgrade_Player_Skill);
        }

        return ack;
    }

    public async Task<NetWingmanStarUpgradeAck> WingmanStarUpgrade(long _weID)
    {
        Log($"WingmanStarUpgrade , wingman entity: {_weID}");
        NetWingmanStarUpgradeAck ack = await Try(() => Lobby.WingmanStarUpgrade(new NetWingmanStarUpgrade(GetHeader(), _weID)));
        if (ack.Succeed())
            SendResourceEvents();
        return ack;
    }
}
