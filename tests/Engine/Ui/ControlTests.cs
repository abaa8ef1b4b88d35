/*
 * Works toggles, buttons and sliders by calling their pointer handlers directly, so neither the
 * input queue nor the search for what lies under the finger takes part. Callbacks write to _heard,
 * whose content also shows events that should not have come. The test framework makes a new
 * instance for each test, so the list and the game loop start afresh, and Dispose ends the loop.
 */
using System.Runtime.CompilerServices;

namespace Zentor.Engine.Tests;

public sealed class ControlTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void One_toggle_of_a_group_is_on_and_every_change_is_told_once()
    {
        SceneObject root = new Template("t", """
            <Panel fill="0"><With.UIToggleGroup/>
              <Toggle name="A" isOn="true" size="10"><Panel set="Mark"/></Toggle><Toggle name="B" size="10"><Panel set="Mark"/></Toggle>
            </Panel>
            """).Instantiate();
        UIToggle a = root.Find("A")!.Get<UIToggle>()!, b = root.Find("B")!.Get<UIToggle>()!;
        a.Changed.Add(on => _heard.Add($"A {on}"));
        b.Changed.Add(on => _heard.Add($"B {on}"));
        // Switching B on makes the group switch A off, and A's event comes before B's. The second
        // click and the assignment below change nothing and so raise nothing.
        b.OnPointerClick(new PointerEvent());
        b.OnPointerClick(new PointerEvent()); // the chosen one can't be switched off by hand
        b.IsOn = true;
        Assert.Equal(["A False", "B True"], _heard);
        Assert.Equal((false, true, b), (a.Mark!.ActiveSelf, b.Mark!.ActiveSelf, root.Get<UIToggleGroup>()!.Current));
        // The silence covers the whole group: B goes off as well, and the count stays at 2.
        a.SetWithoutEvent(true);
        Assert.Equal(2, _heard.Count);
        Assert.False(b.IsOn);
    }

    [Fact]
    public void A_disabled_group_disables_what_is_in_it()
    {
        SceneObject root =
            new Template("t", "<Panel fill=\"0\" interactable=\"false\"><Button name=\"B\" size=\"100\"/></Panel>").Instantiate();
        UIButton button = root.Find("B")!.Get<UIButton>()!;
        button.Click.Add(() => _heard.Add("click"));
        button.OnPointerClick(new PointerEvent());
        Assert.Empty(_heard);
        // The panel's attribute is kept in its CanvasGroup, so opening the group there frees the
        // button below it.
        root.Get<CanvasGroup>()!.Interactable = true;
        button.LooksDisabled = true; // grey, and still tells why not
        button.OnPointerClick(new PointerEvent());
        button.Interactable = false;
        button.OnPointerClick(new PointerEvent());
        button.Click.Raise(); // code may press it anyway
        // One click comes from the button that only looks disabled and one from Raise. The click
        // on the button that isn't interactable is missing.
        Assert.Equal(["click", "click"], _heard);
    }

    /// <summary>A page that slides in is disabled until it has arrived.</summary>
    [Fact]
    public void Only_a_control_that_is_disabled_itself_turns_grey()
    {
        SceneObject root = new Template("t",
            "<Panel fill=\"0\" interactable=\"true\"><Button name=\"B\" size=\"100\" colour=\"#FFFFFF\"/></Panel>").Instantiate();
        UIButton button = root.Find("B")!.Get<UIButton>()!;
        // Black for the disabled state makes the tint tell which state is shown. It must stay
        // white while only the group is closed.
        button.Colours = ControlColours.Plain with { Disabled = Colour.Black };
        root.Get<CanvasGroup>()!.Interactable = false;
        Assert.Equal(Colour.White, button.Graphic!.Tint);
        button.Interactable = false;
        Assert.Equal(Colour.Black, button.Graphic.Tint);
    }

    /// <summary>
    /// 7.4 is rounded to 7 and 99 is cut to the maximum. Bounds of 0 and 0 leave only 0. NaN fails
    /// every comparison, so plain clamping would let it through, and here it has to end as the
    /// minimum.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 7.4f, 7)]
    [InlineData(0, 10, 99, 10)]
    [InlineData(0, 0, 5, 0)]
    [InlineData(2, 10, float.NaN, 2)]
    public void A_slider_keeps_its_value_within_its_bounds(float min, float max, float value, float expected)
    {
        UISlider slider = SceneObject.CreateUi("slider").Add<UISlider>();
        slider.WholeNumbers = true;
        slider.Min = min;
        slider.Max = max;
        slider.Value = value;
        Assert.Equal(expected, slider.Value);
        slider.Changed.Add(now => _heard.Add(now.ToString()));
        // In the first case the maximum falls from 10 to 7 while the value is 7 already.
        slider.Max = expected; // the value stays the same: no event
        Assert.Empty(_heard);
    }

    [Fact]
    public void The_second_half_of_a_double_click_sets_no_slider_that_its_first_half_has_brought()
    {
        UISlider slider = new Template("t", "<Slider size=\"100\" value=\"1\"/>").Instantiate<UISlider>();
        // A leftover press is ignored, but a drag that follows it counts. The event carries no
        // position, and with that the drag sets the slider to 0, so the two outcomes can be told
        // apart.
        slider.OnPointerDown(new PointerEvent { IsLeftover = true });
        Assert.Equal(1, slider.Value);
        slider.OnDrag(new PointerEvent { IsLeftover = true });
        Assert.Equal(0, slider.Value);
    }

    [Fact]
    public void A_slider_that_was_touched_keeps_no_closed_window_in_memory()
    {
        // Only a weak reference comes back, which doesn't keep the window alive. What the
        // collector then still finds alive is held by something else, such as static state of the
        // slider.
        WeakReference window = Slide();
        GC.Collect();
        Assert.False(window.IsAlive);
    }

    /// <summary>
    /// If this were inlined, the locals window and slider could live on in the caller's stack frame
    /// and keep the window from being collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Slide()
    {
        SceneObject window = new Template("t", "<Panel fill=\"0\"><Slider name=\"S\" size=\"100\"/></Panel>").Instantiate();
        UISlider slider = window.Find("S")!.Get<UISlider>()!;
        slider.OnPointerDown(new PointerEvent());
        // Makes sure that the press was really taken. Otherwise the test would pass without the
        // slider having held anything.
        Assert.True(UISlider.IsAnyHeld);
        slider.OnPointerUp(new PointerEvent());
        window.DestroyNow();
        _loop.Step(1);
        return new WeakReference(window);
    }
}
