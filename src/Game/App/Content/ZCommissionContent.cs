using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an officer rank is shown.</summary>
public sealed class ZCommissionContent : IZContent<ZCommissionContent>
{
    public AssetReferenceSprite ImageAddr = new();
}
