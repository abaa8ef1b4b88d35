/*
 * Tests a grid of numbered cells in a bare world, without the rest of the game: how touches are
 * told apart, when cells are drawn again and how pages turn. Make builds the grid from template
 * text, Fill gives it data and lays out the cells, and Post sends one touch and steps the world so
 * that it is handled. The length of a press or swipe is the time passed to Step, so nothing really
 * waits. The constructor registers this assembly's components first, because the template names
 * them.
 */
using System.Numerics;

namespace Zentor.Windows.Tests.Cards;

public sealed class NumberData : ZTesselGridItemData<NumberData>
{
    /// <summary>
    /// The setter goes through Set, which compares old and new; a value that stays the same must
    /// not cause a drawing.
    /// </summary>
    public int Number { get; set => Set(ref field, value); }
}

public sealed class NumberItem : ZTesselItem<NumberData>
{
    /// <summary>
    /// The template fills both fields by name: the text through its set attribute, the switch
    /// through an attribute of the item.
    /// </summary>
    [FromTemplate] private readonly UIText _text = null!;
    [FromTemplate] private readonly bool _clicks = true;

    /// <summary>
    /// Counts the calls of Show, which tells a cell drawn again with the same text from one left
    /// alone.
    /// </summary>
    public int Drawn { get; private set; }

    /// <summary>
    /// When true, letting go after a long press still counts as a tap, so both are heard; when
    /// false, the long press stands alone.
    /// </summary>
    protected override bool ClicksAfterLongPress => _clicks;

    protected override void Show(NumberData item)
    {
        _text.Text = $"{item.Number}";
        Drawn++;
    }
}

public sealed class NumberTesselGridAdapter : ZTesselGridAdapter<NumberData, NumberItem>;

public sealed class GridTests : IDisposable
{
    private readonly World _world = new();

    public GridTests() => ComponentTypes.Add(typeof(GridTests).Assembly);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Post adds a step of 0.001 seconds after the press, so the finger is down for about 0.401 or
    /// 0.501 seconds, on either side of the limit.
    /// </summary>
    [Theory]
    [InlineData(true, 0.4, "tap")]
    [InlineData(true, 0.5, "long tap")] // cells of pilots, skills and items
    [InlineData(false, 0.5, "long")] // cells of aircraft and goods
    [InlineData(false, 0.4, "tap")]
    public void A_cell_tells_taps_from_long_presses(bool clicks, double seconds, string told)
    {
        NumberTesselGridAdapter grid = Make(clicks, "vertical=\"true\"");
        var heard = new List<string>();
        Fill(grid, 3, item => (item.OnClick, item.OnLongPress) = (_ => heard.Add("tap"), _ => heard.Add("long")));
        Vector2 at = Middle(grid, 0);
        Post(InputKind.PointerDown, at);
        _world.Step(1, seconds);
        Post(InputKind.PointerUp, at);
        Assert.Equal(told, string.Join(' ', heard));

        heard.Clear();
        Post(InputKind.PointerDown, at);
        Post(InputKind.PointerUp, at);
        Assert.Equal(["tap"], heard); // the last long press has no effect on this tap
    }

    [Fact]
    public void Only_what_has_changed_is_drawn_again()
    {
        NumberTesselGridAdapter grid = Make(true, "vertical=\"true\"");
        Fill(grid, 3);
        NumberItem first = Cell(grid, 0), second = Cell(grid, 1);
        int drawn = first.Drawn, untouched = second.Drawn;
        grid.Data[0].Number = 7;
        grid.Data[1].Number = 1; // as it was
        // The second refresh finds nothing new, so the count of the changed cell rises by one and
        // not by two.
        grid.RefreshItems();
        grid.RefreshItems();
        Assert.Equal((drawn + 1, untouched), (first.Drawn, second.Drawn));
        Assert.True(HeadlessGame.FindText("7").Exists());
    }

    /// <summary>
    /// A page is 360 wide, so a third is 120. The slow 125 passes only because it is measured from
    /// the press: without the 13 that begin the drag, 112 would be left. A way to the left is
    /// negative and leads to the next page.
    /// </summary>
    [Theory]
    [InlineData(-80, 0.05, 1)] // a flick
    [InlineData(-80, 0.5, 0)]
    [InlineData(-125, 0.5, 1)] // slow, but over a third of the width from where it was pressed
    [InlineData(125, 0.5, -1)]
    [InlineData(80, 0.05, -1)]
    public void A_swipe_turns_the_page(float way, double seconds, int expected)
    {
        NumberTesselGridAdapter grid = Make(true, "vertical=\"false\" horizontal=\"true\"");
        Fill(grid, 5);
        var pages = new List<int>();
        grid.SetPageChangedAction(pages.Add);
        // The scroll lasts 0.3 seconds and the longest swipe during it about 0.13, so it ends
        // while the page is still moving.
        grid.SmoothScroll(2, 0.3f);
        Swipe(grid, way, seconds / 4); // ignored: the last page is still coming
        Assert.Empty(pages);
        _world.Step(5);
        Assert.Equal(2 * 360, grid.Offset);

        // The action gets the step and not the page: from page 2 it hears 1, not 3. A swipe that
        // falls short still calls it, with 0.
        Swipe(grid, way, seconds);
        Assert.Equal([expected], pages);
    }

    private NumberTesselGridAdapter Make(bool clicks, string way)
    {
        // The inactive cell is the pattern that the grid's item parameter points to. The switch is
        // written out in lower case because C# would print True or False.
        NumberTesselGridAdapter grid = new Template("t", $"""
            <Panel fill="0"><NumberTesselGridAdapter size="360 300" {way}><Parameters item="#Cell"/>
              <NumberItem name="Cell" active="false" size="360 300" _clicks="{(clicks ? "true" : "false")}"><Image fill="0"/><Text set="_text"/></NumberItem>
            </NumberTesselGridAdapter></Panel>
            """).Instantiate().GetBelow<NumberTesselGridAdapter>()!;
        _world.Step();
        return grid;
    }

    /// <summary>
    /// The handlers are set on the data before ResetItems, so the cells find them when they are
    /// laid out.
    /// </summary>
    private void Fill(NumberTesselGridAdapter grid, int count, Action<NumberData>? set = null)
    {
        grid.SetNewData([.. Enumerable.Range(0, count).Select(number => new NumberData { Number = number })]);
        if (set != null)
            grid.Data.ForEach(set);
        grid.ResetItems();
        _world.Step();
    }

    /// <summary>
    /// The item has to be among the visible cells, since the found cell is used without a check for
    /// null.
    /// </summary>
    private static NumberItem Cell(NumberTesselGridAdapter grid, int item) => grid.FindVisible(item)!.Root.Get<NumberItem>()!;

    private static Vector2 Middle(NumberTesselGridAdapter grid, int item)
    {
        RectTransform rect = Cell(grid, item).Rect;
        // The centre is in the cell's own coordinates, while touches are posted in those of the
        // world.
        Vector3 middle = rect.ToWorld(new Vector3(rect.Area.Centre, 0));
        return new Vector2(middle.X, middle.Y);
    }

    /// <summary>
    /// The time passes between the small first move and the full one, so it decides how fast the
    /// swipe is.
    /// </summary>
    private void Swipe(NumberTesselGridAdapter grid, float way, double seconds)
    {
        var at = new Vector2(grid.Rect.Position.X, grid.Rect.Position.Y);
        Post(InputKind.PointerDown, at);
        Post(InputKind.PointerMove, at + new Vector2(Math.Sign(way) * 13, 0)); // begins the drag
        _world.Step(1, seconds);
        Post(InputKind.PointerMove, at + new Vector2(way, 0));
        Post(InputKind.PointerUp, at + new Vector2(way, 0));
    }

    private void Post(InputKind kind, Vector2 at)
    {
        Input.Post(new InputEvent(kind, 0, at));
        _world.Step(1, 0.001);
    }
}
