/*
 * Tests the cards of pilots and items: how their grids are sorted, which details a card shows, and
 * how the experience bar fills after a flight. Nobody signs in; the constructor loads the design
 * tables from the bundle, and Pilot builds entities by hand from them. Those entities are
 * registered in the CoreObjectManager, which outlives a single test, so their IDs are gathered in
 * _made and Dispose takes them out again before it ends the game.
 */
using Zentor.Game.Rules;
using Zentor.Networking;
using static Zentor.Game.Windows.UIPilotTesselGridAdapter;

namespace Zentor.Windows.Tests.Cards;

public sealed class PilotCardTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly List<CoreID> _made = [];

    public PilotCardTests() => CoreObjectManager.Instance.loadBinary(ResourceBundle.Load<TextAsset>("default/AllDataSheet")!.Bytes);

    public void Dispose()
    {
        _made.ForEach(id => CoreObjectManager.Instance.removeCoreObject(id));
        _game.Dispose();
    }

    /// <summary>
    /// The levels are 5, 3, 9 and 30 for 1001, 1002, 1003 and 1009. The empty place stays first and
    /// 1009, who has no stars, stays last in either direction, although its level is the highest.
    /// Ascending turns the tie between equal stars round as well: 1001 with level 5 comes before
    /// 1003 with level 9.
    /// </summary>
    [Theory]
    [InlineData(SortType.None, false, "nobody 1001 1002 1003 1009")]
    [InlineData(SortType.Level, false, "nobody 1003 1001 1002 1009")]
    [InlineData(SortType.Level, true, "nobody 1002 1001 1003 1009")]
    [InlineData(SortType.Star, false, "nobody 1002 1003 1001 1009")] // 1003 and 1001 have as many stars: the higher level first
    [InlineData(SortType.Star, true, "nobody 1001 1003 1002 1009")]
    public void Pilots_are_sorted_between_nobody_and_those_who_have_not_joined(SortType type, bool ascending, string expected)
    {
        var grid = SceneObject.CreateUi("grid").Add<UIPilotTesselGridAdapter>();
        // No stars mean that the pilot has not joined. For the empty place the comparison of null
        // with 0 is false, so it isn't marked.
        grid.SetNewData([.. new[] { Pilot(1001, 5, 1), Pilot(1002, 3, 2), null, Pilot(1003, 9, 1), Pilot(1009, 30, 0) }
            .Select(pilot => new ZPilotGridItemData { Data = pilot, NotJoined = pilot?.Entity!.Star == 0 })]);
        grid.Sort(type, ascending, false);
        Assert.Equal(expected, string.Join(' ', grid.Data.Select(item => item.Data == null ? "nobody" : $"{item.Data.DesignID}")));
        // Sorting also numbers the items anew, whatever place they had before.
        Assert.Equal([0, 1, 2, 3, 4], grid.Data.Select(item => item.Index));
    }

    /// <summary>
    /// A detail is shown if both the sorting and the place allow it. TotalDPS reaches the bar but
    /// not the normal card, whose own flags lack it.
    /// </summary>
    [Theory]
    [InlineData(UIPilotUnit.UIType.Formation, SortType.Level, "Icon, Name, Rarity, Level, Type")]
    [InlineData(UIPilotUnit.UIType.Bar, SortType.TotalDPS, "Icon, Rarity, Type, TotalDPS")]
    [InlineData(UIPilotUnit.UIType.Normal, SortType.TotalDPS, "Icon, Rarity")]
    public void A_card_says_what_it_is_sorted_by(UIPilotUnit.UIType place, SortType type, string expected) =>
        Assert.Equal(expected, $"{UIPilotUnit.GetDisplayableGoFlagBySortType(type) & UIPilotUnit.GetDisplayableGoFlagByUIType(place)}");

    [Fact]
    public void A_flight_fills_the_bar_level_by_level()
    {
        // What levels 3, 4 and 5 ask for, the three that lie between the start and level 6.
        long[] needs = [.. Enumerable.Range(3, 3)
            .Select(level => (long)ZentorDocument.Instance!.Upgrades[21040100 + level].UpgradeValue.WingmanExp)];
        ZPilotData pilot = Pilot(1001, 6, 1);
        // The pilot is added at level 3 with 10 points and the same entity is changed afterwards,
        // so the test relies on the list keeping the earlier figures.
        var before = new ZBattlePreResultData();
        pilot.Entity!.Lv = 3;
        pilot.Entity.Exp = 10;
        before.Add(pilot.Entity);
        pilot.Entity.Lv = 6;
        pilot.Entity.Exp = 7;
        GameData.SetData(ZDefine.KEY_GAME_LAST_WINGMAN_LIST, before);

        UIPilotExpItem item = _game.Start(() => Assets.Find<Template>("cards/PilotExpItem")!.Instantiate().Get<UIPilotExpItem>()!);
        _game.Do(() => item.Setup(pilot));
        // Three whole levels, less the 10 points the pilot already had, plus the 7 that count
        // towards the next level.
        long gain = needs.Sum() - 10 + 7;
        Assert.True(_game.Shows("3") && _game.Shows("+0"));
        _game.Do(() => item.Play(0.5, 1));
        // Adding one before the whole division rounds a half up: a gain of 101 shows 51 halfway.
        Assert.True(_game.Shows($"+{(gain + 1) / 2:N0}"));
        _game.Do(() => item.Play(1, 1));
        _game.Wait(1);
        Assert.True(_game.Shows("6") && _game.Shows($"+{gain:N0}"));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void A_pilot_at_the_highest_level_of_the_stars_has_a_full_bar_after_a_flight()
    {
        // One star allows no higher level than this, so the 30 points gained below are not
        // announced, and the bar is full instead of showing a part.
        ZPilotData pilot = Pilot(1001, ZentorDocument.Instance!.GameConfigs.GetPilotLevelMax(1), 1);
        var before = new ZBattlePreResultData();
        before.Add(pilot.Entity!);
        pilot.Entity!.Exp = 30;
        GameData.SetData(ZDefine.KEY_GAME_LAST_WINGMAN_LIST, before);
        UIPilotExpItem item = _game.Start(() => Assets.Find<Template>("cards/PilotExpItem")!.Instantiate().Get<UIPilotExpItem>()!);
        _game.Do(() => item.Setup(pilot));
        _game.Do(() => item.Play(1, 1));
        Assert.False(_game.Shows("+30"));
        Assert.Equal(1, item.Object.AllBelow<UIImage>().Single(image => image.Object.Name == "expProgressImage").FillAmount);
    }

    [Fact]
    public void The_favourite_comes_first_after_an_empty_place()
    {
        var grid = SceneObject.CreateUi("grid").Add<UIItemTesselGridAdapter>();
        // The 0 becomes an item without data, the empty place that has to stay in front of the
        // favourite.
        grid.SetNewData([.. new long[] { 50300001, 50300002, 0, 50300003 }
            .Select(id => new ZItemGridItemData { Data = id > 0 ? ZUtility.GetDummyItemData(id) : null })]);
        grid.SortByFavorite(50300003, false);
        // The order of the items behind the favourite is left open.
        Assert.Equal([null, 50300003L], grid.Data.Take(2).Select(item => item.Data?.DesignID));
    }

    /// <summary>
    /// Registers a new entity under the design's number, which must exist among the wingmen. Asking
    /// twice for one design within a test would take the first entity out of the manager.
    /// </summary>
    private ZPilotData Pilot(long design, int level, int stars)
    {
        var id = new CoreID(WingmanEntity.Category, design);
        CoreObjectManager.Instance.removeCoreObject(id); // an earlier test may have left one
        _made.Add(id);
        var entity = (WingmanEntity)CoreObjectManager.Instance.createCoreObject(id);
        entity.Template = design;
        entity.Lv = level;
        entity.Star = stars;
        return new ZPilotData(entity, ZentorDocument.Instance!.Wingmen[design], design);
    }
}
