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
    public Task<NetBarGiveSTUAck> BarGiveSTU(CoreID wingman, CoreID item)
    {
        Log($"BarGiveSTU , AccountID: {_AccountID} ");
        // A present is identified by the number of the player's item, which is below 1, and a drink by its design id.
        return Trade(
            () => Lobby.BarGiveSTU(new NetBarGiveSTU(GetHeader(), wingman, item)),
            cuType: CurrencyUse.Buy_Drinks, ruType: item.ID < 1 ? ResourceUse.Use_On_Wingman : ResourceUse.Buy_Drinks,
            events: [new ZentorEventBarSTUGaveArgs()]);
    }

    public Task<NetBarFreeShotCoolDownAck> BarFreeShotCoolDown()
    {
        Log($"BarFreeShotCoolDown , AccountID: {_AccountID} ");
        return Try(() => Lobby.BarFreeShotCoolDown(new NetBarFreeShotCoolDown(GetHeader())));
    }

    public Task<NetBarFreeShotGetAck> BarFreeShotGet()
    {
        Log($"BarFreeShotGet , AccountID: {_AccountID} ");
        return Trade(
            () => Lobby.BarFreeShotGet(new NetBarFreeShotGet(GetHeader())),
            rcType: ResourceCollect.Free_Drink_Vouchers, events: [new ZentorEventBarFreeTicketReceivedArgs()]);
    }

    /// <summary>Spends training points on the leader's three properties.</summary>
    public async Task<NetPropertyPointUseAck> PropertyPointUse(int pointUse1, int pointUse2, int pointUse3)
    {
        QVAnalytics.MakeAccountSnapshot();
        Log($"PropertyPointUse , PointUse 1: {pointUse1}, 2: {pointUse2}, 3: {pointUse3} ");
        NetPropertyPointUseAck ack =
            await Try(() => Lobby.PropertyPointUse(new NetPropertyPointUse(GetHeader(), pointUse1, pointUse2, pointUse3)));
        if (ack.Succeed())
            QVAnalytics.LogResourceFlow(ruType: ResourceUse.Property_Assign);
        return ack;
    }

    public Task<NetWingmanGiveExpAck> WingmanGiveExp(long PilotID, IReadOnlyList<RewardItem> UseBooks) => Trade(
        () => Lobby.WingmanGiveExp(new NetWingmanGiveExp(GetHeader(), PilotID, [.. UseBooks])),
        cuType: CurrencyUse.Upgrade_Wingman_Skill, ruType: ResourceUse.Use_On_Wingman);

    public Task<NetWingmanSkillUpgradeAck> WingmanSkillUpgrade(long PilotID, int skillIndex) => Trade(
        () => Lobby.WingmanSkillUpgrade(new NetWingmanSkillUpgrade(GetHeader(), PilotID, skillIndex)),
        cuType: CurrencyUse.Upgrade_Wingman_Skill, ruType: ResourceUse.Use_On_Wingman, events: [new ZentorEventPilotSkillUpgradedArgs()]);

    /// <summary>Upgrades one of the leader's skills.</summary>
    public Task<NetSkillUpgradeAck> SkillUpgrade(long _skillID)
    {
        Log($"SkillUpgrade , _skillID: {_skillID}");
        return Trade(() => Lobby.SkillUpgrade(new NetSkillUpgrade(GetHeader(), _skillID)), cuType: CurrencyUse.Upgrade_Player_Skill);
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
