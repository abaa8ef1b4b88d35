using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Decides whether a stage is open, what a flight costs, and what a won one brings.</summary>
public sealed class Flights(AllDataSheet design, Conditions conditions, Activities activities,
    Trades trades, Items items, Levels levels, Deeds deeds, Leaderboards leaderboards, Tryouts tryouts)
{
    private const int Grades = 3;

    /// <summary>Counts that the client sends in the head of the request, besides the score.</summary>
    public sealed record Report(int FoundGold = 0, int QTESucceedTimes = 0,
        int ContinueTimes = 0, int KillBossCount = 0, int SurvivedSeconds = 0, int TotalDamage = 0);

    public sealed record Result(
        int Prestige, double PrestigeBonus, int TotalPrestige, int TotalRanking, int PlayerExp, int WingmanExp, int DropCoin,
        RewardItem[] Stage, RewardItem[] First, RewardItem[] Best, RewardItem[] Bonus, RewardItem[] Advert);

    public bool IsOpen(Player player, long id) =>
        design.Stages.GetValueOrDefault(id) is { } stage && activities.HasStage(id) != false && conditions.Hold(player, stage.UnlockID);

    /// <summary>
    /// Why a stage isn't open: its event has closed, perhaps while the player still chose a fleet, or it was never unlocked.
    /// </summary>
    public RESULT WhyClosed(long id) => activities.HasStage(id) == false ? RESULT.ERROR_ACTIVITY_CLOSE : RESULT.ERROR_NO_UNLOCK;

    /// <summary>The player's best grade in a stage: 0 is an S. Wins from before grades were stored count as an A.</summary>
    public static int BestGrade(Player player, long id) =>
        player.Records[Record.StageS, id] > 0 ? 0 : player.Records[Record.StageGrade, id] is > 0 and var grade ? (int)grade - 1 : 1;

    /// <summary>Rewards of one won flight. The account has been checked before.</summary>
    public Result Win(Player player, long id, IReadOnlyList<CoreID>? pilots,
        IReadOnlyList<CoreID>? leader, int reputation, int[] grades, int kills, int mileage, Report report)
    {
        Stage stage = design.Stages[id];
        Pay(player, stage);
        if (stage.GameMode == GameMode.TryOut && !tryouts.Waits(player, id))
            return new Result(0, 0, 0, 0, 0, 0, 0, [], [], [], [], []);
        int ranking = (int)Math.Round(grades.Sum() / (double)Grades);
        bool isFirst = player.Records[Record.StageWins, id] == 0,
            isBest = ranking == (int)StageGrade.S && player.Records[Record.StageS, id] == 0;

        player.Records[Record.StageWins, id]++;
        if (player.Records[Record.StageGrade, id] is var before && (before == 0 || ranking + 1 < before))
            player.Records[Record.StageGrade, id] = ranking + 1;
        if (isBest)
            player.Records[Record.StageS, id] = 1;
        RewardItem[] rewards =
            [.. trades.Give(player, stage.StageReward), .. stage.GameMode == GameMode.TryOut ? tryouts.Finish(player, id) : []];
        RewardItem[] first = isFirst ? trades.Give(player, stage.FirstReward) : [];
        RewardItem[] best = isBest ? trades.Give(player, stage.SReward) : [];
        RewardItem[] bonus = TakeBonus(player, stage);
        RewardItem[] advert = Offer(player, stage.ADReward);

        int coins = Stage.WorthOf(report.FoundGold, stage.CoinValue, stage.CoinMax);
        if (coins > 0)
            trades.Give(player, [Items.Reward(ZDefine.ITEM_COIN, coins)]);
        // A test flight's aircraft is lent, its skin brings nothing.
        double share = stage.GameMode == GameMode.TryOut ? 0 : SkinBonus(player, leader);
        int total = Reputation(player, id, reputation, share);
        levels.AddPlayerExp(player, (int)stage.PlayerExp);
        AddPilotExp(player, pilots, (int)stage.WingmanExp);
        Count(player, stage, kills, mileage, total, report);
        return new Result(reputation, share, total, ranking, (int)stage.PlayerExp,
            (int)stage.WingmanExp, coins, rewards, first, best, bonus, advert);
    }

    /// <summary>Finishes a story stage, which is only listened to. The reward comes with the first time.</summary>
    public RewardItem[] Tell(Player player, long id)
    {
        if (player.Records[Record.StageWins, id] > 0)
            return [];
        player.Records[Record.StageWins, id] = player.Records[Record.StageS, id] = 1;
        return trades.Give(player, design.Stages[id].FirstReward);
    }

    /// <summary>Several runs without flying, for a ticket each.</summary>
    public (Result Result, IDtoRewardItems[] Runs) Sweep(
        Player player, long id, IReadOnlyList<CoreID>? pilots, IReadOnlyList<CoreID>? leader, int runs)
    {
        Stage stage = design.Stages[id];
        int reputation = (int)stage.DirectWin.Main * runs;
        double share = SkinBonus(player, leader);
        IDtoRewardItems[] rewards = [.. Enumerable.Range(0, runs)
            .Select(_ => new IDtoRewardItems(id, trades.Give(player, stage.StageReward)))];
        // As many as that many flights would have found.
        RewardItem[] bonus = [.. Enumerable.Range(0, runs).SelectMany(_ => TakeBonus(player, stage))];
        player.Records[Record.StageWins, id] += runs;
        player.Records[Record.Mileage] += HasGoal(stage) ? (long)stage.Milage * runs : 0; // a profile shows both figures side by side
        int total = Reputation(player, id, reputation, share);
        levels.AddPlayerExp(player, (int)stage.PlayerExp * runs);
        AddPilotExp(player, pilots, (int)stage.WingmanExp * runs);
        deeds.Add(player, stage.SeasonMissionCondition, runs);
        var result = new Result(reputation, share, total, (int)StageGrade.S, (int)stage.PlayerExp * runs,
            (int)stage.WingmanExp * runs, 0, [], [], [], bonus, Offer(player, stage.ADReward));
        return (result, rewards);
    }

    /// <summary>Takes the reward that the battle's advert offers; none when there is no offer.</summary>
    public RewardItem[] TakeOffer(Player player)
    {
        RewardItem[] offer = [.. player.Records.Of(Record.Offer).Select(item => Items.Reward(item.Id, (int)item.Value))];
        ClearOffer(player);
        return trades.Give(player, offer);
    }

    /// <summary>With the result: a lost flight costs nothing. What was spent meanwhile isn't asked for.</summary>
    private void Pay(Player player, Stage stage)
    {
        Dictionary<long, int> cost = trades.CostOf(stage.StageCost) ?? [];
        trades.Pay(player, cost.ToDictionary(part => part.Key, part => Math.Min(part.Value, items.Held(player, part.Key))));
    }

    private static void ClearOffer(Player player)
    {
        foreach ((long item, _) in player.Records.Of(Record.Offer).ToArray())
            player.Records[Record.Offer, item] = 0;
    }

    /// <summary>Shown with the result, given only once the advert has been watched.</summary>
    private RewardItem[] Offer(Player player, long give)
    {
        ClearOffer(player);
        if (design.GameConfigs.BattleADRestrict is > 0 and var most && player.Account.ADRewardCount_Battle >= most)
            return [];
        RewardItem[] offer = [.. trades.Draw(give).Where(reward => reward.cid.Category == Items.Category)];
        foreach (RewardItem reward in offer)
            player.Records[Record.Offer, reward.cid.ID] += reward.num;
        return offer;
    }

    private RewardItem[] TakeBonus(Player player, Stage stage)
    {
        if (stage.ExtraReward == 0 || design.StageGroups.GetValueOrDefault(stage.GroupID) is not { } group
            || player.Records[Record.GroupRewards, stage.GroupID] >= group.ExtraRewardNumber)
        {
            return [];
        }

        player.Records[Record.GroupRewards, stage.GroupID]++;
        return trades.Give(player, stage.ExtraReward);
    }

    private int Reputation(Player player, long stage, int reputation, double share)
    {
        int total = (int)Math.Min(reputation * (1 + share), int.MaxValue);
        player.Account.Reputation = (int)Math.Min((long)player.Account.Reputation + total, int.MaxValue);
        leaderboards.Report(player, stage, total);
        return total;
    }

    /// <summary>All owned skins of the leader's model add up.</summary>
    private double SkinBonus(Player player, IReadOnlyList<CoreID>? leader)
    {
        if (leader is not [var first, ..] || player.Find<AirplaneEntity>(first.ID) is not { } aircraft
            || design.Airplanes.GetValueOrDefault(aircraft.Template) is not { } row)
        {
            return 0;
        }

        return row.SkinID.Where(skin => player.Account.SkinBackpack?.Any(owned => owned.ID == skin) == true)
            .Sum(skin => design.AirplaneSkins.GetValueOrDefault(skin)?.ReputationBonus ?? 0);
    }

    private void AddPilotExp(Player player, IReadOnlyList<CoreID>? pilots, int exp)
    {
        if (exp > 0)
            foreach (WingmanEntity pilot in player.All<WingmanEntity>(pilots))
                if (levels.AddPilotExp(pilot, exp))
                    deeds.Add(player, UnlockType.CatOneofCase.MaxOutWingmen, 1);
    }

    private static bool HasGoal(Stage stage) => stage is { MileageMode: not MileageMode.MilePositive, Milage: > 0 };

    private void Count(Player player, Stage stage, int kills, int mileage, int reputation, Report report)
    {
        player.Records[Record.Mileage] += HasGoal(stage) ? Math.Min(mileage, (int)stage.Milage) : mileage; // circling a boss leads nowhere
        deeds.Add(player, UnlockType.CatOneofCase.DestroryEnemy, kills);
        deeds.Add(player, UnlockType.CatOneofCase.Bosskiller, report.KillBossCount);
        deeds.Add(player, UnlockType.CatOneofCase.QuickTimeEvents, report.QTESucceedTimes);
        deeds.Best(player, UnlockType.CatOneofCase.SingleMissionDamage, report.TotalDamage);
        deeds.Add(player, MissisonConditionType.MdestroryEnemy, kills);
        deeds.Add(player, MissisonConditionType.Mmileage, mileage);
        deeds.Add(player, MissisonConditionType.Mqte, report.QTESucceedTimes);
        deeds.Add(player, stage.SeasonMissionCondition, 1);
        if (stage.GameMode == GameMode.Unlimited)
        {
            player.Records[Record.BestEndless] = Math.Max(player.Records[Record.BestEndless], reputation);
            deeds.Add(player, UnlockType.CatOneofCase.EndlessMisson, 1);
            deeds.Best(player, UnlockType.CatOneofCase.SurviveInCanyonRun, report.SurvivedSeconds);
        }

        if (stage.GameMode == GameMode.TryOut)
            deeds.Add(player, UnlockType.CatOneofCase.TryoutNumber, 1);
    }
}
