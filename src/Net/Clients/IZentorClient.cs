/*
 * Pairs each request type with the type of its answer, so that callers await typed results instead
 * of handling frames. In a client that derives from ClientBase, Call sends the request under its
 * type's event id and then waits in the queue of the answer's type. Frames carry no call number:
 * the oldest waiting call takes the next answer of its type, so the order of answers matters.
 * Calls with different answer types don't hold each other up. A disconnect cancels the calls that
 * still wait.
 */
namespace Zentor.Networking;

/// <summary>The calls of the lobby server.</summary>
[ServiceClient]
public interface IZentorClient
{
    /// <summary>
    /// ClientBase.Call sends before it joins the queue of answers, so a send that throws, as
    /// without a connection, leaves no waiter behind to take a later NetPong. The exception comes
    /// from the call itself, not from its task.
    /// </summary>
    Task<NetPong> Ping(NetPing value);
    Task<NetGetServerTimestampAck> GetServerTimestamp(NetGetServerTimestamp value);
    Task<NetLoginAck> GameLogin(NetLogin value);
    /// <summary>
    /// The task yields only the first part. With an answer in three parts, two steps of the
    /// streaming reader take the second and third from the same queue. Read them all before calling
    /// this again, or the new call receives a leftover part; one step too many would take the first
    /// part of the next answer.
    /// </summary>
    Task<NetGetPlayerInfoAck> GetPlayerInfo(NetGetPlayerInfo value);

    /// <summary>
    /// Sends nothing: reads the further parts of the answer to <see cref="GetPlayerInfo"/>, which is too long for one frame.
    /// </summary>
    IAsyncStreamReader<NetGetPlayerInfoAck> GetPlayerInfoStreaming();

    Task<NetGetPlayerUpdateAck> GetPlayerUpdate(NetGetPlayerUpdate value);
    Task<NetStageEnterAck> StageEnter(NetStageEnter value);
    Task<NetPlayerChangeNameAck> PlayerChangeName(NetPlayerChangeName value);
    Task<NetStageResultAck> StageResult(NetStageResult value);
    Task<NetFleetChangeAck> FleetChange(NetFleetChange value);
    Task<NetWingmanSkillUpgradeAck> WingmanSkillUpgrade(NetWingmanSkillUpgrade value);
    Task<NetAirplaneEquipUpgradeAck> AirplaneEquipUpgrade(NetAirplaneEquipUpgrade value);
    Task<NetPropertyPointUseAck> PropertyPointUse(NetPropertyPointUse value);
    Task<NetSpecialEquipmentUpgradeAck> SpecialEquipmentUpgrade(NetSpecialEquipmentUpgrade value);
    /// <summary>
    /// The method's name doesn't travel, only the event id of NetAirplaneSelling does. Renaming the
    /// method leaves the frames as they are; changing its types doesn't.
    /// </summary>
    Task<NetAirplaneSellingAck> SellingAirplane(NetAirplaneSelling value);
    Task<NetAirplaneDecomposeAck> DecomposeAirplane(NetAirplaneDecompose value);
    Task<NetMailCountAck> MailCount(NetMailCount value);
    Task<NetMailListAck> MailList(NetMailList value);
    Task<NetReceiveMailAck> ReceiveMail(NetReceiveMail value);
    Task<NetBarWingmanListAck> BarWingmanList(NetBarWingmanList value);
    Task<NetBarGiveSTUAck> BarGiveSTU(NetBarGiveSTU value);
    Task<NetGetLoginRewardAck> GetLoginReward(NetGetLoginReward value);
    Task<NetStageStatusAck> StageStatus(NetStageStatus value);
    Task<NetBarFreeShotCoolDownAck> BarFreeShotCoolDown(NetBarFreeShotCoolDown value);
    Task<NetBarFreeShotGetAck> BarFreeShotGet(NetBarFreeShotGet value);
    Task<NetWingmanGiveExpAck> WingmanGiveExp(NetWingmanGiveExp value);
    Task<NetWingmanStarUpgradeAck> WingmanStarUpgrade(NetWingmanStarUpgrade value);
    Task<NetSkillUpgradeAck> SkillUpgrade(NetSkillUpgrade value);
    Task<NetHelmetWareAck> HelmetWare(NetHelmetWare value);
    Task<NetAchievementReceiveRewardAck> AchievementReward(NetAchievementReceiveReward value);
    Task<NetSynthesisAck> Synthesis(NetSynthesis value);
    Task<NetCommissionUpgradeAck> CommissionUpgrade(NetCommissionUpgrade value);
    Task<NetBindSocialAck> BindSocialId(NetBindSocial value);
    Task<NetGetPlayerViewAck> GetPlayerView(NetGetPlayerView value);
    Task<NetItemSellingAck> ItemSelling(NetItemSelling value);
    Task<NetAirplaneBuyAck> AirplaneBuy(NetAirplaneBuy value);
    Task<NetAirplaneSlotInAck> AirplaneSlotIn(NetAirplaneSlotIn value);
    Task<NetAirplaneSlotOutAck> AirplaneSlotOut(NetAirplaneSlotOut value);
    Task<NetOpenActivitiesAck> OpenActivities(NetOpenActivities value);
    Task<NetOpenADsAck> OpenADs(NetOpenADs value);
    Task<NetOpenPromotionAck> GetOpenPromotion(NetOpenPromotion value);
    /// <summary>
    /// Nothing compares an answer with its request: of two calls under way with different values,
    /// the earlier one gets the first answer.
    /// </summary>
    Task<NetLeaderboardGetAck> GetLeaderboard(NetLeaderboardGet value);
    Task<NetBattleItemUpgradeAck> BattleItemUpgrade(NetBattleItemUpgrade value);
    Task<NetStageContinueAck> StageContinue(NetStageContinue value);
    Task<NetLeaderboardGetRewardAck> LeaderboardGetReward(NetLeaderboardGetReward value);
    Task<NetLeaderboardGetRewardListAck> LeaderboardGetRewardList(NetLeaderboardGetRewardList value);
    Task<NetSetTutorialStepsAck> SetTutorialSteps(NetSetTutorialSteps value);
    Task<NetGetAD_RewardAck> GetAD_Reward(NetGetAD_Reward value);
    Task<NetGetShopsAck> GetShops(NetGetShops value);
    /// <summary>
    /// A cancelled task doesn't tell whether the server took the request, as its frame may have
    /// gone out before the connection ended.
    /// </summary>
    Task<NetBuyShopItemAck> BuyShopItem(NetBuyShopItem value);
    Task<NetObtainPassRewardsAck> ObtainPassRewards(NetObtainPassRewards value);
    Task<NetGetAccPassInfoAck> GetAllPassInfo(NetGetAccPassInfo value);
    Task<NetGachaponAck> Gachapon(NetGachapon value);
    Task<NetGachaInfoAck> GachaInfo(NetGachaInfo value);
    Task<NetGetTutorialWingmanAck> GetTutorialWingman(NetGetTutorialWingman value);
    Task<NetApplyAccountTransferAck> ApplyAccountTransfer(NetApplyAccountTransfer value);
    Task<NetDoAccountTransferAck> DoAccountTransfer(NetDoAccountTransfer value);
    Task<NetSetPrefsAck> SetPrefs(NetSetPrefs value);
    Task<NetSystemUnlockSetAck> SystemUnlockSet(NetSystemUnlockSet value);
    Task<NetSeasonLvUpgradeAck> SeasonLvUpgrade(NetSeasonLvUpgrade value);
    Task<NetAirplaneSkinBuyAck> AirplaneSkinBuy(NetAirplaneSkinBuy value);
    Task<NetAirplaneSkinPaintAck> AirplaneSkinPaint(NetAirplaneSkinPaint value);
    Task<NetSeasonInfoAck> SeasonInfo(NetSeasonInfo value);
    Task<NetGetMissionRewardAck> GetMissionReward(NetGetMissionReward value);
    Task<NetDispatchMissionAck> GetDispatchMission(NetDispatchMission value);
    Task<NetAcceptDispatchMissionAck> AcceptDispatchMission(NetAcceptDispatchMission value);
    Task<NetDispatchRewardAck> GetDispatchReward(NetDispatchReward value);
    Task<NetDispatchRefreshAck> DispatchRefresh(NetDispatchRefresh value);
    Task<NetPVPInfoAck> GetPVPInfo(NetPVPInfo value);
    Task<NetGetPVPPlayerViewAck> GetPVPPlayerView(NetGetPVPPlayerView value);
    Task<NetPVPFleetChangeAck> PVPFleetChange(NetPVPFleetChange value);
    Task<NetPVPStageEnterAck> PVPStageEnter(NetPVPStageEnter value);
    Task<NetPVPStageResultAck> PVPStageResult(NetPVPStageResult value);
    Task<NetPVPStarRewardAck> PVPStarReward(NetPVPStarReward value);
    Task<NetPVPDailyRewardAck> PVPDailyReward(NetPVPDailyReward value);
    Task<NetPVPRankRewardAck> PVPRankReward(NetPVPRankReward value);
    Task<NetPVPExpiredRewardAck> PVPExpiredReward(NetPVPExpiredReward value);
    Task<NetTutorialChestAck> GetTutorialChest(NetTutorialChest value);
    Task<NetClearServerNotifyAck> ClearServerNotify(NetClearServerNotify value);
    /// <summary>
    /// A call added here needs a request and an answer struct that both bear an event id, or the
    /// lookup in EventIdentifierAttribute.Of throws.
    /// </summary>
    Task<NetStageExpressAck> StageExpress(NetStageExpress value);
}
