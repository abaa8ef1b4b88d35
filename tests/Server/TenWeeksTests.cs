/*
 * Plays one account against the game's servers through Play, whose clock is moved by hand between
 * visits. The test fills the account, then runs one list of steps at each visit; the steps look up
 * what is open and take it. Requests go mostly through Do, which demands success and compares the
 * holdings before and after; Take demands a reward as well, and Try lets foreseen refusals pass.
 * The order of steps matters: ClaimMissions comes after those that fly, buy and improve, and then
 * demands that no mission due by now is left.
 */
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Server.Tests;

/// <summary>
/// A rich player takes all that the lobby offers, for ten weeks. What is offered must be granted and come: whenever a day,
/// a week or a season turns, the second time as the first, and with everything owned.
/// </summary>
public sealed class TenWeeksTests : IDisposable
{
    /// <summary>
    /// Thirty waits of 49 hours and one of 192 make 1662 hours, a little over 69 days. The last
    /// visit falls 67 days after the first.
    /// </summary>
    private const int Visits = 31, Hour = 3600;
    private const long Badge = 50400001, OtherBadge = 50400002;

    /// <summary>Refusals that windows foresee: players see beforehand what is missing.</summary>
    private static readonly RESULT[] _notYet =
        [RESULT.ERROR_SHORT_OF_RESOURCE, RESULT.ERROR_NO_UNLOCK, RESULT.ERROR_RANK_DEFICIENT, RESULT.ERROR_MAX_LEVEL];

    // A drink counts ten times as much as usual, so that all pilots reach their last star.
    private readonly Play _play = new(design => design.GameConfigs.WineTacit = 100);
    /// <summary>
    /// In seconds. Set before the steps of a visit run, because ClaimMissions compares it with the
    /// time that the season has left.
    /// </summary>
    private int _untilNextVisit;

    private Account Account => _play.Account;

    private AllDataSheet Design => _play.Design;

    private NetHeader Header => _play.Header;

    /// <summary>
    /// The servers' time, not the computer's, for the messages of failed checks.
    /// </summary>
    private string Now => $"{_play.Clock.GetUtcNow():d MMMM, HH:mm}";

    private IEnumerable<AirplaneEntity> Aircraft => _play.All<AirplaneEntity>(Account.AirplaneBackpack);

    private IEnumerable<WingmanEntity> Pilots => _play.All<WingmanEntity>(Account.WingmanBackpack);

    /// <summary>
    /// Pilots with no star yet are in Pilots but not here, so they get no manuals and go on no
    /// errands. They can still earn their first star in TrainPilots.
    /// </summary>
    private IEnumerable<WingmanEntity> Crew => Pilots.Where(pilot => pilot.Star > 0);

    private IEnumerable<ItemEntity> Stacks => _play.All<ItemEntity>(Account.ItemBackpack);

    public void Dispose() => _play.Dispose();

    [Fact]
    public void All_that_is_offered_can_be_had_and_comes()
    {
        _play.Clock.PassDays(14); // to the first day of a season
        // Costs in these items are meant to stand in no step's way. What costs other things is
        // still checked with CanPay before it is asked for.
        foreach (long item in new[]
        {
            ZDefine.ITEM_COIN, ZDefine.ITEM_STONE, ZDefine.ITEM_ACTION_POINT, ZDefine.ITEM_RDRES_COMMON,
            ZDefine.ITEM_RDRES_RARE, ZDefine.ITEM_RDRES_EPIC, Design.GameConfigs.DirectWinToken, Badge, OtherBadge,
        })
        {
            _play.Servers.Patron.Give(_play.Player.AccountID, item, 100_000_000);
        }

        // Run in this order. ClaimMissions fails if a daily mission is left undone, so whatever a
        // mission may count has to stand before it.
        Action[] visit =
        [
            OpenCalendar, OpenLetters, WatchFilms, Buy, OpenParcels, TreatPilots, TrainPilots, SendCrews,
            Race, Fly, ImproveWorkshop, ImproveAircraft, ClaimMedals, ClaimBoards, ClaimMissions, ClaimPasses,
        ];
        for (int i = 0; i < Visits; i++)
        {
            // 49 hours are two days and one hour, so each visit comes an hour later in the day
            // than the one before. The wait of eight days follows the 28th visit, where i is 27.
            _untilNextVisit = i == Visits - 4 ? 8 * 24 * Hour : 49 * Hour; // at another hour each time, and once the season turns meanwhile
            Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(Header, _play.Player.AccountID));
            foreach (Action step in visit)
                step();
            _play.Clock.Pass(_untilNextVisit);
        }
    }

    private void OpenCalendar()
    {
        GameConfig config = Design.GameConfigs;
        // The number of rewards already received picks the next row: with none received it is the
        // calendar's first row, with three received the row three further on. The newbie calendar
        // ends after LoginRewardNewbieCount rewards; the repeating one has no such limit here.
        if (!Account.LoginRewardReceived)
            Open(config.LoginRewardRepeat + Account.LoginRewardCount, isNewbie: false);
        if (!Account.LoginRewardReceived_newbie && Account.LoginRewardCount_newbie < config.LoginRewardNewbieCount)
            Open(config.LoginRewardNewbie + Account.LoginRewardCount_newbie, isNewbie: true);

        void Open(long day, bool isNewbie)
        {
            // The row and the amount held are read before the request, because the request changes
            // both the count that led to the row and the holdings.
            LoginReward promised = Design.LoginRewards[day];
            int before = Held(promised.Item);
            Do<NetGetLoginReward, NetGetLoginRewardAck>(new(Header, isNewbie));
            // Exactly the promised amount, while the check in Do also accepts more.
            Assert.Equal(before + promised.ItemCount, Held(promised.Item));
        }
    }

    private void OpenLetters()
    {
        // All letters are opened with a single request, and with none there is no request, since
        // Take would fail for an answer without a reward.
        if (Do<NetMailList, NetMailListAck>(new(Header, _play.Player.AccountID, 0, 100, false)).Mails is { Length: > 0 } letters)
            Take<NetReceiveMail, NetReceiveMailAck>(new(Header, _play.Player.AccountID, [.. letters.Select(letter => letter.MailID)]));
    }

    private void WatchFilms()
    {
        // Ends only because each reward granted raises the account's count, which is read again in
        // each round.
        while (Account.ADRewardCount_AP < Design.GameConfigs.PowerADRestrict)
            Take<NetGetAD_Reward, NetGetAD_RewardAck>(new(Header, EADRewardType.AP));
    }

    private void Buy()
    {
        Take<NetSynthesis, NetSynthesisAck>(new(Header, ZDefine.ITEM_ENERGY_CHARGING_BY_STONE));
        // Offers with num 0 are passed over, and each other one is bought once. The filter runs
        // offer by offer between the purchases, so CanPay sees what the earlier ones have left.
        foreach (SShop shop in Do<NetGetShops, NetGetShopsAck>(new(Header, true, 0)).Shops)
            foreach (SShopItem offer in shop.items.Where(offer => offer.num != 0 && CanPay(Design.ShopItem[offer.id].GiveID)))
                if (Design.Give[Design.ShopItem[offer.id].GiveID].GiveType.Count > 0)
                    Take<NetBuyShopItem, NetBuyShopItemAck>(new(Header, shop.id, offer.id, 1));
                else // a pass: it pays later
                    Do<NetBuyShopItem, NetBuyShopItemAck>(new(Header, shop.id, offer.id, 1));
        // At most two new aircraft a visit, so that purchases are spread over several visits until
        // all that have a price are owned. Rows that cost neither coins nor stones are not for
        // sale here.
        foreach ((long id, Airplane row) in Design.Airplanes
            .Where(row => row.Value.Coin + row.Value.Stone > 0 && Aircraft.All(owned => owned.Template != row.Key)).Take(2))
        {
            // 1 pays with coins and 2 with stones. A row with both prices is paid with coins.
            Do<NetAirplaneBuy, NetAirplaneBuyAck>(new(Header, id, row.Coin > 0 ? 1 : 2));
        }

        // As with the aircraft: two at most, and only skins that have a price and aren't owned
        // yet.
        foreach ((long id, AirplaneSkin row) in Design.AirplaneSkins
            .Where(row => row.Value.Coin + row.Value.Stone > 0 && Account.SkinBackpack!.All(owned => owned.ID != row.Key)).Take(2))
        {
            Do<NetAirplaneSkinBuy, NetAirplaneSkinBuyAck>(new(Header, id, row.Coin > 0 ? 1 : 2));
        }
    }

    private void OpenParcels()
    {
        // The free draws and those for a film are taken without asking whether they are ready.
        // They must therefore come round within the 49 hours between two visits, or Do fails on
        // the refusal.
        foreach ((long id, Gacha row) in Design.Gacha)
        {
            if (row.FreeCycle is not null)
                Take<NetGachapon, NetGachaponAck>(new(Header, id, EGachaType.EGachaType_Free));
            if (row.ADFreeCycle is not null)
                Take<NetGachapon, NetGachaponAck>(new(Header, id, EGachaType.EGachaType_AD));
            if (CanPay(row.NGeneralSetting.GeneralDraw))
                Take<NetGachapon, NetGachaponAck>(new(Header, id, EGachaType.EGachaType_NGeneral));
        }

        // Copied to an array first, because each trade changes the backpack that is being read.
        // CanPay is thus decided for all stacks before the first trade. Items whose SynthesisID is
        // 0 have no trade.
        foreach (ItemEntity stack in Stacks
            .Where(stack => Design.Items[stack.Template].SynthesisID is > 0 and var trade && CanPay(trade)).ToArray())
        {
            Take<NetSynthesis, NetSynthesisAck>(new(Header, stack.SerialNumber));
        }
    }

    private void TreatPilots()
    {
        // A free drink is fetched only while the account holds fewer than MaxWineTicket, even if
        // one is available.
        if (Do<NetBarFreeShotCoolDown, NetBarFreeShotCoolDownAck>(new(Header)).FreeShotAvailable > 0
            && Account.BarFreeShot < Design.GameConfigs.MaxWineTicket)
        {
            Do<NetBarFreeShotGet, NetBarFreeShotGetAck>(new(Header));
        }

        // The present guests are treated before the list is refreshed, so that both lists get
        // their gifts and drinks.
        foreach (EBarWingmanListType ask in
            new[] { EBarWingmanListType.BarWingmanListType_Get, EBarWingmanListType.BarWingmanListType_Refresh })
        {
            foreach (long guest in Do<NetBarWingmanList, NetBarWingmanListAck>(new(Header, ask)).WingmanList)
                Treat(guest);
        }

        // Gives a guest at most one gift, then drinks until WineNumber is reached or the last star
        // is sure.
        void Treat(long guest)
        {
            if (HasWishes(guest) && StackOf(ItemType.Gift) is { } gift) // not more: the season also asks for drinks
                Do<NetBarGiveSTU, NetBarGiveSTUAck>(new(Header, new CoreID("Wingman", guest), gift.ID));
            // A guest who isn't among the account's pilots yet counts as having had no drink. The
            // loop ends through the account: each drink has to show in ShotCount or settle the
            // last star.
            while (HasWishes(guest)
                && (Pilots.FirstOrDefault(pilot => pilot.Template == guest)?.ShotCount ?? 0) < Design.GameConfigs.WineNumber)
            {
                // Chosen anew for each drink: free ones go first, and coins pay once they are used
                // up.
                Do<NetBarGiveSTU, NetBarGiveSTUAck>(new(Header, new CoreID("Wingman", guest),
                    Holdings.Item(Account.BarFreeShot > 0 ? ZDefine.ITEM_BAR_FREE_SHOT : ZDefine.ITEM_COIN)));
            }
        }

        bool HasWishes(long id) => !Account.IsSureOfLastStar(Design, id);
    }

    private void TrainPilots()
    {
        // The four pilots of the lowest level get one manual each, so levels rise evenly. The
        // array fixes the four before training changes their order. The stack is looked up for
        // each pilot, as the last one may have been used up.
        foreach (WingmanEntity pilot in Crew.OrderBy(pilot => pilot.Lv).Take(4).ToArray())
            if (StackOf(ItemType.TrainingManual) is { } manual)
                Do<NetWingmanGiveExp, NetWingmanGiveExpAck>(new(Header, pilot.SerialNumber, [new RewardItem(manual.ID, 1)]));
        // StarInfo[pilot.Star] holds what the next star costs, so pilots at their last star are
        // sorted out before the lookup. A pilot rises by one star a visit at most.
        foreach (WingmanEntity pilot in Pilots.Where(pilot =>
            !Holdings.IsAtLastStar(_play, pilot) && pilot.SExp >= Design.Wingmen[pilot.Template].StarInfo[pilot.Star].STU))
        {
            Do<NetWingmanStarUpgrade, NetWingmanStarUpgradeAck>(new(Header, pilot.SerialNumber));
        }
    }

    private void SendCrews()
    {
        // Finished errands are paid out first; the list is then asked for again, as the one at
        // hand still shows them as finished.
        foreach (sDispatchMissionInfo errand in Do<NetDispatchMission, NetDispatchMissionAck>(new(Header)).Infos
            .Where(errand => errand.Status == eDispatchStatus.eDispatchStatus_CanReport))
        {
            Take<NetDispatchReward, NetDispatchRewardAck>(new(Header, errand.Mission_CID));
        }

        // Taking from queues keeps an aircraft or a pilot from being sent on two errands. With
        // five aircraft and three pilots, an errand of two tiers takes two of each; a second such
        // errand is skipped, for only one pilot is left.
        Queue<long> aircraft = new(Aircraft.Select(one => one.SerialNumber)), pilots = new(Crew.Select(pilot => pilot.SerialNumber));
        foreach (sDispatchMissionInfo errand in Do<NetDispatchMission, NetDispatchMissionAck>(new(Header)).Infos)
            if (errand.Tiers.Length <= Math.Min(aircraft.Count, pilots.Count))
                Do<NetAcceptDispatchMission, NetAcceptDispatchMissionAck>(new(Header, errand.Mission_CID,
                    [.. errand.Tiers.Select(_ => aircraft.Dequeue())], [.. errand.Tiers.Select(_ => pilots.Dequeue())]));
    }

    private void Race()
    {
        // Asked without Do, because the arena may be closed. Rewards from earlier days and ranks
        // are claimed even then; only the races need it open.
        NetPVPInfoAck arena = _play.Player.Ask<NetPVPInfo, NetPVPInfoAck>(new(Header));
        if (arena.HasDailyReward)
            Take<NetPVPDailyReward, NetPVPDailyRewardAck>(new(Header));
        if (arena.HasExpiredReward)
            Do<NetPVPExpiredReward, NetPVPExpiredRewardAck>(new(Header));
        // Bit rank - 1 of PVPReceiveRank tells that a rank's reward was taken. With the value 3,
        // ranks 1 and 2 are done, and rank 3, whose bit is 4, is still claimed.
        for (int rank = 1; rank <= Account.PVPRank; rank++)
            if ((Account.PVPReceiveRank & 1L << rank - 1) == 0)
                Take<NetPVPRankReward, NetPVPRankRewardAck>(new(Header, rank));
        if (arena.Result.ResponseCode != RESULT.SUCCEED) // not open yet, tea time or the day of rest
            return;

        PVPRankSetting row = Design.PVPRankSetting[Design.PVPSetting[arena.PVP_id].RankID[Account.PVPRank - 1]];
        // The course changes every PVPStageChange days and starts over after the last. With a
        // change every 2 days and 3 courses, days 1 and 2 have index 0, days 5 and 6 index 2, and
        // day 7 index 0 again.
        long course = row.StageID[(arena.PVP_Day - 1) / (int)Design.GameConfigs.PVPStageChange % row.StageID.Count];
        for (int race = 0; race < 4; race++)
        {
            Do<NetPVPStageEnter, NetPVPStageEnterAck>(new(Header, course, arena.PVP_id, 0, []));
            Take<NetPVPStageResult, NetPVPStageResultAck>(new(Header, course, 0, 3000, 0, 0, 0, 100, 500, 1, ""));
        }

        // Claimed without a look at the stars, so the four races must have earned enough for all
        // chests.
        for (int chest = 0; chest < row.StarReward.Count; chest++)
            Take<NetPVPStarReward, NetPVPStarRewardAck>(new(Header, chest));
    }

    private void Fly()
    {
        // The list shows the moment of the request: a stage that a flight in this loop unlocks has
        // to wait for the next visit.
        foreach (StageStatus status in Do<NetStageStatus, NetStageStatusAck>(new(Header, [.. Design.Stages.Keys], 0)).StageStatusList
            .Where(status => status.Unlock == 1))
        {
            (long id, Stage stage) = (status.Stage_id, Design.Stages[status.Stage_id]);
            if (status.Pass && stage.SubType == StageSubType.Activity)
                Take<NetStageExpress, NetStageExpressAck>(new(Header, id, 0, 0, 4));
            // Arena stages are left to Race. Unlimited stages are flown twice a visit, a try-out
            // once for each entry that waits for this stage, and any other stage only until it is
            // passed.
            int flights = stage.SubType switch
            {
                StageSubType.Pvp => 0,
                StageSubType.Unlimited => 2,
                StageSubType.TryOut => Account.TryoutIDs!.Count(waiting => Design.StageTryout[waiting.ID].StageID == id),
                _ => status.Pass ? 0 : 1,
            };
            for (; flights > 0; flights--)
            {
                // A stage with a dialogue is not entered; only its result is sent.
                if (stage.DialogueID.Length == 0)
                    Do<NetStageEnter, NetStageEnterAck>(new(Header, id, 0, 0));
                if (Do<NetStageResult, NetStageResultAck>(new(Header, id, 0, 0, 3000, 0, 0, 0, 2000, 2000)).AdReward
                    is { Length: > 0 } promised)
                {
                    // The reward for the film must be the one that the flight's result promised.
                    // Sets are compared, so order and repeats don't matter.
                    Assert.Equal(promised.ToHashSet(),
                        Take<NetGetAD_Reward, NetGetAD_RewardAck>(new(Header, EADRewardType.Battle)).Rewards.ToHashSet());
                }
            }
        }
    }

    private void ImproveWorkshop()
    {
        // One upgrade of each thing a visit. Whether it can be paid or is unlocked is not looked
        // up, so Try is used instead of Do.
        foreach (long item in Account.BattleItemLevels().Keys)
            Try<NetBattleItemUpgrade, NetBattleItemUpgradeAck>(new(Header, item));
        foreach (SpecialEquipmentEntity equipment in _play.All<SpecialEquipmentEntity>(Account.SpEquipBackpack))
            Try<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>(new(Header, equipment.SerialNumber));
        foreach (SkillEntity skill in _play.All<SkillEntity>(Account.SkillBackpack))
            Try<NetSkillUpgrade, NetSkillUpgradeAck>(new(Header, skill.SerialNumber));
        if (Account.PropertyPoint > 0)
            Do<NetPropertyPointUse, NetPropertyPointUseAck>(new(Header, Account.PropertyPoint, 0, 0));
    }

    private void ImproveAircraft()
    {
        var parts = from aircraft in Aircraft
                    from part in AirplaneParts.All
                    where aircraft.LevelOf(part) < Design.Airplanes[aircraft.Template].TrackOf(part).Count
                    select (aircraft.SerialNumber, part);
        // The query is deferred and reads the levels that the upgrades change, so three parts are
        // fixed in an array first. As they come in the order of the aircraft, the first aircraft
        // is completed before the next.
        foreach ((long aircraft, EAirplaneEquipmentType part) in parts.Take(3).ToArray())
            foreach (EEquipUpMode step in new[] { EEquipUpMode.CD, EEquipUpMode.Pay }) // stones end the wait
                Do<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(new(Header, aircraft, part, step));

        // Finds common components that an aircraft of the same series can carry, from stacks of at
        // least four. WeaponCategory runs one ahead of EAirplaneEquipmentType, hence the 1 taken
        // off: category 1 belongs to part 0.
        var fitting = from stack in Stacks
                      let item = Design.Items[stack.Template]
                      from aircraft in Aircraft
                      where item is { Type: ItemType.Components, Rarity: Rarity.Common }
                          && item.Series == Design.Airplanes[aircraft.Template].Series && stack.Count >= 4
                      select (aircraft.SerialNumber, stack.SerialNumber, item.WeaponCategory - 1);
        foreach ((long aircraft, long component, WeaponCategory part) in fitting.Take(2).ToArray())
        {
            // Put in and taken out again at once, so the slot is free at the next visit.
            Do<NetAirplaneSlotIn, NetAirplaneSlotInAck>(new(Header, aircraft, component, (EAirplaneEquipmentType)part, 1));
            Do<NetAirplaneSlotOut, NetAirplaneSlotOutAck>(new(Header, aircraft, (EAirplaneEquipmentType)part, 1, (int)Rarity.Common, 0));
        }
    }

    private void ClaimMedals()
    {
        // A medal can have several rewards due. The loop looks at the same entity each time, so a
        // claim must show in it for the loop to end.
        foreach (AchievementEntity medal in _play.All<AchievementEntity>(Account.Achievements))
            while (medal.HasReward)
                Take<NetAchievementReceiveReward, NetAchievementReceiveRewardAck>(new(Header, medal.SerialNumber));
        Try<NetCommissionUpgrade, NetCommissionUpgradeAck>(new(Header));
        // Except leaves the skills that the ranks reached so far should have brought but the
        // account lacks, and a failure lists them.
        Assert.Empty(Design.Commissions.Values.Where(rank => rank.Index <= Account.Commission).SelectMany(rank => rank.SkillID)
            .Except(_play.All<SkillEntity>(Account.SkillBackpack).Select(skill => skill.Template)));
    }

    private void ClaimBoards()
    {
        foreach (sACC_LB_REWARD_INFO due in Do<NetLeaderboardGetRewardList, NetLeaderboardGetRewardListAck>(new(Header)).reward_info_list)
            Take<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>(new(Header, due.type, due.LB_ID));
    }

    private void ClaimMissions()
    {
        Season season = _play.Get<Season>(Do<NetSeasonInfo, NetSeasonInfoAck>(new(Header)).SeasonID);
        // Repeated until nothing finished is left, since a claim can itself complete or open
        // further missions.
        while (Open().Where(mission => mission.Value >= Design.SeasonMission[mission.Template].MissionNumber)
            .Select(mission => mission.SerialNumber).ToArray() is { Length: > 0 } done)
        {
            Take<NetGetMissionReward, NetGetMissionRewardAck>(new(Header, done));
        }

        // Buys one level a visit, after the missions have been paid out, and stops at the pass's
        // last reward.
        if (Account.SeasonLV < Design.ElitePassSetting[Design.SeasonSetting[season.Template].ElitePassID].ElitePassRewardID.Count)
            Do<NetSeasonLvUpgrade, NetSeasonLvUpgradeAck>(new(Header, season.Template, Account.SeasonLV + 1));

        // All that a day asks for can be done on that day, and all else before the season ends.
        long shop = Design.ShopSetting.Single(row => row.Value.PageType.Pass != null).Key;
        // What the pass's shop has left stands for the rest of the season. With 24 hours left and
        // 49 until the next visit, this is the last chance; with 72 left, it isn't.
        bool isLastVisit = Do<NetGetShops, NetGetShopsAck>(new(Header, false, shop)).Shops.Single().duration_CD < _untilNextVisit;
        // Turned into text so that a failure names the time and the missions left, not just their
        // number.
        Assert.Empty(Open().Select(mission => Design.SeasonMission[mission.Template])
            .Where(left => isLastVisit || left.MissionClass == MissionClass.Daily)
            .Select(left => $"{Now}: {left.MissionClass} {left.MissionCondition}"));

        MissionEntity[] Open() => [.. _play.All<MissionEntity>([.. season.AllMissions()]).Where(mission => mission.EventType != 0)];
    }

    private void ClaimPasses()
    {
        foreach (long pass in Design.ElitePassSetting.Keys)
        {
            // The pattern with var always matches; it only names the answer, which is fetched anew
            // each round. The claim with 1 is repeated until PassRStep reaches TopIndex.
            while (Info(pass) is var info && info.PassRStep < info.TopIndex)
                Take<NetObtainPassRewards, NetObtainPassRewardsAck>(new(Header, pass, 1, info.TopIndex));
            // Do and not Take, because nothing may be left to come.
            Do<NetObtainPassRewards, NetObtainPassRewardsAck>(new(Header, pass, 0, Info(pass).TopIndex));
        }

        PassInfo Info(long pass) => Do<NetGetAccPassInfo, NetGetAccPassInfoAck>(new(Header, [pass])).PassList.Single();
    }

    /// <summary>Sends a request that must succeed, and sees that all rewards in its answer have reached the account.</summary>
    private TAck Do<TRequest, TAck>(TRequest request) where TAck : IZentorNetworkResult
    {
        // Taken before the request, to be compared with the holdings after it.
        Dictionary<CoreID, int> before = Holdings.Of(_play);
        TAck ack = _play.Player.Ask<TRequest, TAck>(request);
        Assert.True(ack.Result.ResponseCode == RESULT.SUCCEED, $"{Now}: {ack.Result.ResponseCode} for {request}");
        Dictionary<CoreID, int> after = Holdings.Of(_play);
        // Rewards named several times are added up: with 5 held and 2 and 3 named, at least 10
        // must be there. More is accepted, since a request can bring things that its answer
        // doesn't name. A request that pays in the very item it brings would fall short here.
        foreach (IGrouping<CoreID, RewardItem> named in Holdings.NamedIn(ack).GroupBy(reward => reward.cid))
        {
            (int had, int got, int has) =
                (before.GetValueOrDefault(named.Key), named.Sum(reward => reward.num), after.GetValueOrDefault(named.Key));
            Assert.True(has >= had + got, $"{Now}: {named.Key} was {had}, {got} came, and it is {has} after {request}");
        }

        return ack;
    }

    /// <summary>Like <see cref="Do"/>, for what always brings a reward.</summary>
    private TAck Take<TRequest, TAck>(TRequest request) where TAck : IZentorNetworkResult
    {
        TAck ack = Do<TRequest, TAck>(request);
        Assert.True(Holdings.NamedIn(ack).Any(), $"{Now}: nothing came for {request}");
        return ack;
    }

    /// <summary>
    /// Looks only at the response: success or one of the refusals in _notYet. Holdings are not
    /// compared.
    /// </summary>
    private void Try<TRequest, TAck>(TRequest request) where TAck : IZentorNetworkResult =>
        Assert.Contains(_play.Player.Ask<TRequest, TAck>(request).Result.ResponseCode, _notYet.Append(RESULT.SUCCEED));

    private ItemEntity? StackOf(ItemType type) => Stacks.FirstOrDefault(stack => Design.Items[stack.Template].Type == type);

    private int Held(long item) => Holdings.Of(_play).GetValueOrDefault(Holdings.Item(item));

    /// <summary>
    /// Each part of each cost must be held in full. A trade without costs can always be paid, as
    /// All is true for an empty list.
    /// </summary>
    private bool CanPay(long trade) =>
        Design.Give[trade].GiveCostID.SelectMany(cost => Design.GiveCost[cost].OC.ID).All(part => Held(part.ID) >= part.Number);
}
