using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What is in the parcels, as honest as a post office.</summary>
public sealed class UIMallGachaProbabilityWindow : UIGenericWindow
{
    private const int TitleID = 800803002;

    [FromTemplate] private readonly UIText _textGachaTitle = null!;
    [FromTemplate] private readonly UIMallGachaProbabilityDescItem _uiProbDescItemRes = null!;

    private readonly List<SceneObject> _rows = [];

    public void Assign(long gachaDesignID, string title)
    {
        _textGachaTitle.Text = string.Format(CultureInfo.CurrentCulture, LocalizationManager.Get(TitleID), title);
        foreach (SceneObject row in _rows)
            row.Destroy();
        _rows.Clear();
        if (ZentorDocument.Instance!.Gacha.GetValueOrDefault(gachaDesignID)?.GeneralSetting is not { } setting)
            return;
        long[] shown = ZContentManager.Assets.GetGachaProb(gachaDesignID).DisplayItemIDs;
        int items = 0;
        foreach (ZGiveProbabilityData group in ZUtility.GetGiveProbabilityDataList(setting.GeneralDraw))
        {
            bool isAircraft = group.Category == ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY;
            if (!isAircraft && items >= shown.Length)
            {
                Log.Error($"Invalid index {items} to get display item ID, gacha ID = {gachaDesignID}");
                continue;
            }

            SceneObject copy = _uiProbDescItemRes.Object.Copy();
            copy.SetActive(true);
            _rows.Add(copy);
            var row = copy.Get<UIMallGachaProbabilityDescItem>()!;
            if (isAircraft)
                row.ShowAircraft(group.AircraftStarValue, group.Weight, group.TotalWeight);
            else
                row.ShowItem(shown[items++], group.Weight, group.TotalWeight);
        }
    }
}
