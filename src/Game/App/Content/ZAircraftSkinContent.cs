using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a skin is shown.</summary>
public sealed class ZAircraftSkinContent : IZContent<ZAircraftSkinContent>
{
    public AssetReferenceSprite CardImageAddr = new();
    public AssetReferenceSprite FullImageAddr = new();

    /// <summary>Picture of the aircraft in flight, seen from beside it.</summary>
    public AssetReferenceSprite AloftImageAddr = new();
}
