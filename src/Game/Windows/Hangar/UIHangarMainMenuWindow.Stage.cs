/*
 * Shows one aircraft in the hangar with its name, line and rarity, and builds the tables of
 * aircraft that the store offers. A page hands an aircraft and a skin index to
 * SetPerformingAircraft, which stores both, refreshes the texts and then swaps the model.
 * PerformingSkin turns that pair into the skin ID used for the name, the shadow and the prefab. A
 * lock on the window covers the whole swap, and IsAircraftModelLoading reports it to the pages.
 * The tables don't depend on the model and are rebuilt whenever the window is enabled.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// The aircraft in the hangar's scene, and those that the player can get.
public sealed partial class UIHangarMainMenuWindow
{
    /// <summary>A series of aircraft, or all of one tier.</summary>
    public sealed class CategoryData
    {
        /// <summary>The tier; none for a series.</summary>
        public Tier Tier { get; init; }

        public bool IsTier => Tier != Tier.NonTier;

        public List<ZAircraftData> AircraftList { get; private set; } = [];

        /// <summary>
        /// Puts a new list in place of the old one, so a reference taken earlier keeps the unsorted
        /// order. The sort is stable: aircraft with equal DisplayOrder stay in the order in which
        /// they were added.
        /// </summary>
        internal void Sort() => AircraftList = [.. AircraftList.OrderByDescending(aircraft => aircraft.Design.DisplayOrder)];
    }

    /// <summary>Seconds in which the shadow fades in and out, and its alpha.</summary>
    private const float ShadowComes = 0.4f, ShadowGoes = 0.3f, ShadowDepth = 0.7f;

    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _line = null!;
    [FromTemplate] private readonly UIRarity _rarity = null!;

    /// <summary>Shadow that is shown until the first aircraft is loaded.</summary>
    [FromTemplate] private readonly UIImage _shadow = null!;

    private ZAircraftData? _performingAircraft;
    private int _performingAircraftSkinIndex = -1;
    private SceneObject? _aircraftModel;

    /// <summary>Series and tiers by name, in the order of the list.</summary>
    public OrderedDictionary<string, CategoryData> SeriesAircraftTable { get; } = [];

    /// <summary>Series that have aircraft of a tier, by tier.</summary>
    public OrderedDictionary<Tier, List<string>> FilterSeriesTable { get; } = [];

    /// <summary>The series that was chosen on the page before.</summary>
    public string FilterSeries { get; set; } = "";

    public bool IsAircraftModelLoading => ZMonitor.Exist(this);

    /// <summary>
    /// An explicit index wins, then the skin the aircraft wears, then the first of its design.
    /// Index 2 gives the third skin; index -1 with a stored skin of 0 gives the one at index 0.
    /// </summary>
    private long PerformingSkin => _performingAircraft is not { } aircraft ? 0
        : _performingAircraftSkinIndex >= 0 ? aircraft.GetSkinDesignID(_performingAircraftSkinIndex)
        : aircraft.Entity is { Skin: not 0 } entity ? entity.Skin
        : aircraft.GetSkinDesignID(0);

    /// <param name="skinIndex">Index in the aircraft's list of skins; -1 for its current one.</param>
    public async Task SetPerformingAircraft(ZAircraftData? vData, int skinIndex)
    {
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(this);
        // A request during a load is dropped, not queued. The fields are written only after this
        // check, so PerformingSkin stays the same for the load that is under way.
        if (!entry)
            return;
        _performingAircraft = vData;
        _performingAircraftSkinIndex = skinIndex;
        RefreshAircraftInfo();
        await RefreshAircraftModel();
    }

    public void RefreshAircraftInfo()
    {
        if (_performingAircraft is not { } aircraft)
        {
            _name.Text = "";
            _line.Text = "";
            _rarity.Rarity = 0;
            return;
        }

        ZAircraftContent content = ZContentManager.Assets.GetAircraft(aircraft.DesignID);
        // With a negative index the aircraft itself is the title and its series and role the line.
        // Otherwise the skin is the title and the aircraft moves down to the line.
        if (_performingAircraftSkinIndex < 0)
        {
            _name.Text = content.Name;
            _line.Text = ZUtility.GetSeriesAndRole(aircraft.Design);
        }
        else
        {
            _name.Text = ZContentManager.Assets.GetAircraftSkin(PerformingSkin).Name;
            _line.Text = content.Name;
        }

        // The stars belong to the aircraft, so they show for its current skin (-1) and its first
        // one (0); from index 1 on the rarity is 0.
        _rarity.Rarity = _performingAircraftSkinIndex <= 0 ? (int)aircraft.Design.Star : 0;
    }

    public async Task RefreshAircraftModel()
    {
        if (_performingAircraft == null)
        {
            RemoveAircraftModel();
            return;
        }

        if (!ZentorDocument.Instance!.AirplaneSkins.TryGetValue(PerformingSkin, out AirplaneSkin? skin))
        {
            RemoveAircraftModel();
            Log.Error($"Invalid aircraft skin ID {PerformingSkin}");
            return;
        }

        // Only an empty scene needs the shadow, as a previous model stays visible during the load.
        if (_aircraftModel == null)
            ShowShadow(PerformingSkin);
        Template? template = await ResourceBundle.LoadAsync<Template>($"zentor/prefabs/{skin.Prefab}_Hangar");
        RemoveAircraftModel(); // removed only when the next one is loaded, so that the scene is never empty
        // Comes before the check below, so the shadow also goes away when the load has failed.
        FadeShadow(0, ShadowGoes);
        // The window may have closed or its scene may have been unloaded during the wait. By then
        // the old model is gone, and no new one is created.
        if (template == null || !IsRunning || Stage is not { } stage)
            return;
        _aircraftModel = template.Instantiate();
        stage.SetAircraft(_aircraftModel);
    }

    public void RemoveAircraftModel()
    {
        _aircraftModel.OrNone()?.Destroy();
        _aircraftModel = null;
    }

    private void ShowShadow(long skin)
    {
        ZUtility.SetCachedSprite(_shadow, ZContentManager.Assets.GetAircraftSkin(skin).FullImageAddr, setNativeSize: false).Forget();
        FadeShadow(ShadowDepth, ShadowComes);
    }

    private void FadeShadow(float alpha, float seconds)
    {
        // Stops a fade that is still running, which would otherwise work against the new one on
        // the same image.
        Tween.KillAll(_shadow);
        _shadow.FadeTo(alpha, seconds).Unscaled();
    }

    private void RefreshSellableAircraft()
    {
        SeriesAircraftTable.Clear();
        FilterSeriesTable.Clear();
        // The tiers go in before any series because both tables keep the order of insertion. This
        // puts the tiers at the top of the list, and each tier's own name first among its filter
        // entries.
        foreach (Tier tier in (Tier[])[Tier.Tier1, Tier.Tier2, Tier.Tier3, Tier.Tier4])
        {
            string name = ZUtility.GetTierShortName(tier);
            SeriesAircraftTable[name] = new CategoryData { Tier = tier };
            FilterSeriesTable[tier] = [name];
        }

        foreach ((long id, Airplane row) in ZentorDocument.Instance!.Airplanes)
        {
            if (row.StoreType != StoreType.Permanent)
                continue;
            ZAircraftData aircraft = ZUtility.GetDummyAircraftData(id);
            SeriesAircraftTable.TryAdd(row.Series, new CategoryData());
            SeriesAircraftTable[row.Series].AircraftList.Add(aircraft);
            FilterSeriesTable.TryAdd(row.Tier, []);
            // An aircraft is listed twice, under its series and under its tier. One of Tier2 in a
            // series "X" joins both lists, and "X" is added to the names of Tier2 once, however
            // many such aircraft follow.
            if (SeriesAircraftTable.TryGetValue(ZUtility.GetTierShortName(row.Tier), out CategoryData? whole))
                whole.AircraftList.Add(aircraft);
            if (!FilterSeriesTable[row.Tier].Contains(row.Series))
                FilterSeriesTable[row.Tier].Add(row.Series);
        }

        foreach (CategoryData category in SeriesAircraftTable.Values)
            category.Sort();
    }
}
