using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a thing that the shop sells is shown.</summary>
public sealed class ZShopItemContent : IZContent<ZShopItemContent>
{
    public AssetReferenceGameObject EffectPrefabAddr = new();
}
