/*
 * Keeps one copy of a template item for each reward on display. ShowRewards replaces the copies of
 * the call before, and closing the window destroys them, so a derived class that overrides
 * OnClosed must call the base method.
 */
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Base of the windows that list the rewards for watching a film.</summary>
public abstract class ADBonusRewards : UIGenericWindow
{
    [FromTemplate] private readonly UIRewardItem AdItem = null!;

    private readonly List<UIRewardItem> RewardItems = [];

    protected void ShowRewards(IEnumerable<RewardItem> rewards)
    {
        DeleteRewardItems();
        foreach (RewardItem reward in rewards)
        {
            // The pattern itself stays out of RewardItems, so it outlives DeleteRewardItems and
            // can be copied again.
            UIRewardItem item = AdItem.Copy();
            item.Object.SetActive(true);
            item.SetReward(new UIRewardWindow.RewardData(reward.cid, reward.num));
            RewardItems.Add(item);
        }
    }

    protected override void OnClosed() => DeleteRewardItems();

    private void DeleteRewardItems()
    {
        foreach (UIRewardItem item in RewardItems)
            item.Object.Destroy();
        RewardItems.Clear();
    }
}
