using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a part at a level is shown.</summary>
public sealed class ZEquipContent : IZContent<ZEquipContent>
{
    public AssetReferenceSprite BeforeUpgradeImageAddr = new();
    public AssetReferenceSprite AfterUpgradeImageAddr = new();
    public AssetReferenceSprite NewPartImageAddr = new();
}
