/*
 * Sends raw input through the whole path: Tap, Swipe, Type and Key build events, and Do posts each
 * one and runs a frame, in which the pointers find their receiver and call it. Listener writes
 * what reaches it to a static list, since the templates create the listeners and the tests hold no
 * reference to them. The constructor clears that list and builds a scene with two plain receivers
 * at the bottom of the screen and a scroll view above them. Other tests add windows of their own,
 * which lie over this scene, or work a text field in the middle of the screen.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

public sealed class Listener : Component, IPointerDown, IPointerUp, IPointerClick
{
    /// <summary>
    /// Outlives a single test, so it has to be cleared before each one. Tests of one class run one
    /// after the other and don't mix their entries.
    /// </summary>
    public static readonly List<string> Heard = [];

    public void OnPointerDown(PointerEvent pointer) => Heard.Add($"{Object.Name} down {pointer.Id}");

    public void OnPointerUp(PointerEvent pointer) => Heard.Add($"{Object.Name} up {pointer.Id}");

    public void OnPointerClick(PointerEvent pointer) => Heard.Add($"{Object.Name} click {pointer.Id}");
}

public sealed class PointerTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly SceneObject _root;

    public PointerTests()
    {
        ComponentTypes.Add(typeof(PointerTests).Assembly);
        Listener.Heard.Clear();
        // A covers x and y from 0 to 200, and B begins at x = 300. The scroll view covers x from 0
        // to 400 and y from 400 to 800. Its content is 300 + 1700 = 2000 high, which leaves 1600
        // to scroll, and Row at first fills y from 500 to 800.
        _root = new Template("t", """
            <Panel fill="0">
              <Listener name="A" size="200" left="0" bottom="0"><Image fill="50"/></Listener>
              <Listener name="B" size="200" left="300" bottom="0"/>
              <ScrollView name="Scroll" size="400" left="0" bottom="400" content="#Content">
                <Column name="Content" left="0" right="0" top="0"><Listener name="Row" height="300"/><Panel height="1700"/></Column>
              </ScrollView>
            </Panel>
            """).Instantiate();
        _loop.Step(0.1);
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void A_click_needs_press_and_release_on_the_same_receiver()
    {
        Press(0, 100, 100); // on the picture, which leaves it to its parent
        Press(1, 400, 100); // a second finger
        Release(0, 105, 100);
        Release(1, 100, 100);
        // The release goes to the receiver that was pressed, wherever the finger is by then. The
        // second finger lifts over A, so B hears the up but no click, and A hears nothing of it.
        Assert.Equal(["A down 0", "B down 1", "A up 0", "A click 0", "B up 1"], Listener.Heard);
    }

    [Fact]
    public void What_is_held_when_the_player_turns_to_another_program_is_released_without_a_click()
    {
        Press(0, 100, 100);
        Pointers.DropClicks();
        Release(0, 100, 100);
        // There is just one up: the real release afterwards adds neither a second one nor a click.
        Assert.Equal(["A down 0", "A up 0"], Listener.Heard);
    }

    [Theory]
    [InlineData("Buy this?", "200", true, false)] // the question that the first half has opened
    [InlineData("Back", "200 300", true, false)]
    [InlineData("Back", "300 200", true, true)] // the way back of the window below
    [InlineData("Back", "200", false, false)] // a question with the same answer
    public void The_second_half_of_a_double_click_presses_only_what_took_the_place_of_the_first_and_looks_like_it(
        string text, string size, bool isGone, bool isPressed)
    {
        // Built after the scene and at the same corner as A, so the taps at 100,100 reach this
        // button and not A.
        SceneObject back = Button("Back", "200");
        Tap(100, 100);
        if (isGone)
            back.DestroyNow();
        SceneObject next = Button(text, size);
        // Drops what the first tap has caused, so that only the second one is compared.
        Listener.Heard.Clear();
        Tap(100, 100, isSecond: true);
        // Down and up are told in each case, and only the click is held back. It comes if the
        // first button is gone and the new one has the same text; another width is allowed, as
        // with "300 200", but not another height, as with "200 300".
        Assert.Equal(isPressed ? ["Button down 0", "Button up 0", "Button click 0"] : ["Button down 0", "Button up 0"], Listener.Heard);
        next.DestroyNow();

        static SceneObject Button(string text, string size) =>
            new Template("t",
                $"<Panel fill=\"0\"><Listener name=\"Button\" size=\"{size}\" left=\"0\" bottom=\"0\"><Image fill=\"0\"/><Text text=\"{text}\"/></Listener></Panel>")
                .Instantiate();
    }

    [Fact]
    public void What_lies_on_top_catches_the_touch_unless_it_lets_it_through()
    {
        // This picture belongs to the root, which lies behind its own children, so it takes
        // nothing from A. Whether the tap arrives depends on the window above.
        var cover = (UIImage)_root.Add(new UIImage());
        SceneObject above = new Template("t", "<Panel fill=\"0\"><Image fill=\"0\"/></Panel>").Instantiate();
        Tap(100, 100);
        Assert.Empty(Listener.Heard);
        above.Add<CanvasGroup>().BlocksTouches = false;
        Tap(100, 100);
        // One tap makes three entries: down, up and click.
        Assert.Equal(3, Listener.Heard.Count);
        above.Get<CanvasGroup>()!.BlocksTouches = true;
        above.Get<CanvasGroup>()!.Alpha = 0; // unseen, and still there
        Tap(100, 100);
        // Still three, so the unseen window has caught this tap.
        Assert.Equal(3, Listener.Heard.Count);
        cover.DestroyComponent();
    }

    [Fact]
    public void A_drag_takes_the_press_away_and_throws_the_content()
    {
        UIScrollView view = _root.Find("Scroll")!.Get<UIScrollView>()!;
        Press(0, 200, 700);
        // Five pixels are less than the drag threshold, so the content stays where it is.
        Input.Post(new InputEvent(InputKind.PointerMove, 0, new Vector2(200, 705)));
        _loop.Step(0.02);
        Assert.Equal(1, view.VerticalPosition); // a trembling finger
        for (int y = 710; y <= 780; y += 10)
        {
            Input.Post(new InputEvent(InputKind.PointerMove, 0, new Vector2(200, y)));
            _loop.Step(0.02);
        }

        Release(0, 200, 780);
        // The row hears its up when the drag takes over, and the release at the end brings no
        // click.
        Assert.Equal(["Row down 0", "Row up 0"], Listener.Heard);
        float thrown = view.VerticalPosition;
        // The finger has moved up by 80, and the threshold is taken off that. At least 60 of the
        // 1600 that can be scrolled must be left.
        Assert.True(thrown < 1 - 60 / 1600f);
        // No finger is down any more, so what moves the content further is the speed it got from
        // the drag.
        _loop.Step(0.1);
        Assert.True(view.VerticalPosition < thrown);
        Tap(200, 790); // the row has scrolled out of the window: the tap mustn't reach it there
        view.VerticalPosition = 1.1f; // beyond its end, the content scrolls back by itself
        // The loop gives it 1.5 seconds to come back from 0.1 × 1600 = 160 beyond its end.
        for (int i = 0; i < 30; i++)
            _loop.Step(0.05);
        Assert.Equal(1, view.VerticalPosition, 3);
    }

    [Fact]
    public void A_press_on_a_list_that_glides_only_stops_it()
    {
        UIScrollView view = _root.Find("Scroll")!.Get<UIScrollView>()!;
        view.Velocity = new Vector2(0, 500);
        Press(0, 200, 700);
        // Read after the frame of the press, when the glide must have ended. A further frame with
        // the finger down may not change it.
        float stopped = view.VerticalPosition;
        _loop.Step(0.1);
        Release(0, 200, 700);
        Assert.Equal(stopped, view.VerticalPosition);
        Assert.Empty(Listener.Heard);
        // The first tap pressed nothing, so this one reaches the row although it is marked as the
        // second half of a double click.
        Tap(200, 700, isSecond: true);
        Assert.Equal(["Row down 0", "Row up 0", "Row click 0"], Listener.Heard);
    }

    [Fact]
    public void A_flick_moves_a_list_also_when_it_is_over_after_one_frame()
    {
        RectTransform content = _root.Find("Scroll")!.Get<UIScrollView>()!.Content;
        float before = content.AnchoredPosition.Y;
        Press(0, 200, 500);
        Release(0, 200, 700);
        // No move event lies between press and release, so the way is taken from the release
        // itself: 200 less the threshold.
        Assert.Equal(200 - Pointers.DragThreshold, content.AnchoredPosition.Y - before, 1);
    }

    [Fact]
    public void Rows_that_come_while_the_finger_pulls_dont_throw_the_list_away()
    {
        UIScrollView view = _root.Find("Scroll")!.Get<UIScrollView>()!;
        Press(0, 200, 780);
        for (int y = 770; y >= 600; y -= 10)
        {
            Input.Post(new InputEvent(InputKind.PointerMove, 0, new Vector2(200, y)));
            _loop.Step(0.02);
            // The content grows by 3000 in the middle of the pull. A drag that went on with the
            // old measurements would make the position jump out of the range checked below.
            if (y == 700)
                new Template("t", "<Panel height=\"3000\"/>").Instantiate(view.Content.Object);
            // At the top a pull downwards goes beyond the end, hence values above 1. The finger's
            // whole way is 180, about 0.11 of the original 1600.
            Assert.InRange(view.VerticalPosition, 1, 1.2f);
        }
    }

    [Fact]
    public void A_list_hands_moves_across_it_to_the_page_around_it()
    {
        SceneObject page = new Template("t", """
            <ScrollView name="Page" size="400" horizontal="true" vertical="false" content="#Wide">
              <Panel name="Wide" width="2000" left="0" height="400">
                <ScrollView name="List" width="400" left="0" content="#Tall"><Panel name="Tall" left="0" right="0" top="0" height="2000"/></ScrollView>
              </Panel>
            </ScrollView>
            """).Instantiate();
        UIScrollView outer = page.Get<UIScrollView>()!, inner = page.Find("Wide/List")!.Get<UIScrollView>()!;
        // A vertical move belongs to the inner list, and the page must not move at all.
        Swipe(new Vector2(450, 800), new Vector2(0, 100));
        Assert.True(inner.VerticalPosition < 1);
        Assert.Equal(0, outer.HorizontalPosition);
        float before = inner.VerticalPosition;
        // Ends the glide of the first swipe, which would otherwise still move the list while the
        // second one is measured.
        inner.StopMovement();
        // Mostly sideways, so the page takes it. The 10 in height must not reach the list, apart
        // from what rounding to two places hides.
        Swipe(new Vector2(450, 800), new Vector2(-100, 10));
        Assert.Equal(before, inner.VerticalPosition, 2);
        Assert.True(outer.HorizontalPosition > 0);
    }

    [Fact]
    public void A_text_field_takes_what_is_typed_up_to_its_limit()
    {
        UITextInput input = new Template("t", "<TextInput size=\"300 80\" limit=\"6\"><Text set=\"Label\" fill=\"0\"/></TextInput>")
            .Instantiate<UITextInput>();
        var heard = new List<string>();
        input.Changed.Add(heard.Add);
        // Without focus, typed text is dropped. The tap on the next line gives the field its
        // focus.
        Type("nobody listens");
        Tap(450, 800);
        // Exactly six characters, so the field is full. What looks like a tag is plain text here.
        Type("云雀A<b>");
        // Left puts the caret before ">", and Backspace then takes the "b" away, which makes room
        // for one character.
        Key(Engine.Key.Left);
        Key(Engine.Key.Backspace);
        // The first character takes the free place, so é is refused, and the line break adds
        // nothing either.
        Type("𠮷é\n"); // two UTF-16 units, one character
        Assert.Equal("云雀A<𠮷>", input.Text);
        // Text that arrives in one event raises Changed once, not for each character.
        Assert.Equal(["云雀A<b>", "云雀A<>"], heard.Take(2));
        Tap(10, 10);
        Type("x");
        Assert.False(input.IsFocused || input.Text.Contains('x'));
    }

    [Fact]
    public void What_a_first_tap_marks_is_replaced_by_typing()
    {
        UITextInput input = new Template("t",
            "<TextInput size=\"300 80\" limit=\"6\"><Image set=\"Mark\" size=\"3 40\"/><Text set=\"Label\" fill=\"0\"/></TextInput>")
            .Instantiate<UITextInput>();
        input.Text = "Comet";
        Tap(450, 800);
        // Typing replaces the marked "Comet" and is cut at six characters. Without the mark only
        // "W" would fit, giving "CometW".
        Type("Wilhelm");
        Assert.Equal("Wilhel", input.Text);
        Tap(10, 10);
        Tap(450, 800);
        // Leaving the field and tapping it again marks the text anew, so one Backspace empties it.
        Key(Engine.Key.Backspace);
        Assert.Equal("", input.Text);
        input.Text = "Comet";
        Tap(10, 10);
        Tap(450, 800);
        Tap(450, 800); // the second one only sets the caret
        Key(Engine.Key.End);
        Type("s");
        Assert.Equal("Comets", input.Text);
        Key(Engine.Key.MarkAll);
        Type("Wren");
        Assert.Equal("Wren", input.Text);
        Key(Engine.Key.MarkAll);
        // Right drops the mark and leaves the caret at the end, so "s" is added and replaces
        // nothing.
        Key(Engine.Key.Right);
        Type("s");
        Assert.Equal("Wrens", input.Text);
        Tap(450, 800);
        // The field has the focus already, so a single tap would only set the caret. The second
        // half of a double tap marks the text.
        Tap(450, 800, isSecond: true);
        Type("Lark");
        Assert.Equal("Lark", input.Text);
        // A draft is what an input method is still composing. It shows in the label only, and Text
        // stays as it was until the finished word arrives.
        Do(new InputEvent(InputKind.Draft, Text: "yun"));
        Assert.Equal(("Lark", "Larkyun"), (input.Text, input.Label.Text));
        Tap(305, 800); // before the first letter: the word stays where it was begun
        // An empty draft ends the composing, and the finished word then comes as ordinary text.
        Do(new InputEvent(InputKind.Draft));
        Type("云");
        Assert.Equal("Lark云", input.Text);
        Tap(10, 10);
        input.Focus(); // as its window does
        // Focus set by code counts as focus: the tap below drops the mark instead of setting it
        // anew, and "s" goes behind the text.
        Key(Engine.Key.MarkAll);
        Tap(450, 800);
        Type("s");
        Assert.Equal("Lark云s", input.Text);
    }

    /// <summary>
    /// The accent is joined with its letter where one character exists for both. For m with a grave
    /// there is none, so two code points stay, but they count as one letter towards the limit of 3.
    /// </summary>
    [Theory]
    [InlineData("Ng\u00ea", "\u0303", "Ng\u1ec5")] // as Vietnamese keyboards do; both are one letter
    [InlineData("Ng\u00d4", "\u0323", "Ng\u1ed8")]
    [InlineData("Ngm", "\u0300", "Ngm\u0300")]
    public void An_accent_that_is_typed_after_its_letter_belongs_to_it(string letters, string accent, string expected)
    {
        UITextInput input = new Template("t", "<TextInput size=\"300 80\" limit=\"3\"><Text set=\"Label\" fill=\"0\"/></TextInput>")
            .Instantiate<UITextInput>();
        Tap(450, 800);
        Type(letters);
        Type(accent);
        Key(Engine.Key.Home);
        // The field is still full, so this "n" must be refused. It would get in if joining the
        // accent had miscounted.
        Type("n");
        Assert.Equal(expected, input.Text);
        Key(Engine.Key.End);
        // Backspace removes the letter together with its accent, even where the two are separate
        // code points.
        Key(Engine.Key.Backspace);
        Assert.Equal("Ng", input.Text);
    }

    private void Swipe(Vector2 from, Vector2 way)
    {
        Press(0, from.X, from.Y);
        // Five equal moves, each in a frame of its own, the last of them at the end point. A way
        // of 100 goes by 20, 40, 60, 80 and 100.
        for (int i = 1; i <= 5; i++)
            Do(new InputEvent(InputKind.PointerMove, 0, from + way * i / 5));
        Release(0, from.X + way.X, from.Y + way.Y);
    }

    private void Tap(float x, float y, bool isSecond = false)
    {
        Press(0, x, y, isSecond);
        Release(0, x, y);
    }

    private void Press(int pointer, float x, float y, bool isSecond = false) =>
        Do(new InputEvent(InputKind.PointerDown, pointer, new Vector2(x, y), IsSecond: isSecond));

    private void Release(int pointer, float x, float y) => Do(new InputEvent(InputKind.PointerUp, pointer, new Vector2(x, y)));

    private void Type(string text) => Do(new InputEvent(InputKind.Text, Text: text));

    /// <summary>
    /// Within this class the plain name Key means this method, so the callers write Engine.Key for
    /// the enum's values.
    /// </summary>
    private void Key(Key key) => Do(new InputEvent(InputKind.KeyDown, Key: key));

    /// <summary>
    /// One frame for each event, so that effects come in the order of the events and each move has
    /// a time that a speed can be taken from.
    /// </summary>
    private void Do(InputEvent what)
    {
        Input.Post(what);
        _loop.Step(0.02);
    }
}
