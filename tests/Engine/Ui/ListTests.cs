/*
 * Checks lists that show many items with a few reused cells. NumberGrid fills each cell from
 * Parameters.Data at the cell's ItemIndex and counts its bindings, while NumberList binds nothing
 * and serves to check widths. Fill sets the data and then resets the grid, and Seen tells which
 * items are in view. A VerticalPosition of 1 is the top of a list and 0 its end.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

public sealed class NumberParams : GridParams
{
    public List<int> Data { get; set; } = [];
}

public sealed class NumberCell : CellViewsHolder
{
    public UIText Text = null!;

    /// <summary>
    /// Cells are made from a panel that is switched off, so the search has to include inactive
    /// objects.
    /// </summary>
    public override void CollectViews() => Text = Root.GetBelow<UIText>(includeInactive: true)!;
}

public sealed class NumberGrid : GridAdapter<NumberParams, NumberCell>
{
    public int Bound;

    protected override void UpdateCellViewsHolder(NumberCell cell)
    {
        // Grows with each binding, also when a cell is used again. A test compares it before and
        // after a frame in which nothing moves.
        Bound++;
        // Data needs at least as many entries as the count given to ResetItems, or this index is
        // out of range.
        cell.Text.Text = Parameters.Data[cell.ItemIndex].ToString();
        cell.Root.Name = $"Item_{cell.ItemIndex}";
    }
}

public sealed class NumberList : ListAdapter<ListParams, CellViewsHolder>
{
    /// <summary>
    /// The items of this list have no content to fill in.
    /// </summary>
    protected override void UpdateItemViewsHolder(CellViewsHolder item) { }
}

public sealed class ListTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly NumberGrid _grid;

    public ListTests()
    {
        ComponentTypes.Add(typeof(ListTests).Assembly);
        _grid = new Template("t", """
            <Panel fill="0"><NumberGrid size="320 400"><Parameters item="#Cell" gap="10"/><Panel name="Cell" active="false" size="100 90"><Text/></Panel></NumberGrid></Panel>
            """).Instantiate().GetBelow<NumberGrid>()!;
        // The grid is ready for use only after a frame, and the tests rely on that.
        _loop.Step(0.1);
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void Ten_thousand_items_need_no_more_objects_than_fifty()
    {
        Assert.True(_grid.IsInitialized);
        Fill(10_000);
        // Three cells fill the width exactly, 3 × 100 + 2 × 10 = 320, so items 0 to 14 are five
        // rows.
        Assert.Equal("0-14", Seen()); // five rows: the last one peeps in
        // Inactive objects are counted too, or cells that are only hidden would escape the check.
        int objects = _grid.Content.Object.AllBelow<UIText>(includeInactive: true).Count;
        for (int i = 0; i < 40; i++)
        {
            _grid.VerticalPosition = i / 39f;
            // Between three and six rows of three, wherever the list stands.
            Assert.InRange(_grid.VisibleItemsCount, 9, 18);
        }

        _grid.VerticalPosition = 0;
        Assert.EndsWith("-9999", Seen());
        // Scrolling may have added one row of three cells, but not more.
        Assert.InRange(_grid.Content.Object.AllBelow<UIText>(includeInactive: true).Count, objects, objects + 3);
        _grid.ScrollTo(5000, placeInView: 0.5f, placeInItem: 0.5f);
        Assert.Equal("5000", ((NumberCell)_grid.FindVisible(5000)!).Text.Text);
        // The middle of the item was sent to the middle of the view, so the two positions differ
        // by almost nothing in height.
        Vector3 middle = _grid.FindVisible(5000)!.Root.Rect.Position - _grid.Rect.Position;
        Assert.InRange(middle.Y, -0.1f, 0.1f);
        Assert.Null(_grid.FindVisible(0));

        int bound = _grid.Bound;
        _loop.Step(0.1);
        Assert.Equal(bound, _grid.Bound); // a list that doesn't move binds no items
        Fill(2);
        Assert.Equal("0-1", Seen());
    }

    [Fact]
    public void Items_of_a_list_stay_as_wide_as_the_list()
    {
        var list = new Template("t", """
            <Panel fill="0"><NumberList size="320 400"><Parameters item="#Cell"/><Panel name="Cell" active="false" size="100 90"/></NumberList></Panel>
            """).Instantiate().GetBelow<NumberList>()!;
        _loop.Step(0.1);
        list.ResetItems(3);
        // The cell's own width of 100 is overruled, at first by the list's 320 and, after a resize
        // and one frame, by 500.
        Assert.Equal(320, list.VisibleAt(2)!.Root.Rect.Size.X);
        list.Rect.Size = new Vector2(500, 400);
        _loop.Step(0.1);
        Assert.Equal(500, list.VisibleAt(2)!.Root.Rect.Size.X);
    }

    [Fact]
    public void A_list_that_is_sent_to_its_top_while_it_glides_stays_there()
    {
        Fill(100);
        _grid.Velocity = new Vector2(0, 2000);
        // Setting the position has to end the glide as well. At a speed of 2000 the next step of
        // 0.1 could otherwise carry the list about 200 away from its top.
        _grid.VerticalPosition = 1;
        _loop.Step(0.1);
        Assert.Equal(1, _grid.VerticalPosition);
    }

    [Fact]
    public void The_end_of_a_smooth_scroll_is_always_told()
    {
        Fill(100);
        var told = new List<string>();
        Assert.True(_grid.SmoothScrollTo(30, 0.3f, done: () => told.Add("stopped")));
        // A second scroll is refused while the first one runs. Its callback is still called, but
        // on a later frame and not within this call, as the empty list shows.
        Assert.False(_grid.SmoothScrollTo(60, 0.3f, done: () => told.Add("refused")));
        Assert.Empty(told);
        _loop.Step(0.1);
        _grid.StopScrolling();
        Assert.Equal(["refused", "stopped"], told);

        float last = 0;
        _grid.SmoothScrollTo(30, 0.3f, progress: share => last = share, done: () => told.Add("there"));
        for (int i = 0; i < 5; i++)
            _loop.Step(0.1);
        // Five steps of 0.1 are more than the 0.3 seconds needed. Item 30 begins row 10, and with
        // a height of 90 and a gap of 10 that row lies at 10 × 100 = 1000.
        Assert.Equal((1, 1000, "there"), (last, _grid.Offset, told[^1]));
        // The list stands there already and the duration is 0, yet the callback must come, or code
        // that waits for it would hang.
        _grid.SmoothScrollTo(30, 0, done: () => told.Add("no way to go"));
        _loop.Step(0.1);
        Assert.Equal("no way to go", told[^1]);
    }

    private void Fill(int count)
    {
        // The data goes in before the reset, because binding reads it. Each entry equals its
        // index, so a cell's text tells which item it shows.
        _grid.Parameters.Data = [.. Enumerable.Range(0, count)];
        _grid.ResetItems(count);
    }

    private string Seen() => $"{_grid.VisibleAt(0)?.ItemIndex}-{_grid.VisibleAt(_grid.VisibleItemsCount - 1)?.ItemIndex}";
}
