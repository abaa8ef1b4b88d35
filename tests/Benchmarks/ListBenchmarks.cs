/*
 * Measures one frame of the game's lists, columns and campaign map while they scroll. A targeted
 * setup builds the content for its benchmark and leaves the view in _list, _column or _map; the
 * benchmark then only moves that view and steps the game. Show, ShowColumn and ShowSeason scroll
 * for hundreds of frames before they return, so that pictures and texts made on first sight stay
 * out of the measurement. _way holds the scroll position in the terms of the view in use: a
 * distance for lists, a fraction below 1 for columns.
 */
using System.Globalization;
using BenchmarkDotNet.Attributes;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;
using Zentor.Tests;

namespace Zentor.Benchmarks;

/// <summary>
/// A frame in which a long list moves by a row and binds its cells anew, or a large map moves: no garbage, and as fast as
/// a short one. With the real content, without servers and without the device's work.
/// </summary>
[MemoryDiagnoser]
public class ListBenchmarks
{
    private const int Entries = 1000, Stops = 60;

    private static int _made; // counts over all benchmarks of a run, since the client keeps all objects

    private readonly HeadlessGame _game = new();
    private RecyclingView _list = null!;
    private QVScrollRect _map = null!;
    private UIScrollView _column = null!;
    private float _way;

    /// <summary>
    /// The target has to name the benchmark that the setup belongs to; without its setup, the view
    /// that the benchmark moves would still be null.
    /// </summary>
    [GlobalSetup(Target = nameof(Aircraft))]
    public void ShowAircraft() => ShowAircraft("HangarMainMenu");

    /// <summary>The cards of aircraft in a fleet also show their place.</summary>
    [GlobalSetup(Target = nameof(FleetAircraft))]
    public void ShowFleetAircraft() => ShowAircraft("Formation");

    [GlobalSetup(Target = nameof(Pilots))]
    public void ShowPilots() => ShowPilots("None");

    [GlobalSetup(Target = nameof(FleetPilots))]
    public void ShowFleetPilots() => ShowPilots("Formation");

    /// <summary>
    /// The place goes into the cell's template; all else is the same for both aircraft lists.
    /// Levels and flags vary with the index, so that neighbouring cells differ: entry 35 has engine
    /// level 6 (1 + 35 % 6) and is equipped, as 35 is a multiple of 7.
    /// </summary>
    private void ShowAircraft(string place)
    {
        long[] designs = [.. ZentorDocument.Instance!.Airplanes.Keys];
        Show<UIAircraftTesselGridAdapter, ZAircraftGridItemData, UIAircraftTesselItem>(
            "perGroup=\"4\"", $"<Use template=\"cards/AircraftCell\" name=\"Cell\" active=\"false\" place=\"{place}\"/>", i =>
            {
                AirplaneEntity entity = Make<AirplaneEntity>(AirplaneEntity.Category);
                entity.Template = designs[i % designs.Length];
                entity.EngineLv = 1 + i % 6;
                entity.ArmorLv = 1;
                entity.FireControlLv = 1;
                entity.GunLv = 1;
                entity.RocketLv = 1;
                entity.MissileLv = 1;
                return new ZAircraftGridItemData
                {
                    Data = new ZAircraftData(entity, ZentorDocument.Instance.Airplanes[entity.Template], entity.Template, i % 5 == 0),
                    IsEquipped = i % 7 == 0,
                    UserName = i % 7 == 0 ? "Wingman 1" : "",
                };
            });
    }

    private void ShowPilots(string place)
    {
        // Designs are dealt out in turn and start again when the document's wingmen run out.
        long[] designs = [.. ZentorDocument.Instance!.Wingmen.Keys];
        Show<UIPilotTesselGridAdapter, ZPilotGridItemData, UIPilotTesselItem>(
            "perGroup=\"4\"", $"<Use template=\"cards/PilotCell\" name=\"Cell\" active=\"false\" place=\"{place}\"/>", i =>
            {
                WingmanEntity entity = Make<WingmanEntity>(WingmanEntity.Category);
                entity.Template = designs[i % designs.Length];
                entity.Lv = 1 + i % 30;
                entity.Star = 1 + i % 3;
                return new ZPilotGridItemData
                {
                    Data = new ZPilotData(entity, ZentorDocument.Instance.Wingmen[entity.Template], entity.Template),
                    IsEquipped = i % 7 == 0,
                    UserName = i % 7 == 0 ? "Wingman 1" : "",
                };
            });
    }

    [GlobalSetup(Target = nameof(Chapters))]
    public void ShowChapters()
    {
        _game.SignIn(); // the cards' locks need the player's preferences
        // The same chapter in each row; only the gained points vary, from 0 to 10, so that cells
        // still have something to bind anew.
        Show<UIChapterTesselGridAdapter, ZChapterGridItemData, UIChapterTesselGridItem>(
            "perGroup=\"1\"", "<Use template=\"campaign/Chapter\" name=\"Cell\" active=\"false\"/>",
            i => new ZChapterGridItemData
            {
                ChapterID = 1, FirstStageID = 20000101, IsUnlocked = true, TotalPoint = 10, GainedPoint = i % 11,
            });
    }

    /// <summary>The arena's list.</summary>
    [GlobalSetup(Target = nameof(Rivals))]
    public void ShowRivals() => Show<UIPVPRankingTesselGridAdapter, ZPVPRankingGridItemData, UIPVPRankingTesselItem>(
        "perGroup=\"1\"", "<Use template=\"arena/Line\" name=\"Cell\" active=\"false\"/>",
        i => new ZPVPRankingGridItemData
        {
            PlayerData = new UIPVPWindow.PlayerData(i, 20_000 - 7 * i, i + 1, 1 + i % 10, 50500001 + i % 5, $"Rival {i}", i % 9 == 0),
            IsPlayer = i == 20,
            IsGroupRanking = true,
        });

    [GlobalSetup(Target = nameof(Map))]
    public void ShowMap()
    {
        // Written from stop 60 down to 1, so that the stop a _nextStage names stands earlier in
        // the text; stop 60 has no next. Stops lie 90 apart, from x -2710 to 2600, at five heights
        // from -200 to 120. The invariant culture keeps the minus sign the same on each machine.
        string stops = string.Concat(Enumerable.Range(1, Stops).Reverse().Select(i => string.Create(CultureInfo.InvariantCulture,
            $"<Use template=\"campaign/Stop\" name=\"Stop{i}\" x=\"{i * 90 - 2800}\" y=\"{i % 5 * 80 - 200}\" _stageID_Normal=\"{20000101 + i % 5}\" {(i < Stops ? $"_nextStage=\"#Stop{i + 1}\"" : "")}/>")));
        SceneObject made = new Template("map", $"""
            <UIChapterMap _entryStageItem="#Stop1" _viewBound="#Eye" _contentBound="#Land">
              <QVScrollRect set="_scrollRect" name="Eye" fill="0" horizontal="true" vertical="false" content="#Land" onBeginDrag="OnScrollBeginDrag"><With.NullGraphic/>
                <Panel name="Land" size="6000 940">{stops}</Panel>
              </QVScrollRect>
            </UIChapterMap>
            """).Instantiate();
        _map = made.GetBelow<QVScrollRect>()!;
        _game.Do(() =>
        {
            foreach (UIStageItem stop in made.AllBelow<UIStageItem>())
            {
                stop.OnInit(1, _ => { });
                stop.Refresh(selected: false);
            }
        });
        _game.Step(60);
    }

    [GlobalSetup(Target = nameof(Letters))]
    public void ShowLetters()
    {
        ShowColumn(Entries, "<Use template=\"mail/EmailItem\"/>",
            (UIEmailItem letter, int i) => letter.Assign(new MailContent(i + 1, 100, "840000011", "840000012",
                [.. Enumerable.Range(0, i % 6).Select(_ => new MailAttachment(new CoreID("Item", ZDefine.ITEM_COIN), 12_000))],
                EMailType.EMT_NOTICE, 9 * 86400)));
    }

    [GlobalSetup(Target = nameof(Banners))]
    public void ShowBanners()
    {
        // Keeps only shops whose whole path to ShopType is set, since the goods are read below
        // without null checks.
        long[] shops = [.. ZentorDocument.Instance!.ShopSetting.Where(shop => shop.Value.PageType?.Activity?.ShopType != null)
            .Select(shop => shop.Key)];
        ShowColumn(40, "<Use template=\"mall/Bundle\"/>", (UIMallActivityItem banner, int i) =>
        {
            // Forty banners share the shops in turn. At least one shop has to pass the filter, as
            // the index is taken modulo their number.
            long shop = shops[i % shops.Length];
            SShopItem[] goods = [.. ZentorDocument.Instance.ShopSetting[shop].PageType.Activity.ShopType.ShopItemID
                .Select(item => new SShopItem(item, 1, 1))];
            banner.Assign(UIMallWindow.ShopData.Of(new SShop(shop, goods, 50_000, 3 * 86400))!);
        });
    }

    /// <summary>Thirty levels, with the season's clocks above them.</summary>
    [GlobalSetup(Target = nameof(Pass))]
    public void ShowPass() => ShowSeason("TabRewards");

    [GlobalSetup(Target = nameof(Errands))]
    public void ShowErrands() => ShowSeason("TabSeason");

    /// <summary>
    /// Opens the season window and turns to the named tab. The steps between matter: the window
    /// must be up before the tap, and the tab must have changed before the search, because Single
    /// throws unless exactly one scroll view is active.
    /// </summary>
    private void ShowSeason(string tab)
    {
        _game.SignIn();
        UIElitePassWindow window = _game.Run(() => _game.Windows.OpenWindow<UIElitePassWindow>(opened => opened.RefreshWindowInfo()))!;
        _game.Step(300); // the first level has opened
        _game.Tap(tab);
        _game.Step(60);
        _column = window.Object.AllBelow<UIScrollView>().Single(view => view.Object.ActiveInHierarchy);
        for (int i = 0; i < 200; i++)
            ScrollColumn();
    }

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark]
    public void Aircraft() => Scroll();

    [Benchmark]
    public void FleetAircraft() => Scroll();

    [Benchmark]
    public void Pilots() => Scroll();

    [Benchmark]
    public void FleetPilots() => Scroll();

    [Benchmark]
    public void Chapters() => Scroll();

    [Benchmark]
    public void Rivals() => Scroll();

    [Benchmark]
    public void Map()
    {
        // Crosses the map in about 77 frames (1 / 0.013), then starts again near 0.
        _map.HorizontalPosition = (_map.HorizontalPosition + 0.013f) % 1;
        _game.Step();
    }

    [Benchmark]
    public void Letters() => ScrollColumn();

    /// <summary>With their clocks.</summary>
    [Benchmark]
    public void Banners() => ScrollColumn();

    [Benchmark]
    public void Pass() => ScrollColumn();

    [Benchmark]
    public void Errands() => ScrollColumn();

    /// <summary>
    /// One counter serves all categories, so no two entries get the same number.
    /// </summary>
    private static T Make<T>(string category) where T : CoreObject =>
        (T)CoreObjectManager.Instance.createCoreObject(new CoreID(category, ++_made));

    /// <summary>
    /// Builds a list of type TList with 1,000 entries from make and warms it up. The class name
    /// doubles as the template's element name, and the inactive cell is the pattern that the item
    /// parameter points to.
    /// </summary>
    private void Show<TList, TData, TCell>(string settings, string cell, Func<int, TData> make)
        where TList : ZTesselGridAdapter<TData, TCell> where TData : DirtyControlData where TCell : ZTesselItem<TData>
    {
        CoreObjectManager.Instance.loadBinary(ResourceBundle.Load<TextAsset>("default/AllDataSheet")!.Bytes);
        TList list = new Template("list",
            $"<{typeof(TList).Name} size=\"900 1000\"><Parameters item=\"#Cell\" gap=\"12 12\" {settings}/>{cell}</{typeof(TList).Name}>")
            .Instantiate<TList>();
        _game.Do(() =>
        {
            list.SetNewData([.. Enumerable.Range(0, Entries).Select(make)]);
            list.ResetItems();
        });
        // Has to be set before the warm-up, because Scroll reads it.
        _list = list;
        for (int i = 0; i < 200; i++)
            Scroll(); // all pictures are there, and all texts have their letters
    }

    private void Scroll()
    {
        // Moves by one group and wraps after 125, an eighth of Entries. With one cell per group
        // that is the first eighth of the list, with four per group the first half. The 200
        // warm-up frames thus go round once and on to group 75.
        _way = (_way + _list.GroupStep) % (_list.GroupStep * Entries / 8);
        _list.Offset = _way;
        _game.Step();
    }
    /// <summary>
    /// Fills a plain column, whose template holds every row from the start, where Show gives its
    /// list a single pattern cell. fill gets each row's component with its index.
    /// </summary>
    private void ShowColumn<T>(int count, string row, Action<T, int> fill) where T : Component
    {
        _game.SignIn(); // the rows' marks need the player's preferences
        _column = new Template("column",
            $"<Use template=\"shared/ScrollView\" size=\"804 1000\" gap=\"22\">{string.Concat(Enumerable.Repeat(row, count))}</Use>")
            .Instantiate<UIScrollView>();
        _game.Do(() =>
        {
            foreach ((int i, T one) in _column.Object.AllBelow<T>().Index())
                fill(one, i);
        });
        for (int i = 0; i < 400; i++)
            ScrollColumn();
    }

    private void ScrollColumn()
    {
        // A pass takes about 770 frames (1 / 0.0013), in which the position falls from 1 towards 0
        // and then jumps back. The 400 warm-up frames of ShowColumn cover about half of it, the
        // 200 of ShowSeason about a quarter.
        _way = (_way + 0.0013f) % 1;
        _column.VerticalPosition = 1 - _way;
        _game.Step();
    }
}
