using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A pass that is bought once and pays rewards for the player's levels. They are claimed in their order.</summary>
public sealed class UIGrowthPackageWindow : ZElitePassBase
{
    private const long
        GetThePackage = 810021001,
        ReachLevel = 810021002,
        BuyBundle = 810021005,
        Title = ZDefine.LOCALIZATION_CONFIRM_RECEIPT_TITLE,
        Message = ZDefine.LOCALIZATION_CONFIRM_RECEIPT_MESSAGE;

    protected override string PassText => LocalizationManager.Get(GetThePackage);

    protected override string BuyText => LocalizationManager.Get(BuyBundle);

    /// <summary>Fills the window. Await it before the window is shown.</summary>
    /// <param name="shopID">Number of the shop that sells it.</param>
    public async Task Assign(long passID, long shopID, long shopItemID)
    {
        PassID = passID;
        ShopID = shopID;
        ShopItemID = shopItemID;
        await Build();
        if (await RefreshPassDataFromServer())
            Track.MoveFocusReward(Track.Pass.TopIndex + 1, atOnce: true);
    }

    protected override string LockedText(UIElitePassItem row) => LocalizationManager.Format(ReachLevel, row.UnlockLevel);

    protected override Task Claim(int index, PassRewardType side) => ClaimRows(1, side);

    protected override Task ClaimAll() =>
        ClaimRows(int.MaxValue, [.. Enum.GetValues<PassRewardType>()
            .Where(side => Track.Rows.Any(row => (side == PassRewardType.Pass ? row.Pay : row.Free).IsOpen))]);

    /// <param name="most">Maximum of rewards on each track. Rows without a reward are skipped.</param>
    private async Task ClaimRows(int most, params PassRewardType[] sides)
    {
        List<RewardItem> rewards = [];
        PassInfo pass = Track.Pass;
        int last = Math.Min(pass.TopIndex, Track.Rows.Count - 1); // servers may name any levels, and would be asked for ever
        foreach (PassRewardType side in sides)
        {
            int found = 0, step = Math.Max(side == PassRewardType.Pass ? pass.PassRStep : pass.FreeRStep, -1);
            while (found < most && step < last)
            {
                NetObtainPassRewardsAck ack = await ZClient.Instance!.ObtainPassRewards(PassID, side, step + 1);
                if (!ack.Succeed())
                    break;
                found += Math.Min((ack.Rewards ?? []).Length, 1);
                rewards.AddRange(ack.Rewards ?? []);
                step++;
            }

            pass = side == PassRewardType.Pass ? pass with { PassRStep = step } : pass with { FreeRStep = step };
        }

        if (rewards.Count == 0)
            return;
        ShowPass(pass);
        TellClaimed();
        await ZUtility.ShowRewardWindow(null,
            [.. rewards.GroupBy(reward => reward.cid).Select(same => new RewardItem(same.Key, same.Sum(reward => reward.num)))],
            Title, Message);
    }
}
