/*
 * Lists a draw's rewards, built anew by each Assign: the old rows go, ShowRaised adds the aircraft
 * with raised weights, and then each reward group gets a row of its own. Copy makes the rows from
 * templates and records them in _rows, which is how the next Assign finds them for removal.
 * FitList sets the height at the end, and again through Resized when a tap changes a row.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Lists everything that a draw can give, with the probabilities.</summary>
public sealed class UIMallGachaProbabilityWindow : UIGenericWindow
{
    private const int TitleID = ZDefine.LOCALIZATION_MALL_GACHA_PROBABILITY_TITLE, RaisedID = ZDefine.LOCALIZATION_MALL_GACHA_PROBABILITY;

    [FromTemplate] private readonly UIText _textGachaTitle = null!;

    /// <summary>Shown for draws with raised probabilities.</summary>
    [FromTemplate] private readonly SceneObject _goProbUpInfoRoot = null!;
    [FromTemplate] private readonly UIText _textProbUpTitle = null!;
    [FromTemplate] private readonly UIText _textProbUpValue = null!;
    [FromTemplate] private readonly UIMallGachaProbabilityUpItem _uiProbUpItemRes = null!;
    [FromTemplate] private readonly UIMallGachaProbabilityDescItem _uiProbDescItemRes = null!;

    [FromTemplate] private readonly UIScrollView _scroll = null!;
    [FromTemplate] private readonly SceneObject _list = null!;

    private readonly List<SceneObject> _rows = [];
    private float _largestHeight;

    /// <summary>
    /// Taken before FitList first changes the height; read later, it would be the height of some
    /// earlier list, and the window could no longer grow back.
    /// </summary>
    protected override void OnWindowAwake() => _largestHeight = _scroll.Rect.Height;

    public void Assign(long gachaDesignID, string title)
    {
        _textGachaTitle.Text = LocalizationManager.Format(TitleID, title);
        foreach (SceneObject row in _rows)
        {
            row.SetActive(false); // a destroyed row takes space until the end of the frame
            row.Destroy();
        }

        _rows.Clear();
        // ShowRaised only ever switches this on, so it has to be off for a draw without raised
        // probabilities.
        _goProbUpInfoRoot.SetActive(false);
        // A draw without a row or a general setting leaves just the title and an empty list.
        if (ZentorDocument.Instance!.Gacha.GetValueOrDefault(gachaDesignID)?.GeneralSetting is not { } setting)
            return;
        ShowRaised([.. ZUtility.GetGiveProbabilityUpDataList(setting.GeneralDraw).OrderByDescending(one => one.AircraftData.Design.Star)]);
        long[] shown = ZContentManager.Assets.GetGachaProb(gachaDesignID).DisplayItemIDs;
        // Counts item groups only, since DisplayItemIDs has no entries for aircraft: in the order
        // aircraft, item, aircraft, item, the two items use shown[0] and shown[1].
        int items = 0;
        foreach (ZGiveProbabilityData group in ZUtility.GetGiveProbabilityDataList(setting.GeneralDraw))
        {
            bool isAircraft = group.Category == ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY;
            if (!isAircraft && items >= shown.Length)
            {
                Log.Error($"Invalid index {items} to get display item ID, gacha ID = {gachaDesignID}");
                // Only this group is left out; aircraft that come later still get their rows.
                continue;
            }

            UIMallGachaProbabilityDescItem row = Copy(_uiProbDescItemRes);
            if (isAircraft)
                row.ShowAircraft(group);
            else
                row.ShowItem(shown[items++], group);
            row.Resized = FitList;
        }

        FitList();
        _scroll.VerticalPosition = 1; // the last list may have been scrolled
    }

    /// <summary>Fits the window's height to its rows, up to the screen's.</summary>
    private void FitList()
    {
        UILayout.Rebuild(Object);
        UILayout.Rebuild(_list); // texts wrap at the list's current width
        // With a largest height of 700, a list of 300 gives a window of 300, and a list of 900
        // gives 700 and scrolls.
        _scroll.Rect.Height = MathF.Min(_largestHeight, _list.Rect.Height);
    }

    private void ShowRaised(ZGiveProbabilityUpData[] raised)
    {
        if (raised.Length == 0)
            return;
        _goProbUpInfoRoot.SetActive(true);
        _textProbUpTitle.Text = LocalizationManager.Format(RaisedID, "");
        // One factor stands for all rows and comes from the first, which has the most stars after
        // the sorting in Assign: a weight raised from 10 to 30 reads x3.
        _textProbUpValue.Text = $"x{NumberTexts.Grouped[raised[0].NewWeight / raised[0].OldWeight]}";
        foreach (ZGiveProbabilityUpData one in raised)
            Copy(_uiProbUpItemRes).ShowAircraft((int)one.AircraftData.Design.Star, one.DesignID);
    }

    /// <summary>
    /// The template's own object must carry the component, as Get looks for it on the copy.
    /// </summary>
    private T Copy<T>(T template) where T : Component
    {
        SceneObject copy = template.Object.Copy();
        copy.SetActive(true);
        _rows.Add(copy);
        return copy.Get<T>()!;
    }
}
