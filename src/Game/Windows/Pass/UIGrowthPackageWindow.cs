using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Bought once, it pays for the levels of the player. Rewards are claimed one after the other, from the first.</summary>
public sealed class UIGrowthPackageWindow : ZElitePassBase
{
    private const long GetThePackage = 810021001, ReachLevel = 810021002, Title = 801000000, Message = 801000010;

    protected override string PassText => LocalizationManager.Get(GetThePackage);

    /// <summary>To be awaited before the window is seen.</summary>
    /// <param name="shopID">Where it is sold, and as what.</param>
    public async Task Assign(long passID, long shopID, long shopItemID)
    {
        (PassID, ShopID, ShopItemID) = (passID, shopID, shopItemID);
        Build();
        if (await AskPass() is not { } pass)
            return;
        ShowPass(pass);
        Track.MoveFocusReward(pass.TopIndex + 1, atOnce: true);
    }

    protected override string LockedText(UIElitePassItem row) => string.Format(CultureInfo.CurrentCulture, LocalizationManager.Get(ReachLevel), row.UnlockLevel);

    protected override Task Claim(int index, PassRewardType side) => ClaimRows(side, 1);

    protected override Task ClaimAll() => ClaimRows(PassRewardType.Pass, int.MaxValue);

    private async Task ClaimRows(PassRewardType side, int count)
    {
        List<RewardItem> rewards = [];
        PassInfo pass = Track.Pass;
        for (; count > 0 && pass.PassRStep < pass.TopIndex; count--)
        {
            NetObtainPassRewardsAck ack = await ZClient.Instance!.ObtainPassRewards(PassID, side, pass.PassRStep + 1);
            if (!ack.Succeed())
                break;
            rewards.AddRange(ack.Rewards ?? []);
            pass = pass with { PassRStep = pass.PassRStep + 1 };
        }

        if (rewards.Count == 0)
            return;
        ShowPass(pass);
        TellClaimed();
        await ZUtility.ShowRewardWindow(null, [.. rewards.GroupBy(reward => reward.cid).Select(same => new RewardItem(same.Key, same.Sum(reward => reward.num)))], Title, Message);
    }
}
