using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="ZTesselGridAdapter{TData, TCell}"/>
public sealed class UIItemTesselGridAdapter : ZTesselGridAdapter<ZItemGridItemData, UIItemTesselItem>
{
    /// <summary>Puts empty places first, then the favourite present, then the items that the player has got last.</summary>
    public void SortByFavorite(long itemID, bool doRefresh)
    {
        ZItemGridItemData[] sorted = [.. Data.OrderBy(item => item.Data != null)
            .ThenByDescending(item => item.Data?.DesignID == itemID).ThenByDescending(item => item.Data?.Entity?.ID ?? CoreID.Empty)];
        for (int i = 0; i < sorted.Length; i++)
            Data[i] = sorted[i];
        if (doRefresh)
            ResetItems();
    }
}
