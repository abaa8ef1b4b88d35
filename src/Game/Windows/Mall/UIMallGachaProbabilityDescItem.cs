using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>One kind of thing in a parcel, and how likely it is.</summary>
public sealed class UIMallGachaProbabilityDescItem : Component
{
    [FromTemplate] private readonly SceneObject _goAircraftInfoRoot = null!;
    [FromTemplate] private readonly UIRarity _uiRarity = null!;
    [FromTemplate] private readonly SceneObject _goItemInfoRoot = null!;
    [FromTemplate] private readonly UIImage _imageItem = null!;
    [FromTemplate] private readonly UIText _textItemName = null!;
    [FromTemplate] private readonly TooltipShower _tooltipShower = null!;
    [FromTemplate] private readonly UIText _textProb = null!;

    /// <summary>As long as its share, which is drawn to scale.</summary>
    [FromTemplate] private readonly UIImage _bar = null!;

    public void ShowAircraft(int star, double weight, double totalWeight)
    {
        _uiRarity.Rarity = star;
        Show(true, weight / totalWeight);
    }

    public void ShowItem(long displayItemID, double weight, double totalWeight)
    {
        ZUtility.SetImageAsync(_imageItem, displayItemID).Forget();
        _textItemName.Text = ShopGoods.NameOf(displayItemID);
        _tooltipShower.SetWindow(displayItemID, 0);
        Show(false, weight / totalWeight);
    }

    private void Show(bool isAircraft, double share)
    {
        _goAircraftInfoRoot.SetActive(isAircraft);
        _goItemInfoRoot.SetActive(!isAircraft);
        _textProb.Text = string.Create(CultureInfo.InvariantCulture, $"{share * 100:N2}%");
        _bar.FillAmount = (float)share;
    }
}
