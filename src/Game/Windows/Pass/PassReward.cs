using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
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

    /// <summary>What the design data gives.</summary>
    private (long Item, string Amount) _gift;

    /// <summary>True when the player already has what is given, and gets duskstone for it.</summary>
    public bool IsSecond => ItemID != _gift.Item;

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
        _gift = (give.rewardItemIDs.FirstOrDefault(), give.itemCount.FirstOrDefault() ?? "");
        Object.SetActive(_gift.Item > 0);
        Fill(_gift);
    }

    public void Show(Status state)
    {
        State = state;
        if (state != Status.Taken) // what was taken stays as it was
            Fill(ZClient.Account?.WhatComesFor(_gift.Item, _gift.Amount) ?? _gift);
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

    private void Fill((long Item, string Amount) gift)
    {
        if (gift == (ItemID, _amount))
            return;
        (ItemID, _amount) = gift;
        _item.Assign(ItemID, ShownAmount());
        _name.Text = ShopGoods.NameOf(ItemID);
    }

    /// <summary>The amount as text; empty for a single item.</summary>
    private string ShownAmount() => Count == 1 ? "" : _amount;
}
