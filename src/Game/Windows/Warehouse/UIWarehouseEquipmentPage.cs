/*
 * Shows the upgrade items of the selected series, one row for each version, with a slot for each
 * of six part categories. The base class handles the series list, selection and selling, and calls
 * ShowDetail to fill the rows, which are kept and reused from one series to the next.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The page of upgrade items for parts, with a row for each version of a series.</summary>
public sealed class UIWarehouseEquipmentPage : UIWarehouseSeriesPage
{
    [FromTemplate] private readonly SceneObject _goDetailItemRoot = null!;

    /// <summary>Inactive sample of a row.</summary>
    [FromTemplate] private readonly UIEquipmentDetailItem _uiDetailItemRes = null!;

    private readonly List<UIEquipmentDetailItem> _equipmentDetailItemList = [];

    protected override ItemType Type => ItemType.ComponentEnhancements;

    protected override ZentorEventItemViewedArgs.UIType ViewedType => ZentorEventItemViewedArgs.UIType.Equipment;

    protected override long DetailTitle => ZDefine.LOCALIZATION_EQUIP_TYPE_TITLE;

    protected override void ShowDetail(SeriesContent series)
    {
        var versions = series.Items.GroupBy(item => item.Value.Version).ToArray();
        // Runs past the versions to hide rows left from a longer series: with 2 versions and 5
        // rows, rows 0 and 1 are filled and 2 to 4 hidden.
        for (int i = 0; i < Math.Max(versions.Length, _equipmentDetailItemList.Count); i++)
        {
            if (i == _equipmentDetailItemList.Count)
                _equipmentDetailItemList.Add(_uiDetailItemRes.Copy(_goDetailItemRoot));
            UIEquipmentDetailItem row = _equipmentDetailItemList[i];
            row.Object.SetActive(i < versions.Length);
            if (i >= versions.Length)
                continue;
            Airplane? aircraft = ZentorDocument.Instance!.Airplanes.Values.FirstOrDefault(plane =>
                plane.Series == series.SeriesName && plane.Version == versions[i].Key);
            row.SetTitle($"{ZUtility.GetSeriesTitle(series.SeriesName)} - {versions[i].Key}",
                aircraft == null ? "" : LocalizationManager.Get(aircraft.NameID));
            // A category without an item gives key 0, which keeps the six positions fixed. Items
            // are sorted by ID, so the highest ID wins among duplicates.
            row.Assign([.. Enumerable.Range((int)WeaponCategory.Engine, 6)
                .Select(part => versions[i].LastOrDefault(item => (int)item.Value.WeaponCategory == part).Key)]);
            row.SetOnClickAction(EquipmentItemOnClick);
        }
    }
}
