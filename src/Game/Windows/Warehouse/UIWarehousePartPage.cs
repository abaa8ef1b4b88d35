using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The page of components, with a row for each part of the series' aircraft.</summary>
public sealed class UIWarehousePartPage : UIWarehouseSeriesPage
{
    /// <summary>Rows from the engine to the missiles.</summary>
    [FromTemplate] private readonly UIPartDetailItem[] _parts = null!;

    protected override ItemType Type => ItemType.Components;

    protected override ZentorEventItemViewedArgs.UIType ViewedType => ZentorEventItemViewedArgs.UIType.Part;

    protected override long DetailTitle => ZDefine.LOCALIZATION_PART_TYPE_TITLE;

    protected override void ShowDetail(SeriesContent series)
    {
        for (int i = 0; i < _parts.Length; i++)
        {
            WeaponCategory part = WeaponCategory.Engine + i;
            _parts[i].Assign([.. Enumerable.Range((int)Rarity.Common, 3).Select(rarity =>
                series.Items.LastOrDefault(item => item.Value.WeaponCategory == part && (int)item.Value.Rarity == rarity).Key)]);
            _parts[i].SetOnClickAction(EquipmentItemOnClick);
        }

        // What the player has comes first: six rows don't fit the page.
        int place = 0;
        foreach (UIPartDetailItem row in _parts.OrderByDescending(row => row.HasAny))
            row.Object.SiblingIndex = place++;
    }
}
