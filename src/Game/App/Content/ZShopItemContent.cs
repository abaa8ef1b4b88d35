using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an item of the shop is shown.</summary>
public sealed class ZShopItemContent : IZContent<ZShopItemContent>
{
    public AssetReferenceGameObject EffectPrefabAddr = new();
}
