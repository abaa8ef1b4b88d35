using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a currency is shown.</summary>
public sealed class ZCurrencyContent : IZContent<ZCurrencyContent>
{
    public AssetReferenceSprite ImageAddr = new();
}
