namespace Zentor.Networking;

/// <summary>The calls of the lobby server.</summary>
public sealed partial class ZentorClient(Channel caller) : ClientBase(caller), IZentorClient
{
    public Task<NetPong> Ping(NetPing value) => Call(1000, _marshal_3e8, value, _completionStrm_3e9);

    public Task<NetGetServerTimestampAck> GetServerTimestamp(NetGetServerTimestamp value) => Call(281, _marshal_119, value, _completionStrm_11a);

    public Task<NetLoginAck> GameLogin(NetLogin value) => Call(101, _marshal_65, value, _completionStrm_66);

    public Task<NetGetPlayerInfoAck> GetPlayerInfo(NetGetPlayerInfo value) => Call(201, _marshal_c9, value, _completionStrm_ca);

    public IAsyncStreamReader<NetGetPlayerInfoAck> GetPlayerInfoStreaming() => _completionStrm_ca.ReadAsyncStream();

    public Task<NetGetPlayerUpdateAck> GetPlayerUpdate(NetGetPlayerUpdate value) => Call(203, _marshal_cb, value, _completionStrm_cc);

    public Task<NetStageEnterAck> StageEnter(NetStageEnter value) => Call(205, _marshal_cd, value, _completionStrm_ce);

    public Task<NetPlayerChangeNameAck> PlayerChangeName(NetPlayerChangeName value) => Call(209, _marshal_d1, value, _completionStrm_d2);

    public Task<NetStageResultAck> StageResult(NetStageResult value) => Call(207, _marshal_cf, value, _completionStrm_d0);

    public Task<NetFleetChangeAck> FleetChange(NetFleetChange value) => Call(211, _marshal_d3, value, _completionStrm_d4);

    public Task<NetWingmanSkillUpgradeAck> WingmanSkillUpgrade(NetWingmanSkillUpgrade value) => Call(213, _marshal_d5, value, _completionStrm_d6);

    public Task<NetAirplaneEquipUpgradeAck> AirplaneEquipUpgrade(NetAirplaneEquipUpgrade value) => Call(215, _marshal_d7, value, _completionStrm_d8);

    public Task<NetPropertyPointUseAck> PropertyPointUse(NetPropertyPointUse value) => Call(217, _marshal_d9, value, _completionStrm_da);

    public Task<NetSpecialEquipmentUpgradeAck> SpecialEquipmentUpgrade(NetSpecialEquipmentUpgrade value) => Call(219, _marshal_db, value, _completionStrm_dc);

    public Task<NetAirplaneSellingAck> SellingAirplane(NetAirplaneSelling value) => Call(221, _marshal_dd, value, _completionStrm_de);

    public Task<NetAirplaneDecomposeAck> DecomposeAirplane(NetAirplaneDecompose value) => Call(223, _marshal_df, value, _completionStrm_e0);

    public Task<NetMailCountAck> MailCount(NetMailCount value) => Call(601, _marshal_259, value, _completionStrm_25a);

    public Task<NetMailListAck> MailList(NetMailList value) => Call(603, _marshal_25b, value, _completionStrm_25c);

    public Task<NetReceiveMailAck> ReceiveMail(NetReceiveMail value) => Call(605, _marshal_25d, value, _completionStrm_25e);

    public Task<NetBarWingmanListAck> BarWingmanList(NetBarWingmanList value) => Call(225, _marshal_e1, value, _completionStrm_e2);

    public Task<NetBarGiveSTUAck> BarGiveSTU(NetBarGiveSTU value) => Call(227, _marshal_e3, value, _completionStrm_e4);

    public Task<NetGetLoginRewardAck> GetLoginReward(NetGetLoginReward value) => Call(229, _marshal_e5, value, _completionStrm_e6);

    public Task<NetStageStatusAck> StageStatus(NetStageStatus value) => Call(231, _marshal_e7, value, _completionStrm_e8);

    public Task<NetBarFreeShotCoolDownAck> BarFreeShotCoolDown(NetBarFreeShotCoolDown value) => Call(233, _marshal_e9, value, _completionStrm_ea);

    public Task<NetBarFreeShotGetAck> BarFreeShotGet(NetBarFreeShotGet value) => Call(235, _marshal_eb, value, _completionStrm_ec);

    public Task<NetWingmanGiveExpAck> WingmanGiveExp(NetWingmanGiveExp value) => Call(237, _marshal_ed, value, _completionStrm_ee);

    public Task<NetWingmanStarUpgradeAck> WingmanStarUpgrade(NetWingmanStarUpgrade value) => Call(309, _marshal_135, value, _completionStrm_136);

    public Task<NetSkillUpgradeAck> SkillUpgrade(NetSkillUpgrade value) => Call(239, _marshal_ef, value, _completionStrm_f0);

    public Task<NetHelmetWareAck> HelmetWare(NetHelmetWare value) => Call(241, _marshal_f1, value, _completionStrm_f2);

    public Task<NetAchievementReceiveRewardAck> AchievementReward(NetAchievementReceiveReward value) => Call(279, _marshal_117, value, _completionStrm_118);

    public Task<NetSynthesisAck> Synthesis(NetSynthesis value) => Call(243, _marshal_f3, value, _completionStrm_f4);

    public Task<NetCommissionUpgradeAck> CommissionUpgrade(NetCommissionUpgrade value) => Call(245, _marshal_f5, value, _completionStrm_f6);

    public Task<NetBindSocialAck> BindSocialId(NetBindSocial value) => Call(247, _marshal_f7, value, _completionStrm_f8);

    public Task<NetGetPlayerViewAck> GetPlayerView(NetGetPlayerView value) => Call(251, _marshal_fb, value, _completionStrm_fc);

    public Task<NetItemSellingAck> ItemSelling(NetItemSelling value) => Call(253, _marshal_fd, value, _completionStrm_fe);

    public Task<NetAirplaneBuyAck> AirplaneBuy(NetAirplaneBuy value) => Call(255, _marshal_ff, value, _completionStrm_100);

    public Task<NetAirplaneSlotInAck> AirplaneSlotIn(NetAirplaneSlotIn value) => Call(257, _marshal_101, value, _completionStrm_102);

    public Task<NetAirplaneSlotOutAck> AirplaneSlotOut(NetAirplaneSlotOut value) => Call(261, _marshal_105, value, _completionStrm_106);

    public Task<NetOpenActivitiesAck> OpenActivities(NetOpenActivities value) => Call(259, _marshal_103, value, _completionStrm_104);

    public Task<NetOpenADsAck> OpenADs(NetOpenADs value) => Call(313, _marshal_139, value, _completionStrm_13a);

    public Task<NetOpenPromotionAck> GetOpenPromotion(NetOpenPromotion value) => Call(315, _marshal_13b, value, _completionStrm_13c);

    public Task<NetLeaderboardGetAck> GetLeaderboard(NetLeaderboardGet value) => Call(265, _marshal_109, value, _completionStrm_10a);

    public Task<NetBattleItemUpgradeAck> BattleItemUpgrade(NetBattleItemUpgrade value) => Call(267, _marshal_10b, value, _completionStrm_10c);

    public Task<NetStageContinueAck> StageContinue(NetStageContinue value) => Call(269, _marshal_10d, value, _completionStrm_10e);

    public Task<NetLeaderboardGetRewardAck> LeaderboardGetReward(NetLeaderboardGetReward value) => Call(271, _marshal_10f, value, _completionStrm_110);

    public Task<NetLeaderboardGetRewardListAck> LeaderboardGetRewardList(NetLeaderboardGetRewardList value) => Call(273, _marshal_111, value, _completionStrm_112);

    public Task<NetSetTutorialStepsAck> SetTutorialSteps(NetSetTutorialSteps value) => Call(275, _marshal_113, value, _completionStrm_114);

    public Task<NetGetAD_RewardAck> GetAD_Reward(NetGetAD_Reward value) => Call(277, _marshal_115, value, _completionStrm_116);

    public Task<NetGetShopsAck> GetShops(NetGetShops value) => Call(617, _marshal_269, value, _completionStrm_26a);

    public Task<NetBuyShopItemAck> BuyShopItem(NetBuyShopItem value) => Call(615, _marshal_267, value, _completionStrm_268);

    public Task<NetObtainPassRewardsAck> ObtainPassRewards(NetObtainPassRewards value) => Call(621, _marshal_26d, value, _completionStrm_26e);

    public Task<NetGetAccPassInfoAck> GetAllPassInfo(NetGetAccPassInfo value) => Call(623, _marshal_26f, value, _completionStrm_270);

    public Task<NetGachaponAck> Gachapon(NetGachapon value) => Call(619, _marshal_26b, value, _completionStrm_26c);

    public Task<NetGachaInfoAck> GachaInfo(NetGachaInfo value) => Call(625, _marshal_271, value, _completionStrm_272);

    public Task<NetGetTutorialWingmanAck> GetTutorialWingman(NetGetTutorialWingman value) => Call(283, _marshal_11b, value, _completionStrm_11c);

    public Task<NetApplyAccountTransferAck> ApplyAccountTransfer(NetApplyAccountTransfer value) => Call(285, _marshal_11d, value, _completionStrm_11e);

    public Task<NetDoAccountTransferAck> DoAccountTransfer(NetDoAccountTransfer value) => Call(287, _marshal_11f, value, _completionStrm_120);

    public Task<NetSetPrefsAck> SetPrefs(NetSetPrefs value) => Call(289, _marshal_121, value, _completionStrm_122);

    public Task<NetSystemUnlockSetAck> SystemUnlockSet(NetSystemUnlockSet value) => Call(291, _marshal_123, value, _completionStrm_124);

    public Task<NetSeasonLvUpgradeAck> SeasonLvUpgrade(NetSeasonLvUpgrade value) => Call(293, _marshal_125, value, _completionStrm_126);

    public Task<NetAirplaneSkinBuyAck> AirplaneSkinBuy(NetAirplaneSkinBuy value) => Call(295, _marshal_127, value, _completionStrm_128);

    public Task<NetAirplaneSkinPaintAck> AirplaneSkinPaint(NetAirplaneSkinPaint value) => Call(297, _marshal_129, value, _completionStrm_12a);

    public Task<NetSeasonInfoAck> SeasonInfo(NetSeasonInfo value) => Call(501, _marshal_1f5, value, _completionStrm_1f6);

    public Task<NetGetMissionRewardAck> GetMissionReward(NetGetMissionReward value) => Call(503, _marshal_1f7, value, _completionStrm_1f8);

    public Task<NetDispatchMissionAck> GetDispatchMission(NetDispatchMission value) => Call(299, _marshal_12b, value, _completionStrm_12c);

    public Task<NetAcceptDispatchMissionAck> AcceptDispatchMission(NetAcceptDispatchMission value) => Call(301, _marshal_12d, value, _completionStrm_12e);

    public Task<NetDispatchRewardAck> GetDispatchReward(NetDispatchReward value) => Call(303, _marshal_12f, value, _completionStrm_130);

    public Task<NetDispatchRefreshAck> DispatchRefresh(NetDispatchRefresh value) => Call(305, _marshal_131, value, _completionStrm_132);

    public Task<NetPVPInfoAck> GetPVPInfo(NetPVPInfo value) => Call(531, _marshal_213, value, _completionStrm_214);

    public Task<NetGetPVPPlayerViewAck> GetPVPPlayerView(NetGetPVPPlayerView value) => Call(533, _marshal_215, value, _completionStrm_216);

    public Task<NetPVPFleetChangeAck> PVPFleetChange(NetPVPFleetChange value) => Call(535, _marshal_217, value, _completionStrm_218);

    public Task<NetPVPStageEnterAck> PVPStageEnter(NetPVPStageEnter value) => Call(537, _marshal_219, value, _completionStrm_21a);

    public Task<NetPVPStageResultAck> PVPStageResult(NetPVPStageResult value) => Call(539, _marshal_21b, value, _completionStrm_21c);

    public Task<NetPVPStarRewardAck> PVPStarReward(NetPVPStarReward value) => Call(543, _marshal_21f, value, _completionStrm_220);

    public Task<NetPVPDailyRewardAck> PVPDailyReward(NetPVPDailyReward value) => Call(545, _marshal_221, value, _completionStrm_222);

    public Task<NetPVPRankRewardAck> PVPRankReward(NetPVPRankReward value) => Call(541, _marshal_21d, value, _completionStrm_21e);

    public Task<NetPVPExpiredRewardAck> PVPExpiredReward(NetPVPExpiredReward value) => Call(547, _marshal_223, value, _completionStrm_224);

    public Task<NetTutorialChestAck> GetTutorialChest(NetTutorialChest value) => Call(307, _marshal_133, value, _completionStrm_134);

    public Task<NetClearServerNotifyAck> ClearServerNotify(NetClearServerNotify value) => Call(628, _marshal_274, value, _completionStrm_275);

    public Task<NetStageExpressAck> StageExpress(NetStageExpress value) => Call(311, _marshal_137, value, _completionStrm_138);
}
