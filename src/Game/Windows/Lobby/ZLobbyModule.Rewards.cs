using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// Rewards that are waiting on the servers when the lobby opens. They are claimed one after another and shown together.
public sealed partial class ZLobbyModule
{
    private const int PlaceOnBoard = 810009718, PlaceAndWords = 810009719,
        SeveralPays = 810009720, PayOfPlace = 810009721;

    /// <summary>
    /// Contests that pay at one visit, far more than there are. A server could name thousands, and have all their rewards shown at once.
    /// </summary>
    private const int MostBoards = 20;

    /// <summary>
    /// Lines about pays, and things that each names, far more than there are. Of a server that pays without end the text would be millions
    /// of letters long.
    /// </summary>
    private const int MostLines = 50, MostThings = 20;

    /// <summary>States in which the arena is closed but still pays rewards. Its answer contains the codes as negative numbers.</summary>
    private static readonly HashSet<RESULT> _closedArena =
        [RESULT.ERROR_PVP_TABLE_LOCKED, RESULT.ERROR_PVP_ID_NOT_FOUND, RESULT.ERROR_PVP_REST_DAY, RESULT.ERROR_PVP_TEA_TIME];

    /// <param name="Line">Its line in a window with several rewards.</param>
    private readonly record struct Pay(RewardItem[] Rewards, string Title, string Message, string Line);

    /// <summary>Collects rewards for one common window; null while each gets its own.</summary>
    private List<Pay>? _gathered;

    /// <summary>Shows all rewards that are claimed while this runs in one window, with a line for each.</summary>
    public async Task ShowAsOne(Func<Task> claim)
    {
        List<Pay> pay = _gathered = [];
        try
        {
            await claim();
        }
        catch (Exception error) when (error is not OperationCanceledException && pay.Count > 0)
        {
            Log.Error(error, "claiming rewards"); // those that were claimed before are still shown
        }
        finally
        {
            _gathered = null;
        }

        if (pay is [var only])
            await ShowRewards(ZDefine.WINDOW_CAMPAIGN_REWARD, only.Rewards, only.Title, only.Message);
        else if (pay.Count > 0)
            await ShowRewards(ZDefine.WINDOW_CAMPAIGN_REWARD, [.. pay.SelectMany(one => one.Rewards)],
                LocalizationManager.Get(SeveralPays), string.Join('\n', pay.Take(MostLines).Select(TellPay)));
    }

    /// <summary>
    /// Where a pay comes from, and how much it is. Equal things are added up: what the player already had comes as duskstone.
    /// </summary>
    private static string TellPay(Pay pay) => LocalizationManager.Format(
        PayOfPlace, pay.Line,
        string.Join(LocalizationManager.Get(ZDefine.LOCALIZATION_COMMA), pay.Rewards.GroupBy(reward => reward.cid).Take(MostThings)
            .Select(same => ShopGoods.Tell(same.Key.ID, same.Sum(reward => reward.num)))));

    public async Task ShowLeaderBoardReward()
    {
        NetLeaderboardGetRewardListAck owed = await ZClient.Instance!.GetLeaderboardRewardList();
        foreach (sACC_LB_REWARD_INFO board in (owed.reward_info_list ?? []).Take(MostBoards))
        {
            Log.Info($"[LeaderBoardReward] {board.LB_ID} : {board.type}");
            NetLeaderboardGetRewardAck ack = await ZClient.Instance!.GetLeaderBoardReward(board.type, board.LB_ID);
            if (!ack.Succeed())
                continue;
            Log.Info(
                $"Rank:{ack.rank} Score:{ack.score} List:{string.Concat(ack.Rewards.Select(reward => $"({reward.cid.ID}:{reward.num} "))}");
            LeaderboardReward row = ZentorDocument.Instance!.LeaderboardReward.GetValueOrDefault(ack.LBR_ID)
                ?? throw new InvalidDataException($"missing LeaderReward reference #{ack.LBR_ID}");
            string title = LocalizationManager.Get(row.MailTitle), words = LocalizationManager.Get(row.MailDescription);
            string place = NumberTexts.Grouped[ack.rank];
            await ShowCampaignRewardWindow(ack.Rewards, title, LocalizationManager.Format(PlaceAndWords, place, words),
                LocalizationManager.Format(PlaceOnBoard, title, place));
        }
    }

    /// <summary>Claims the reward for a film that was watched to its end before the game was closed.</summary>
    public async Task ShowADRewardReceived()
    {
        if (!SaveManager.GetBool(ZDefine.KEY_WATCH_AD_SUCCESS))
            return;
        NetGetAD_RewardAck ack = await ZClient.Instance!.GetAD_Reward(EADRewardType.Battle);
        // Only after the answer, so that the reward isn't lost if the game ends now.
        SaveManager.SetBool(ZDefine.KEY_WATCH_AD_SUCCESS, false);
        if (ack.Succeed())
            await ShowRewardWindow(
                ack.Rewards, LocalizationManager.Get(ZDefine.LOCALIZATION_AD_REWARD_RECEIVED_TITLE),
                LocalizationManager.Get(ZDefine.LOCALIZATION_AD_REWARD_RECEIVED_MSG));
    }

    /// <param name="arena">The arena's answer, if it was asked before.</param>
    public async Task ReceivePVPReward(Task<NetPVPInfoAck>? arena = null)
    {
        NetPVPInfoAck info = await (arena ?? ZClient.Instance!.GetPVPInfo());
        if (!info.Succeed() && !_closedArena.Contains((RESULT)(-(int)info.Result.ResponseCode)))
        {
            Log.Error("Get PVP info failed, abort receiving PVP reward");
            return;
        }

        if (info.YesterdayStarRewards is not [_, ..])
            Log.Info("No PVP yesterday star reward");
        await ShowPVPStarRewards(info.YesterdayStarRewards);
        Log.Info(info.HasDailyReward ? "HAS PVP daily reward !! Try to receive" : "No PVP daily reward");
        if (info.HasDailyReward)
            await ReceivePVPDailyReward();
        Log.Info(info.HasExpiredReward ? "HAS PVP expired reward !! Try to receive" : "No PVP expired reward");
        if (info.HasExpiredReward)
            await ReceivePVPExpiredReward();
    }

    /// <summary>Shows chests for stars that were full at the end of their day.</summary>
    public async Task ShowPVPStarRewards(IDtoRewardItems[]? chests)
    {
        foreach ((int i, IDtoRewardItems chest) in (chests ?? []).Index())
        {
            Log.Info($"Show PVP yesterday star reward, i = {i}, ID = {chest.id}");
            await ShowCampaignRewardWindow(chest.Rewards, ZUtility.GetPVPStarRewardTitle(chest.id), ZUtility.GetPVPStarRewardMsg());
        }
    }

    public Task ShowRewardWindow(RewardItem[] rewards, string title, string message) =>
        ShowRewards(ZDefine.WINDOW_REWARD, rewards, title, message);

    /// <param name="line">Its line in a window with several rewards; empty for the title.</param>
    public Task ShowCampaignRewardWindow(RewardItem[] rewards, string title, string message, string line = "")
    {
        if (_gathered == null)
            return ShowRewards(ZDefine.WINDOW_CAMPAIGN_REWARD, rewards, title, message);
        _gathered.Add(new Pay(rewards, title, message, line.Length > 0 ? line : title));
        return Task.CompletedTask;
    }

    private async Task ReceivePVPDailyReward()
    {
        NetPVPDailyRewardAck ack = await ZClient.Instance!.PVPDailyReward();
        if (!ack.Succeed())
            return;
        Log.Info($"PVP daily reward receive succeed, RankFrom = {ack.RankFrom}, RankTo = {ack.RankTo}, MasterRank = {ack.MasterRank}, RewardDiff = {ack.RewardDiff}");
        ZUtility.SetPVPGroupPerformanceData(ZClient.Account!.PVPJoin, ack.RankFrom, ack.RankTo);
        ZUtility.SetPVPWorldPerformanceData(ack.MasterRank);
        await ShowDailyRewards(ack.RankRewardList, ack.MasterRewardList, ack.RankFrom, ack.RewardDiff, ack.MasterRank, isExpired: false);
    }

    /// <summary>Claims the rewards that are left from an arena season that is over.</summary>
    private async Task ReceivePVPExpiredReward()
    {
        NetPVPExpiredRewardAck ack = await ZClient.Instance!.PVPExpiredReward();
        if (!ack.Succeed())
            return;
        Log.Info($"PVP expired reward receive succeed, PVP ID = {ack.PVP_id}, RankFrom = {ack.RankFrom}, RankTo = {ack.RankTo}, MasterRank = {ack.MasterRank}, RewardDiff = {ack.RewardDiff}");
        ZUtility.SetPVPGroupPerformanceData(ack.PVP_id, ack.RankFrom, ack.RankTo);
        ZUtility.SetPVPWorldPerformanceData(ack.MasterRank);
        await ShowDailyRewards(ack.DailyRankRewards, ack.MasterRewards, ack.RankFrom, ack.RewardDiff, ack.MasterRank, isExpired: true);
        if (ack.RankRewards is not [_, ..])
            Log.Info("No PVP expired rank reward");
        foreach ((int i, IDtoRewardItems rank) in (ack.RankRewards ?? []).Index())
        {
            Log.Info($"Show PVP expired rank reward, i = {i}, ID = {rank.id}");
            await ShowCampaignRewardWindow(rank.Rewards, ZUtility.GetPVPRankRewardTitle(rank.id), ZUtility.GetPVPRankRewardMsg());
        }
    }

    private async Task ShowDailyRewards(
        RewardItem[]? group, RewardItem[]? world, int rankFrom, int rewardDiff, int masterRank, bool isExpired)
    {
        Log.Info(group is [_, ..]
            ? $"Show PVP daily {(isExpired ? "expired " : "")}rank reward"
            : $"No PVP {(isExpired ? "expired " : "")}daily rank reward");
        if (group is [_, ..])
            await ShowCampaignRewardWindow(group, ZUtility.GetPVPDailyRankRewardTitle(),
                ZUtility.GetPVPDailyRankRewardMsg(rankFrom, rewardDiff));
        Log.Info($"{(world is [_, ..] ? "Show" : "No")} PVP {(isExpired ? "expired" : "daily")} master reward");
        if (world is [_, ..])
            await ShowCampaignRewardWindow(
                world, ZUtility.GetPVPDailyMasterRewardTitle(), ZUtility.GetPVPDailyMasterRewardMsg(masterRank),
                LocalizationManager.Format(PlaceOnBoard, ZUtility.GetPVPDailyMasterRewardTitle(), masterRank));
    }

    private async Task ShowRewards(string windowName, RewardItem[] rewards, string title, string message)
    {
        await Wait.NextFrame(Destroyed);
        await Wait.While(() => IsBusy, Destroyed); // a tab that was pressed during the requests opens its page first, which would hide them
        await ZUtility.ShowRewardWindow(windowName, ZUtility.LinesOf(rewards), title, message);
        Destroyed.ThrowIfCancellationRequested(); // the lobby was closed meanwhile, and the next one goes on
    }
}
