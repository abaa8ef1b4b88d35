/*
 * Holds three separate pictures of a helmet, each reference starting as an empty object rather
 * than null.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a helmet is shown.</summary>
public sealed class ZHelmetContent : IZContent<ZHelmetContent>
{
    public AssetReferenceSprite SmallImageAddr = new();
    public AssetReferenceSprite CardImageAddr = new();
    public AssetReferenceSprite HeadImageAddr = new();
}
