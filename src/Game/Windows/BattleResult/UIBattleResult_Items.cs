using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The rewards of a flight, as icons that appear one after the other.</summary>
public class UIBattleResult_Items : UIBattleResult_AnimatedPart
{
    private const long FoundCoins = 810005223;

    [FromTemplate] private readonly float _itemAnimateDuration = 0.4f;
    [FromTemplate] private readonly UIBattleRewardItem _item = null!;

    /// <summary>Number of the coins that were collected during the flight, in addition to the stage's.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? _foundText = null;

    private readonly List<UIBattleRewardItem> _animateItems = [];

    public virtual void Assign(UIBattleResult_Context context)
    {
        _item.Object.SetActive(false);
        foreach (UIBattleRewardItem old in _animateItems)
            old.Object.Destroy();
        _animateItems.Clear();
        int found = context.Result is NetStageResultAck { DropCoin: var coins } ? coins : 0;
        _foundText?.Object.SetActive(found > 0);
        if (_foundText != null)
            _foundText.Text = string.Format(CultureInfo.CurrentCulture, Texts.Get(FoundCoins), NumberTexts.Grouped[found]);
        switch (context.Result)
        {
            case NetStageResultAck ack:
                AddRewardItems(MergeCoins(ack.StageReward, ack.DropCoin), UIBattleRewardItem.Type.Default);
                AddRewardItems(ack.FirstReward, UIBattleRewardItem.Type.First);
                AddRewardItems(ack.SReward, UIBattleRewardItem.Type.S);
                AddRewardItems(ack.BonusReward, UIBattleRewardItem.Type.Bonus);
                break;
            case NetPVPStageResultAck ack:
                AddRewardItems(MergeCoins(ack.Reward, ack.DropCoin), UIBattleRewardItem.Type.Default);
                break;
            case NetStageExpressAck ack:
                AddRewardItems(Sum(ack.StageReward), UIBattleRewardItem.Type.Default);
                AddRewardItems(Together(ack.BonusReward ?? []), UIBattleRewardItem.Type.Bonus);
                break;
        }
    }

    public sealed override async Task Animate(UIBattleResult_Context context)
    {
        await base.Animate(context);
        await AnimateContent(context);
    }

    protected virtual async Task AnimateContent(UIBattleResult_Context context)
    {
        foreach (UIBattleRewardItem item in _animateItems)
        {
            item.ShowAnimated();
            await Wait.RealSeconds(_itemAnimateDuration, Disabled);
        }
    }

    /// <summary>Adds the collected coins to the stage's own, or to the end of the rewards when it pays none.</summary>
    private static List<RewardItem> MergeCoins(RewardItem[]? rewards, int coins)
    {
        List<RewardItem> merged = [.. Together(rewards ?? [])]; // a copy, because the server's answer may be shown again
        int at = merged.FindIndex(reward => reward.cid.ID == ZDefine.ITEM_COIN);
        if (at >= 0)
            merged[at] = merged[at] with { num = merged[at].num + coins };
        else if (coins > 0)
            merged.Add(new RewardItem(new CoreID("Item", ZDefine.ITEM_COIN), coins));
        return merged;
    }

    /// <summary>Sum of the rewards of all flights by express.</summary>
    private static IEnumerable<RewardItem> Sum(IDtoRewardItems[]? passes) =>
        Together((passes ?? []).SelectMany(pass => pass.Rewards ?? []));

    /// <summary>
    /// Adds up rewards of the same item: a stage and a lent aircraft may both pay coins. Servers elsewhere may name any number, and a
    /// result without its pages has no way out.
    /// </summary>
    private static IEnumerable<RewardItem> Together(IEnumerable<RewardItem> rewards) => rewards.GroupBy(reward => reward.cid.ID)
        .Select(same => new RewardItem(same.First().cid, (int)Math.Min(same.Sum(reward => (long)reward.num), int.MaxValue)));

    private void AddRewardItems(IEnumerable<RewardItem>? rewards, UIBattleRewardItem.Type type)
    {
        foreach (RewardItem reward in rewards ?? [])
        {
            UIBattleRewardItem item = _item.Copy();
            item.SetReward(reward.cid, reward.num);
            item.SetType(type);
            _animateItems.Add(item);
        }
    }
}
