/*
 * Gives the lobby server's calls as typed methods: each names a request type and its ack type, and
 * Call of ClientBase does the work and returns a task for the ack. The class has no fields of its
 * own and hands the Channel straight to the base, so sending and matching are settled there.
 * GetPlayerInfoStreaming stands apart, since it takes no request and only reads acks of a type
 * that GetPlayerInfo also asks for. An ack that implements IZentorNetworkResult carries the
 * server's outcome in Result.
 */
namespace Zentor.Networking;

/// <summary>The calls of the lobby server.</summary>
public sealed class ZentorClient(Channel caller) : ClientBase(caller), IZentorClient
{
    /// <summary>
    /// Neither NetPing nor NetPong has a field, so the finished task tells only that an answer
    /// came. There is no Result to check.
    /// </summary>
    public Task<NetPong> Ping(NetPing value) => Call<NetPing, NetPong>(value);
    /// <summary>
    /// The request is empty, and the ack has no field for a time of its own: a NetResult is all it
    /// brings.
    /// </summary>
    public Task<NetGetServerTimestampAck> GetServerTimestamp(NetGetServerTimestamp value) =>
        Call<NetGetServerTimestamp, NetGetServerTimestampAck>(value);
    /// <summary>
    /// Sends NetLogin, in spite of the method's name. The ack brings AccId, TTL and TransferCode,
    /// the three values that NetGetPlayerInfo takes besides its header, so a login supplies what
    /// GetPlayerInfo needs.
    /// </summary>
    public Task<NetLoginAck> GameLogin(NetLogin value) => Call<NetLogin, NetLoginAck>(value);
    /// <summary>
    /// The task gives a single ack, though the server may split the state over several. A state in
    /// three parts comes as two acks with ERROR_WAIT_FOR_MORE and a last one without it; whoever
    /// reads only this task has the first part at most.
    /// </summary>
    public Task<NetGetPlayerInfoAck> GetPlayerInfo(NetGetPlayerInfo value) => Call<NetGetPlayerInfo, NetGetPlayerInfoAck>(value);
    /// <summary>
    /// Sends nothing: it opens a reader on the answers of this ack type, so the request has to go
    /// out by another call. A TaskCompletionStream gives each answer to one reader, so an ack taken
    /// by a GetPlayerInfo call doesn't show up here as well. No token is passed, so the caller
    /// can't cancel the reader through one. A method without a parameter also falls outside the
    /// filter of ServiceCall.All, which takes those with exactly one.
    /// </summary>
    public IAsyncStreamReader<NetGetPlayerInfoAck> GetPlayerInfoStreaming() => AnswersOf<NetGetPlayerInfoAck>().ReadAsyncStream();
    /// <summary>
    /// Needs just the AccId besides the header, without the TTL and TransferCode that GetPlayerInfo
    /// takes.
    /// </summary>
    public Task<NetGetPlayerUpdateAck> GetPlayerUpdate(NetGetPlayerUpdate value) => Call<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(value);
    public Task<NetStageEnterAck> StageEnter(NetStageEnter value) => Call<NetStageEnter, NetStageEnterAck>(value);
    /// <summary>
    /// The ack has room for another name, recommendNewName, which a caller can offer to the player.
    /// </summary>
    public Task<NetPlayerChangeNameAck> PlayerChangeName(NetPlayerChangeName value) =>
        Call<NetPlayerChangeName, NetPlayerChangeNameAck>(value);
    public Task<NetStageResultAck> StageResult(NetStageResult value) => Call<NetStageResult, NetStageResultAck>(value);
    public Task<NetFleetChangeAck> FleetChange(NetFleetChange value) => Call<NetFleetChange, NetFleetChangeAck>(value);
    public Task<NetWingmanSkillUpgradeAck> WingmanSkillUpgrade(NetWingmanSkillUpgrade value) =>
        Call<NetWingmanSkillUpgrade, NetWingmanSkillUpgradeAck>(value);
    /// <summary>
    /// One call is about one part of one airplane: EquipType names the part, 0 to 5, and
    /// UpgradeMode chooses between Pay and CD.
    /// </summary>
    public Task<NetAirplaneEquipUpgradeAck> AirplaneEquipUpgrade(NetAirplaneEquipUpgrade value) =>
        Call<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(value);
    /// <summary>
    /// The three amounts go in one request and share one result, so the caller can't learn of them
    /// one by one.
    /// </summary>
    public Task<NetPropertyPointUseAck> PropertyPointUse(NetPropertyPointUse value) =>
        Call<NetPropertyPointUse, NetPropertyPointUseAck>(value);
    public Task<NetSpecialEquipmentUpgradeAck> SpecialEquipmentUpgrade(NetSpecialEquipmentUpgrade value) =>
        Call<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>(value);
    /// <summary>
    /// Takes a list, so several airplanes go in one call with one result. The ack gives the sum in
    /// TotalSellingPrice, not a price for each airplane.
    /// </summary>
    public Task<NetAirplaneSellingAck> SellingAirplane(NetAirplaneSelling value) => Call<NetAirplaneSelling, NetAirplaneSellingAck>(value);
    /// <summary>
    /// Takes the same kind of list as SellingAirplane, but the ack brings items in DecomposeReward
    /// instead of a price.
    /// </summary>
    public Task<NetAirplaneDecomposeAck> DecomposeAirplane(NetAirplaneDecompose value) =>
        Call<NetAirplaneDecompose, NetAirplaneDecomposeAck>(value);
    public Task<NetMailCountAck> MailCount(NetMailCount value) => Call<NetMailCount, NetMailCountAck>(value);
    public Task<NetMailListAck> MailList(NetMailList value) => Call<NetMailList, NetMailListAck>(value);
    public Task<NetReceiveMailAck> ReceiveMail(NetReceiveMail value) => Call<NetReceiveMail, NetReceiveMailAck>(value);
    public Task<NetBarWingmanListAck> BarWingmanList(NetBarWingmanList value) => Call<NetBarWingmanList, NetBarWingmanListAck>(value);
    public Task<NetBarGiveSTUAck> BarGiveSTU(NetBarGiveSTU value) => Call<NetBarGiveSTU, NetBarGiveSTUAck>(value);
    public Task<NetGetLoginRewardAck> GetLoginReward(NetGetLoginReward value) => Call<NetGetLoginReward, NetGetLoginRewardAck>(value);
    public Task<NetStageStatusAck> StageStatus(NetStageStatus value) => Call<NetStageStatus, NetStageStatusAck>(value);
    public Task<NetBarFreeShotCoolDownAck> BarFreeShotCoolDown(NetBarFreeShotCoolDown value) =>
        Call<NetBarFreeShotCoolDown, NetBarFreeShotCoolDownAck>(value);
    public Task<NetBarFreeShotGetAck> BarFreeShotGet(NetBarFreeShotGet value) => Call<NetBarFreeShotGet, NetBarFreeShotGetAck>(value);
    public Task<NetWingmanGiveExpAck> WingmanGiveExp(NetWingmanGiveExp value) => Call<NetWingmanGiveExp, NetWingmanGiveExpAck>(value);
    public Task<NetWingmanStarUpgradeAck> WingmanStarUpgrade(NetWingmanStarUpgrade value) =>
        Call<NetWingmanStarUpgrade, NetWingmanStarUpgradeAck>(value);
    public Task<NetSkillUpgradeAck> SkillUpgrade(NetSkillUpgrade value) => Call<NetSkillUpgrade, NetSkillUpgradeAck>(value);
    public Task<NetHelmetWareAck> HelmetWare(NetHelmetWare value) => Call<NetHelmetWare, NetHelmetWareAck>(value);
    /// <summary>
    /// The method's name leaves out the Receive of its message types. The items won come in Reward,
    /// beside the CoSync.
    /// </summary>
    public Task<NetAchievementReceiveRewardAck> AchievementReward(NetAchievementReceiveReward value) =>
        Call<NetAchievementReceiveReward, NetAchievementReceiveRewardAck>(value);
    /// <summary>
    /// The ack lists both sides of the exchange, Cost and Reward, so a caller can show them without
    /// comparing the state before and after.
    /// </summary>
    public Task<NetSynthesisAck> Synthesis(NetSynthesis value) => Call<NetSynthesis, NetSynthesisAck>(value);
    /// <summary>
    /// The request holds nothing but the header, so the caller has no target or amount to choose.
    /// </summary>
    public Task<NetCommissionUpgradeAck> CommissionUpgrade(NetCommissionUpgrade value) =>
        Call<NetCommissionUpgrade, NetCommissionUpgradeAck>(value);
    /// <summary>
    /// Also the way to unbind: with ForceBind 2 the same request takes the link away, and no other
    /// method here does that.
    /// </summary>
    public Task<NetBindSocialAck> BindSocialId(NetBindSocial value) => Call<NetBindSocial, NetBindSocialAck>(value);
    public Task<NetGetPlayerViewAck> GetPlayerView(NetGetPlayerView value) => Call<NetGetPlayerView, NetGetPlayerViewAck>(value);
    public Task<NetItemSellingAck> ItemSelling(NetItemSelling value) => Call<NetItemSelling, NetItemSellingAck>(value);
    /// <summary>
    /// The request names an AirplaneID, the ack an AirplaneEntityID. AirplaneSlotIn,
    /// AirplaneSlotOut and AirplaneSkinPaint take the second, so keep the ack's id for them and
    /// don't pass the one that was bought by.
    /// </summary>
    public Task<NetAirplaneBuyAck> AirplaneBuy(NetAirplaneBuy value) => Call<NetAirplaneBuy, NetAirplaneBuyAck>(value);
    /// <summary>
    /// Names the item to put in by ItemUse, and its place by EquipType and Lv.
    /// </summary>
    public Task<NetAirplaneSlotInAck> AirplaneSlotIn(NetAirplaneSlotIn value) => Call<NetAirplaneSlotIn, NetAirplaneSlotInAck>(value);
    /// <summary>
    /// No item is named here, unlike in AirplaneSlotIn: EquipType, Lv, rarity and Index together
    /// say what to take out.
    /// </summary>
    public Task<NetAirplaneSlotOutAck> AirplaneSlotOut(NetAirplaneSlotOut value) => Call<NetAirplaneSlotOut, NetAirplaneSlotOutAck>(value);
    public Task<NetOpenActivitiesAck> OpenActivities(NetOpenActivities value) => Call<NetOpenActivities, NetOpenActivitiesAck>(value);
    /// <summary>
    /// The ack has an ActivityInfoList as that of OpenActivities does, and adds the ADInfoList.
    /// </summary>
    public Task<NetOpenADsAck> OpenADs(NetOpenADs value) => Call<NetOpenADs, NetOpenADsAck>(value);
    /// <summary>
    /// Both lists of the ack are grouped by Type, so a caller looks up a queried type in
    /// PromotionList and in AccountCount separately.
    /// </summary>
    public Task<NetOpenPromotionAck> GetOpenPromotion(NetOpenPromotion value) => Call<NetOpenPromotion, NetOpenPromotionAck>(value);
    public Task<NetLeaderboardGetAck> GetLeaderboard(NetLeaderboardGet value) => Call<NetLeaderboardGet, NetLeaderboardGetAck>(value);
    public Task<NetBattleItemUpgradeAck> BattleItemUpgrade(NetBattleItemUpgrade value) =>
        Call<NetBattleItemUpgrade, NetBattleItemUpgradeAck>(value);
    public Task<NetStageContinueAck> StageContinue(NetStageContinue value) => Call<NetStageContinue, NetStageContinueAck>(value);
    public Task<NetLeaderboardGetRewardAck> LeaderboardGetReward(NetLeaderboardGetReward value) =>
        Call<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>(value);
    public Task<NetLeaderboardGetRewardListAck> LeaderboardGetRewardList(NetLeaderboardGetRewardList value) =>
        Call<NetLeaderboardGetRewardList, NetLeaderboardGetRewardListAck>(value);
    public Task<NetSetTutorialStepsAck> SetTutorialSteps(NetSetTutorialSteps value) =>
        Call<NetSetTutorialSteps, NetSetTutorialStepsAck>(value);
    public Task<NetGetAD_RewardAck> GetAD_Reward(NetGetAD_Reward value) => Call<NetGetAD_Reward, NetGetAD_RewardAck>(value);
    public Task<NetGetShopsAck> GetShops(NetGetShops value) => Call<NetGetShops, NetGetShopsAck>(value);
    public Task<NetBuyShopItemAck> BuyShopItem(NetBuyShopItem value) => Call<NetBuyShopItem, NetBuyShopItemAck>(value);
    public Task<NetObtainPassRewardsAck> ObtainPassRewards(NetObtainPassRewards value) =>
        Call<NetObtainPassRewards, NetObtainPassRewardsAck>(value);
    /// <summary>
    /// The method says All where its message types say Acc. A ServiceCall takes its Name from the
    /// method and its ids from the message types, so the two spellings needn't agree.
    /// </summary>
    public Task<NetGetAccPassInfoAck> GetAllPassInfo(NetGetAccPassInfo value) => Call<NetGetAccPassInfo, NetGetAccPassInfoAck>(value);
    public Task<NetGachaponAck> Gachapon(NetGachapon value) => Call<NetGachapon, NetGachaponAck>(value);
    public Task<NetGachaInfoAck> GachaInfo(NetGachaInfo value) => Call<NetGachaInfo, NetGachaInfoAck>(value);
    public Task<NetGetTutorialWingmanAck> GetTutorialWingman(NetGetTutorialWingman value) =>
        Call<NetGetTutorialWingman, NetGetTutorialWingmanAck>(value);
    /// <summary>
    /// First half of a transfer: the ack brings a TransferCode with its RemainingSec. The code
    /// comes as bytes, whereas DoAccountTransfer takes a string, so it can't be passed on as it is.
    /// </summary>
    public Task<NetApplyAccountTransferAck> ApplyAccountTransfer(NetApplyAccountTransfer value) =>
        Call<NetApplyAccountTransfer, NetApplyAccountTransferAck>(value);
    /// <summary>
    /// Second half of a transfer: the Code goes out, and the ack answers with NewAccid and
    /// AccountData.
    /// </summary>
    public Task<NetDoAccountTransferAck> DoAccountTransfer(NetDoAccountTransfer value) =>
        Call<NetDoAccountTransfer, NetDoAccountTransferAck>(value);
    /// <summary>
    /// Carries one key and one value, so several preferences need several calls.
    /// </summary>
    public Task<NetSetPrefsAck> SetPrefs(NetSetPrefs value) => Call<NetSetPrefs, NetSetPrefsAck>(value);
    public Task<NetSystemUnlockSetAck> SystemUnlockSet(NetSystemUnlockSet value) => Call<NetSystemUnlockSet, NetSystemUnlockSetAck>(value);
    public Task<NetSeasonLvUpgradeAck> SeasonLvUpgrade(NetSeasonLvUpgrade value) => Call<NetSeasonLvUpgrade, NetSeasonLvUpgradeAck>(value);
    public Task<NetAirplaneSkinBuyAck> AirplaneSkinBuy(NetAirplaneSkinBuy value) => Call<NetAirplaneSkinBuy, NetAirplaneSkinBuyAck>(value);
    public Task<NetAirplaneSkinPaintAck> AirplaneSkinPaint(NetAirplaneSkinPaint value) =>
        Call<NetAirplaneSkinPaint, NetAirplaneSkinPaintAck>(value);
    public Task<NetSeasonInfoAck> SeasonInfo(NetSeasonInfo value) => Call<NetSeasonInfo, NetSeasonInfoAck>(value);
    public Task<NetGetMissionRewardAck> GetMissionReward(NetGetMissionReward value) =>
        Call<NetGetMissionReward, NetGetMissionRewardAck>(value);
    public Task<NetDispatchMissionAck> GetDispatchMission(NetDispatchMission value) =>
        Call<NetDispatchMission, NetDispatchMissionAck>(value);
    /// <summary>
    /// The two lists run side by side: WingmanList[0] is the pilot at the place of AirplaneList[0].
    /// Sorting or filtering one of them alone would put pilots in the wrong places.
    /// </summary>
    public Task<NetAcceptDispatchMissionAck> AcceptDispatchMission(NetAcceptDispatchMission value) =>
        Call<NetAcceptDispatchMission, NetAcceptDispatchMissionAck>(value);
    public Task<NetDispatchRewardAck> GetDispatchReward(NetDispatchReward value) => Call<NetDispatchReward, NetDispatchRewardAck>(value);
    /// <summary>
    /// The ack has no Infos, so the new offer can be found only in its CoSync or by another
    /// GetDispatchMission.
    /// </summary>
    public Task<NetDispatchRefreshAck> DispatchRefresh(NetDispatchRefresh value) => Call<NetDispatchRefresh, NetDispatchRefreshAck>(value);
    public Task<NetPVPInfoAck> GetPVPInfo(NetPVPInfo value) => Call<NetPVPInfo, NetPVPInfoAck>(value);
    public Task<NetGetPVPPlayerViewAck> GetPVPPlayerView(NetGetPVPPlayerView value) =>
        Call<NetGetPVPPlayerView, NetGetPVPPlayerViewAck>(value);
    /// <summary>
    /// Has message types of its own, apart from those of FleetChange, so the answers to the two
    /// calls can't be taken for each other.
    /// </summary>
    public Task<NetPVPFleetChangeAck> PVPFleetChange(NetPVPFleetChange value) => Call<NetPVPFleetChange, NetPVPFleetChangeAck>(value);
    public Task<NetPVPStageEnterAck> PVPStageEnter(NetPVPStageEnter value) => Call<NetPVPStageEnter, NetPVPStageEnterAck>(value);
    public Task<NetPVPStageResultAck> PVPStageResult(NetPVPStageResult value) => Call<NetPVPStageResult, NetPVPStageResultAck>(value);
    public Task<NetPVPStarRewardAck> PVPStarReward(NetPVPStarReward value) => Call<NetPVPStarReward, NetPVPStarRewardAck>(value);
    public Task<NetPVPDailyRewardAck> PVPDailyReward(NetPVPDailyReward value) => Call<NetPVPDailyReward, NetPVPDailyRewardAck>(value);
    public Task<NetPVPRankRewardAck> PVPRankReward(NetPVPRankReward value) => Call<NetPVPRankReward, NetPVPRankRewardAck>(value);
    public Task<NetPVPExpiredRewardAck> PVPExpiredReward(NetPVPExpiredReward value) =>
        Call<NetPVPExpiredReward, NetPVPExpiredRewardAck>(value);
    public Task<NetTutorialChestAck> GetTutorialChest(NetTutorialChest value) => Call<NetTutorialChest, NetTutorialChestAck>(value);
    /// <summary>
    /// With ClearServerNotify_BIT the FlagIndex picks the flag to clear; with ClearServerNotify_ALL
    /// it has no part in the choice.
    /// </summary>
    public Task<NetClearServerNotifyAck> ClearServerNotify(NetClearServerNotify value) =>
        Call<NetClearServerNotify, NetClearServerNotifyAck>(value);
    public Task<NetStageExpressAck> StageExpress(NetStageExpress value) => Call<NetStageExpress, NetStageExpressAck>(value);
}
