using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an item that one pays with is shown.</summary>
public sealed class ZCurrencyContent : IZContent<ZCurrencyContent>
{
    public AssetReferenceSprite ImageAddr = new();
}
