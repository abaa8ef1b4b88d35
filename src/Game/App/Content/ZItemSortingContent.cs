using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a category of the warehouse is shown.</summary>
public sealed class ZItemSortingContent : IZContent<ZItemSortingContent>
{
    /// <summary>Place in the warehouse: higher ones come first.</summary>
    public long Order;
}
