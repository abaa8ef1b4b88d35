using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A reward of the pass. A tap claims it, tells how to unlock it, or explains it when it was claimed.</summary>
public sealed class PassReward : Component
{
    public enum Status
    {
        Locked,
        Open,
        Taken,
    }

    [FromTemplate] private readonly UIRewardItem _item = null!;
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIButton _button = null!;
    [FromTemplate] private readonly TooltipShower _tip = null!;
    [FromTemplate] private readonly SceneObject _lock = null!;
    [FromTemplate] private readonly SceneObject _open = null!;
    [FromTemplate] private readonly SceneObject _taken = null!;
    [FromTemplate] private readonly TimelineController _effects = null!;

    private string _amount = "";

    /// <summary>Number of the item; 0 for no reward.</summary>
    public long ItemID { get; private set; }

    /// <summary>The amount; the highest one when it is random.</summary>
    public int Count => ZUtility.ParstGiveCount(_amount) is [.., var most] ? most : 0;

    public Status State { get; private set; }

    /// <summary>True when it can be claimed now.</summary>
    public bool IsOpen => ItemID > 0 && State == Status.Open;

    public UIRewardWindow.RewardData Line => new(RType.Item, ItemID, Count);

    public void SetOnClickAction(Action<PassReward> action) => _button.Click.Add(() => action(this));

    public void Assign(long giveID)
    {
        ZGiveContent give = giveID > 0 ? ZContentManager.Assets.GetGive(giveID) : new ZGiveContent();
        ItemID = give.rewardItemIDs.FirstOrDefault();
        _amount = give.itemCount.FirstOrDefault() ?? "";
        Object.SetActive(ItemID > 0);
        if (ItemID <= 0)
            return;
        _item.Assign(ItemID, ShownAmount());
        _name.Text = ShopGoods.NameOf(ItemID);
    }

    public void Show(Status state)
    {
        State = state;
        _lock.SetActive(state == Status.Locked);
        _open.SetActive(state == Status.Open);
        _taken.SetActive(state == Status.Taken);
        _tip.SetWindow(state == Status.Taken ? ItemID : 0, 0);
    }

    /// <summary>Plays the opening of the lock.</summary>
    public async Task Unlock()
    {
        if (ItemID <= 0 || State != Status.Locked)
            return;
        await _effects.Play("open");
        Show(Status.Open);
        await _effects.SetAsFirstFrame("open"); // resets the lock for the next season
    }

    /// <summary>The amount as text; empty for a single item.</summary>
    private string ShownAmount() => Count == 1 ? "" : _amount;
}
