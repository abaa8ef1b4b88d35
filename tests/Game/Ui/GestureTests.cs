/*
 * Plays touches, wheel turns and swipes to the gesture components and checks what they report.
 * GestureListener is the receiving end: templates bind its methods by name, and it keeps what it
 * hears in lists and a counter. Touch feeds single input events through the game, while the paging
 * test calls the drag handlers itself with a PointerEvent of its own. Other tests use the listener
 * too, after adding this assembly to ComponentTypes.
 */
using System.Numerics;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

/// <summary>Notes what a template's gestures tell.</summary>
public sealed class GestureListener : Component
{
    public List<Vector2> Zooms { get; } = [];

    public int Drags { get; private set; }

    /// <summary>
    /// Words in the order they were told, so tests can check the sequence as well as the content.
    /// </summary>
    public List<string> Told { get; } = [];

    [BoundInTemplate]
    public void OnZoom(PointerEvent pointer) => Zooms.Add(pointer.Scroll);

    [BoundInTemplate]
    public void OnDrag() => Drags++;

    [BoundInTemplate]
    public void Tell(string what) => Told.Add(what);
}

public sealed class GestureTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public GestureTests() => ComponentTypes.Add(typeof(GestureListener).Assembly);

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Each event gets a step of its own, so two touches are not handled in the same one. The wheel
    /// goes into the Y part of the scroll vector.
    /// </summary>
    private void Touch(InputKind kind, int finger, float x, float y, float wheel = 0)
    {
        Input.Post(new InputEvent(kind, finger, new Vector2(x, y), new Vector2(0, wheel)));
        _game.Step();
    }

    [Fact]
    public void Two_fingers_and_the_wheel_zoom()
    {
        GestureListener heard =
            new Template("Area", """<GestureListener><With.InputGesture _onZoom="OnZoom" _onDrag="OnDrag"/></GestureListener>""")
                .Instantiate<GestureListener>();
        // The same list that the listener fills, so clearing it here discards what was heard so
        // far.
        List<Vector2> zooms = heard.Zooms;
        _game.Step();

        Touch(InputKind.Scroll, 0, 100, 100, wheel: 1);
        // One turn of the wheel in Y is reported as a zoom of 100 in X.
        Assert.Equal([new Vector2(100, 0)], zooms);
        zooms.Clear();

        Touch(InputKind.PointerDown, 0, 300, 800);
        Touch(InputKind.PointerMove, 0, 200, 800);
        // A single finger drags and doesn't zoom.
        Assert.Equal((1, 0), (heard.Drags, zooms.Count));
        Touch(InputKind.PointerDown, 1, 400, 800);
        Touch(InputKind.PointerMove, 1, 500, 800); // the first two places say where it begins
        Touch(InputKind.PointerMove, 1, 560, 800);
        // Finger 0 rests at 200, so the distance grows from 300 to 360, a zoom of 60. The second
        // finger's moves don't count as drags.
        Assert.Equal((1, 60f), (heard.Drags, Assert.Single(zooms).X));

        Touch(InputKind.PointerUp, 1, 560, 800);
        zooms.Clear();
        // The second finger returns elsewhere, at distances of 600 and then 500. Measured against
        // the old 360 that would be a large zoom, so lifting the finger has to forget the earlier
        // distance.
        Touch(InputKind.PointerDown, 1, 800, 800);
        Touch(InputKind.PointerMove, 1, 700, 800);
        Assert.Empty(zooms); // no jump
    }

    [Theory]
    [InlineData(1, "")]
    [InlineData(3.1, "pressed 450 released")]
    public void A_long_press_is_told_once_it_is_long(double seconds, string expected)
    {
        GestureListener heard =
            new Template("Area", """<GestureListener><With.LongPressBehaviour _onCancelAction="Tell(released)"/></GestureListener>""")
                .Instantiate<GestureListener>();
        // The press is reported through code and the release through the template, both into one
        // list. After a press that is too short, the release isn't told either.
        heard.Get<LongPressBehaviour>()!.SetOnClickAction(position => heard.Told.Add($"pressed {position.X}"));
        _game.Step();
        Touch(InputKind.PointerDown, 0, 450, 700);
        _game.Wait(seconds);
        Touch(InputKind.PointerUp, 0, 450, 700);
        Assert.Equal(expected, string.Join(' ', heard.Told));
    }

    [Theory]
    [InlineData(0.40f, 300, 1)] // slowly: the nearest page
    [InlineData(0.20f, 300, 0)]
    [InlineData(0.05f, 4, 1)] // fast to the left: the next one
    public void Pages_snap_to_where_a_swipe_leaves_them(float drag, int frames, int expected)
    {
        // Three pages of 900 have resting positions 0, 0.5 and 1. Slow swipes of 0.40 and 0.20 end
        // nearest to 0.5 and 0. The quick one of 0.05 is nearest to 0 as well, but its speed
        // carries it on to 0.5.
        UIPageScrolling pages = new Template("Pages", """
            <UIPageScrolling _pageScrollRect="#View" _viewPort="#View" _imageResTagSelected="kit/slice-tab" _imageResTagUnselected="kit/slice-well">
              <ScrollView name="View" vertical="false" horizontal="true" content="#Content">
                <Row name="Content" left="0" top="0" bottom="0" fit="width">
                  <Panel set="_pageObjects" size="900 900" preferred="900 900"/><Panel set="_pageObjects" size="900 900" preferred="900 900"/><Panel set="_pageObjects" size="900 900" preferred="900 900"/>
                </Row>
              </ScrollView>
              <Panel><Button name="A" set="_btnTag" size="60"/><Button name="B" set="_btnTag" size="60" x="100"/><Button name="C" set="_btnTag" size="60" x="200"/></Panel>
            </UIPageScrolling>
            """).Instantiate<UIPageScrolling>();
        UIScrollView view = pages.Object.GetBelow<UIScrollView>()!;
        _game.Step(5);
        var pointer = new PointerEvent { Position = new Vector2(800, 800), PressPosition = new Vector2(800, 800) };
        _game.Do(() => pages.OnBeginDrag(pointer));
        for (int i = 0; i < frames; i++)
        {
            // 1800 is two page widths, the whole way from the first page to the last. The quick
            // swipe moves 22.5 a step, the slow ones 2.4 and 1.2.
            pointer.Delta = new Vector2(-drag * 1800 / frames, 0);
            pointer.Position += pointer.Delta;
            _game.Do(() => pages.OnDrag(pointer));
            _game.Step();
        }

        _game.Do(() => pages.OnEndDrag(pointer));
        _game.Wait(0.5);
        Assert.Equal(expected / 2f, view.HorizontalPosition, 0.01f);
        // The third button leads to the last page from wherever the swipe ended.
        _game.Tap("C");
        _game.Wait(0.5);
        Assert.Equal(1, view.HorizontalPosition, 0.01f);
    }
}
