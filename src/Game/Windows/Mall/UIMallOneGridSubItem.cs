using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>An item of a package. A tap explains it.</summary>
public sealed class UIMallOneGridSubItem : Component, IPointerClick
{
    [FromTemplate] private readonly UIImage _image = null!;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textAmount = null!;

    private ZGiveReceivableItem? _item;

    public void Assign(ZGiveReceivableItem item)
    {
        ZUtility.Show(_image, ShopGoods.PictureOf(item.DesignID, item.Amount)).Forget();
        _textName.Text = ShopGoods.NameOf(item.DesignID);
        _textAmount.Text = ShopGoods.AmountOf(item.DesignID, item.Amount) is { Length: > 0 } amount ? amount : "x1";
        _item = item;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_item is { } thing)
            ShopGoods.Explain(thing);
    }
}
