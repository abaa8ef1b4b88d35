/*
 * Pairs an item's picture with a short name that is stored as a text number.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an item is shown.</summary>
public sealed class ZItemContent : IZContent<ZItemContent>
{
    public long ShortNameID;

    /// <summary>
    /// Looked up again at each read, so it follows a change of ShortNameID.
    /// </summary>
    public string ShortName => TextOf(ShortNameID);

    public AssetReferenceSprite ImageAddr = new();
}
