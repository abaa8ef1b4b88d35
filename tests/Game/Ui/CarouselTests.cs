/*
 * Drives a horizontal carousel of three panels by index, drag, wheel and timer, and checks that it
 * comes to rest with one of them in the middle. The constructor builds the view and records the
 * reported indices in _changes. Tests then change the index or post input events, let time pass,
 * and compare _changes and Shown with what is expected. Most start from index 0, so the first
 * entry in _changes is usually that 0.
 */
using System.Numerics;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class CarouselTests : IDisposable
{
    /// <summary>
    /// The view is 600 wide, so its middle is at 300. The centres of A, B and C lie at 100, 360 and
    /// 620 in the row: 200 + 10 + 150 for B, 510 + 10 + 100 for C. Centring them puts the row at
    /// 200, -60 and -320. New sizes or gaps change the numbers in the tests.
    /// </summary>
    private const string Template = """
        <ScrollView size="600 200" pivot="0 1" x="-300" y="100" horizontal="true" vertical="false" content="#Items">
          <With.ScrollRectCenterOnChild/>
          <With.ScrollRectPageInfo _centerOnChild="#" _pagingImage="#Dot" _spAddr="kit/slice-tab kit/slice-well" _autoScrollDuration="0.5"/>
          <Image name="Dot" size="20" active="false"/>
          <Row name="Items" left="0" top="0" fit="width" height="200" gap="10" pivot="0 1">
            <Panel name="A" size="200 200"/><Panel name="B" size="300 200"/><Panel name="C" size="200 200"/>
          </Row>
        </ScrollView>
        """;

    private readonly HeadlessGame _game = new();
    private readonly ScrollRectCenterOnChild _carousel;
    private readonly List<int> _changes = [];

    public CarouselTests()
    {
        _carousel = new Template("Carousel", Template).Instantiate().Get<ScrollRectCenterOnChild>()!;
        // Listening starts before the children are collected. Tests expect lists that begin with
        // their own index, so collecting mustn't report a change itself.
        _carousel.OnCurChildChanged.Add(_changes.Add);
        _game.Step(2);
        _game.Do(_carousel.CollectChildren);
    }

    /// <summary>
    /// World X of the current child's own origin. It equals half the screen width once that child
    /// is centred.
    /// </summary>
    private float Shown => _carousel.CurCenterChildItem!.Rect.ToWorld(default).X;

    [Theory]
    [InlineData(0, 0, 200)]
    [InlineData(1, 1, -60)]
    [InlineData(7, 2, -320)] // beyond the last
    public void Comes_to_rest_with_a_child_in_the_middle(int wanted, int shown, float position)
    {
        _game.Do(() => _carousel.CurCenterChildIndex = wanted);
        _game.Wait(3);
        Assert.Equal([shown], _changes);
        Assert.Equal("ABC"[shown].ToString(), _carousel.CurCenterChildItem!.Name);
        // Asks from 20 units off the resting place; the nearest stop must still be this child's.
        Assert.Equal(position, _carousel.FindClosestChildPos(position + 20, out int index));
        Assert.Equal(shown, index);
        Assert.Equal(Screen.Width / 2, Shown, 0.1f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)] // already on its way there
    public void Begins_with_a_child_in_the_middle(int first)
    {
        // Sets off an animated move that is still running when BeginAt is called.
        _game.Do(() => _carousel.CurCenterChildIndex = 2);
        _game.Step(3); // on its way
        _game.Do(() => _carousel.BeginAt(first));
        // Checked without any wait: BeginAt has to jump there at once, even if its target is the
        // index already set.
        Assert.Equal((first, Screen.Width / 2), (_carousel.CurCenterChildIndex, Shown));
    }

    [Fact]
    public void A_drag_goes_on_to_the_nearest_child()
    {
        _game.Do(() => _carousel.CurCenterChildIndex = 0);
        _game.Wait(3);
        Vector2 middle = Screen.Size / 2;
        Input.Post(new InputEvent(InputKind.PointerDown, 0, middle));
        // Twenty moves of 10 make 200 to the left. Counting a pixel as one unit, the halfway point
        // between A at 200 and B at -60 is passed after 130, so B becomes current during the drag.
        for (int i = 1; i <= 20; i++)
        {
            Input.Post(new InputEvent(InputKind.PointerMove, 0, middle - new Vector2(i * 10, 0)));
            _game.Step(1);
        }

        Assert.Equal([0, 1], _changes); // while the finger is still down
        Input.Post(new InputEvent(InputKind.PointerUp, 0, middle - new Vector2(200, 0)));
        _game.Wait(3);
        Assert.Equal([0, 1], _changes);
        Assert.Equal(middle.X, Shown, 0.1f);
    }

    [Theory]
    [InlineData(-1, 1, 1, 1)]
    [InlineData(-1, 12, 2, 1)] // one gesture on a touchpad
    [InlineData(-1, 2, 12, 2)]
    [InlineData(1, 1, 1, 0)] // there is none before the first
    public void The_wheel_goes_on_by_one_child(int turn, int turns, int frames, int shown)
    {
        _game.Do(() => _carousel.CurCenterChildIndex = 0);
        _game.Wait(3);
        // The position of the row itself. It may only go left or stand still; moving right by more
        // than 0.1 between two turns would be the trembling.
        float before = _carousel.CurCenterChildItem!.Parent!.Rect.LocalPosition.X;
        for (int i = 0; i < turns; i++)
        {
            Input.Post(new InputEvent(InputKind.Scroll, 0, Screen.Size / 2, new Vector2(0, turn)));
            // The gap between turns decides: twelve turns one step apart count as one gesture, two
            // turns twelve steps apart as two.
            _game.Step(frames);
            float now = _carousel.CurCenterChildItem!.Parent!.Rect.LocalPosition.X;
            Assert.True(now < before + 0.1f, "it trembles");
            before = now;
        }

        _game.Wait(3);
        Assert.Equal((shown, Screen.Width / 2), (_carousel.CurCenterChildIndex, MathF.Round(Shown)));
    }

    [Theory]
    [InlineData(800, true)] // beside it
    [InlineData(0, false)]
    public void It_leafs_on_whatever_the_mouse_does_elsewhere(float y, bool leafs)
    {
        _game.Do(() => _carousel.CurCenterChildIndex = 0);
        // Starts the 0.5 second timer anew, and the fifty steps below are enough for it to run out
        // once.
        _game.Do(_carousel.Get<ScrollRectPageInfo>()!.RestartAutoScroll);
        for (int i = 0; i < 50; i++)
        {
            // The pointer moves at each step. At 0 it stays over the 200 high view and holds the
            // leafing back; at 800 it is well outside.
            Input.Post(new InputEvent(InputKind.PointerMove, 0, Screen.Size / 2 + new Vector2(i, y)));
            _game.Step(1);
        }

        Assert.Equal(leafs ? [0, 1] : [0], _changes);
    }

    [Fact]
    public void A_drag_that_its_window_ends_leaves_nothing_between_two_children()
    {
        _game.Do(() => _carousel.CurCenterChildIndex = 0);
        _game.Wait(3);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, Screen.Size / 2));
        Input.Post(new InputEvent(InputKind.PointerMove, 0, Screen.Size / 2 - new Vector2(20, 0)));
        Input.Post(new InputEvent(InputKind.PointerMove, 0, Screen.Size / 2 - new Vector2(100, 0)));
        _game.Step(2);
        // No PointerUp is ever posted, so switching the view off must end the drag, and the row
        // must still settle on a child.
        _game.Do(() => _carousel.Object.SetActive(false));
        _game.Do(() => _carousel.Object.SetActive(true));
        _game.Wait(3);
        Assert.Equal(Screen.Width / 2, Shown, 0.1f);
    }

    public void Dispose() => _game.Dispose();
}
