using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an aircraft is shown.</summary>
public sealed class ZAircraftContent : IZContent<ZAircraftContent>
{
    /// <summary>Picture for cards and icons.</summary>
    public AssetReferenceSprite CardImageAddr = new();

    public AssetReferenceSprite FullImageAddr = new();
}
