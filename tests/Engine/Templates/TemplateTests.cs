/*
 * Tests how a Template turns XML into scene objects: filling marked fields, binding events to
 * marked methods, copying parts, placing by edges, and naming the place of each fault.
 * SupplyWindow, SupplyRow and SupplyCell are the targets that the templates fill. The constructor
 * must register this assembly's component types, the one known text and the shared button before a
 * template is read. These registrations go through static members, so Dispose takes the text
 * source and the assets back.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

public enum SupplyKind
{
    Daily,
    Weekly,
}

/// <summary>A record that a template fills, with a list of them in the window.</summary>
public sealed class SupplyRow
{
    public UIImage? Icon;
    public UIText? Count;
    /// <summary>
    /// Stays Daily unless the template gives a Kind, as in the first row of Window.
    /// </summary>
    public SupplyKind Kind;
}

/// <summary>
/// The marked fields are readonly and get their values from the template, not from a constructor. A
/// field that isn't optional and isn't set is reported as a fault of the template.
/// </summary>
public sealed class SupplyWindow : Component
{
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIButton _claim = null!;
    [FromTemplate(Optional = true)] private readonly UIImage? _banner = null;
    [FromTemplate] private readonly SupplyRow[] _rows = null!;
    [FromTemplate] private readonly SceneObject _cell = null!;
    [FromTemplate] private readonly CanvasGroup _fader = null!;
    [FromTemplate] private readonly long _system = 0;
    [FromTemplate] private readonly SupplyKind _kind = default;
    [FromTemplate] private readonly List<float> _steps = [];

    /// <summary>
    /// Handlers write here in the order in which they run, which the test of events compares.
    /// </summary>
    public readonly List<string> Heard = [];

    public string State = "";

    public SceneObject Cell => _cell;

    public UIButton Claim => _claim;

    [BoundInTemplate]
    public async Task OnClaim()
    {
        // Puts the rest off until the loop steps, so "claim" is heard after events that were
        // raised later but handled at once.
        await Task.Yield();
        Heard.Add("claim");
    }

    [BoundInTemplate]
    public void SelectPage(int page) => Heard.Add($"page {page}");

    [BoundInTemplate]
    public void OnSlide(float value) => Heard.Add($"slide {value}");

    /// <summary>
    /// Public but without BoundInTemplate, so a template that names it must get a fault.
    /// </summary>
    public void NotForTemplates() { }

    /// <summary>
    /// Writes down the fields as they are at creation. Had they been filled later, State would show
    /// the defaults or this would fail on a null.
    /// </summary>
    protected override void OnCreated() =>
        State = $"{_title.Text}, {_banner?.Object.Name ?? "no banner"}, {string.Join("+", _rows.Select(row => $"{row.Kind}:{row.Icon?.Object.Name}:{row.Count?.Text}"))}, {_cell.ActiveSelf}, {_fader.Alpha}, {_system}, {_kind}, {string.Join("/", _steps)}";
}

public sealed class SupplyCell : Component
{
    [FromTemplate] public readonly UIText _name = null!;
    /// <summary>
    /// Points out of the cell to its window, while _name points to a child of the cell. A copy must
    /// keep the first reference and get its own object for the second.
    /// </summary>
    [FromTemplate] public readonly SupplyWindow _window = null!;
}

public sealed class TemplateTests : IDisposable
{
    /// <summary>
    /// _rows is filled in two ways: the Panel with set="_rows" makes the first row from its
    /// children, and the &lt;_rows&gt; element at the end adds a second that borrows the image
    /// First and has no Count. "#First" and "#SupplyWindow" refer to objects by name.
    /// </summary>
    private const string Window = """
        <SupplyWindow _system="41001100" _kind="Weekly" _steps="0.5 2">
          <Panel set="_fader" alpha="0.5" fill="20">
            <Text set="_title" text="800400112" top="10"/>
            <Panel set="_rows"><Image set="Icon" name="First" size="10"/><Text set="Count" text="x3"/></Panel>
            <Use template="shared/Button" set="_claim" label="x2" bottom="40" click="OnClaim"><Image name="Extra" size="8 9"/></Use>
            <Button name="Second" size="88" click="SelectPage(1)"/>
            <Slider name="Slide" size="88" value="50" min="0" max="100" changed="OnSlide"/>
            <SupplyCell set="_cell" active="false" size="100 50" _window="#SupplyWindow"><Text set="_name" text="cell"/></SupplyCell>
          </Panel>
          <_rows Kind="Weekly" Icon="#First"/>
        </SupplyWindow>
        """;

    private readonly GameLoop _loop = new();
    private readonly TestAssets _assets = new();

    public TemplateTests()
    {
        ComponentTypes.Add(typeof(TemplateTests).Assembly);
        // Only this number has a text; any other gives null, which the template reports as a
        // fault.
        Texts.Source = id => id == 800400112 ? "Supplies" : null;
        // The width falls back to 300 when the user of the template gives none, the Image is left
        // out without an icon, and children written inside <Use> go into the Slot panel.
        _assets.Template("shared/Button",
            """<Button size="${width|300} 96"><Text name="Label" text="$label"/><Image if="$icon" sprite="$icon"/><Panel slot="true" name="Slot"/></Button>""");
    }

    public void Dispose()
    {
        Texts.Source = null;
        _assets.Dispose();
        _loop.Dispose();
    }

    [Fact]
    public void Fields_are_filled_before_the_first_step_runs()
    {
        Template template = _assets.Template("window/SupplyWindow", Window);
        Assert.Empty(template.Faults);
        SupplyWindow window = template.Instantiate<SupplyWindow>();
        Assert.Equal("Supplies, no banner, Daily:First:x3+Weekly:First:, False, 0.5, 41001100, Weekly, 0.5/2", window.State);

        SceneObject button = window.Claim.Object;
        Assert.Equal(new Vector2(300, 96), button.Rect.Size);
        // The button's 40 from the panel's edge, half of its height of 96, and the panel's own
        // inset of 20 make 108.
        Assert.Equal(40 + 48 + 20, button.Rect.Position.Y); // on the panel's lower edge
        // No icon was given, so there is no Image between the two.
        Assert.Equal(["Label", "Slot"], button.Children.Select(child => child.Name));
        Assert.Equal("Extra", button.Children[1].Children[0].Name);
    }

    [Fact]
    public void Events_reach_marked_methods_with_their_values()
    {
        SupplyWindow window = _assets.Template("window/SupplyWindow", Window).Instantiate<SupplyWindow>();
        window.Claim.Click.Clear(); // drops what code added, not what the template bound
        window.Claim.Click.Raise();
        window.Object.Find("fader/Second")!.Get<UIButton>()!.Click.Raise();
        UISlider slider = window.Object.Find("fader/Slide")!.Get<UISlider>()!;
        Assert.Equal(50, slider.Value);
        // The slider's max limits this to 100 and one event goes out; setting 100 again changes
        // nothing.
        slider.Value = 400;
        slider.Value = 100; // the value stays the same: no event
        // Lets OnClaim go on after its Yield. Without this step "claim" would be missing from the
        // list.
        _loop.Step(0.1);
        Assert.Equal(["page 1", "slide 100", "claim"], window.Heard);
    }

    [Fact]
    public void A_part_can_be_copied_and_still_knows_its_window()
    {
        SupplyWindow window = _assets.Template("window/SupplyWindow", Window).Instantiate<SupplyWindow>();
        // The second copy is made from the first, so a reference that survived only one copying
        // would show here.
        SupplyCell copy = window.Cell.Copy().Get<SupplyCell>()!, again = copy.Object.Copy().Get<SupplyCell>()!;
        Assert.Same(window, copy._window);
        Assert.Same(window, again._window);
        Assert.Equal("cell", again._name.Text);
        Assert.NotSame(window.Cell.Get<SupplyCell>()!._name, copy._name);
        Assert.Same(window.Cell.Parent, copy.Object.Parent);
    }

    [Theory]
    [InlineData("<SupplyWindow>\n<Buton/></SupplyWindow>", "t.xml(2): unknown element <Buton>")]
    [InlineData("<SupplyWindow/>", "t.xml(1): SupplyWindow._title isn't set")]
    [InlineData("<SupplyWindow>\n\n<Image set=\"_title\"/></SupplyWindow>", "t.xml(3): _title is a UIText, which <Image> has not")]
    [InlineData("<SupplyWindow><Text set=\"_titel\"/></SupplyWindow>", "t.xml(1): nothing above has a field _titel for templates")]
    [InlineData("<SupplyWindow _kind=\"Monthly\"/>", "t.xml(1): _kind: 'Monthly' is not one of Daily, Weekly")]
    [InlineData("<SupplyWindow><Button size=\"8\" click=\"NotForTemplates\"/></SupplyWindow>",
        "t.xml(1): nothing here or above has a method NotForTemplates for templates")]
    [InlineData("<SupplyWindow><Button size=\"8\" click=\"SelectPage\"/></SupplyWindow>",
        "t.xml(1): SelectPage wants 1 values, which Click doesn't give")]
    [InlineData("<SupplyWindow><Image sprite=\"icon/none\"/></SupplyWindow>", "t.xml(1): sprite: there is no Sprite 'icon/none'")]
    [InlineData("<SupplyWindow><Text text=\"800400113\"/></SupplyWindow>", "t.xml(1): there is no text 800400113")]
    [InlineData("<SupplyWindow><Image color=\"#fff\"/></SupplyWindow>", "t.xml(1): <Image> has no attribute color; colour?")]
    [InlineData("<SupplyWindow><Use template=\"shared/None\"/></SupplyWindow>", "t.xml(1): there is no template 'shared/None'")]
    [InlineData("<SupplyWindow>\n<Use template=\"shared/Button\" click=\"OnNothing\"/></SupplyWindow>",
        "t.xml(2): shared/Button.xml(1): nothing here or above has a method OnNothing")]
    [InlineData("<SupplyWindow>\n<Use template=\"form\"/></SupplyWindow>",
        "t.xml(2): form.xml(3): shared/Button.xml(1): nothing here or above has a method OnNothing")]
    [InlineData("<SupplyWindow><Image style=\"none\"/></SupplyWindow>", "t.xml(1): there is no style 'none'")]
    [InlineData("<SupplyWindow>\n<Image></SupplyWindow>", "t.xml(2): The 'Image' start tag")]
    [InlineData("<Panel><Use template=\"loop\"/></Panel>", "loop.xml(1): loop nests itself")]
    public void Faults_name_their_place(string xml, string fault)
    {
        // Uses itself, so reading it must stop with a fault and not go on for ever.
        _assets.Template("loop", "<Panel><Use template=\"loop\"/></Panel>");
        _assets.Template("form", "<Panel>\n\n<Use template=\"shared/Button\" click=\"OnNothing\"/></Panel>");
        // The expected text need only be the beginning of one fault, because a template may have
        // several: most of these windows also leave _title unset.
        Assert.Contains(new Template("t", xml).Faults, found => found.StartsWith(fault, StringComparison.Ordinal));
    }

    [Fact]
    public void Two_edges_say_how_long_a_shared_piece_is()
    {
        // The two edges win over the button's default width of 300: 400 - 10 - 30 = 360. Its
        // height of 96 stays.
        SceneObject root = new Template("t",
            "<Panel size=\"400 200\"><Use template=\"shared/Button\" label=\"x\" left=\"10\" right=\"30\"/></Panel>").Instantiate();
        Assert.Equal((360, 96), (root.Children[0].Rect.Width, root.Children[0].Rect.Height));
    }

    /// <summary>
    /// The expected x and y are the child's lower left corner, measured from the panel's, with y
    /// upwards. A size alone is centred: (400 - 100) / 2 = 150. With top 20, y is 200 - 20 - 50 =
    /// 130. Between edges 10 and 30 the width is 360, and y="5" lifts the centred 80 to 85. Anchor
    /// 1 with pivot 0 and x="-20" gives 400 - 20 = 380.
    /// </summary>
    [Theory]
    [InlineData("", 0, 0, 400, 200)]
    [InlineData("size=\"100 50\"", 150, 75, 100, 50)]
    [InlineData("size=\"100 50\" left=\"10\" top=\"20\"", 10, 130, 100, 50)]
    [InlineData("left=\"10\" right=\"30\" height=\"40\" y=\"5\"", 10, 85, 360, 40)]
    [InlineData("fill=\"10 20\"", 10, 20, 380, 160)]
    [InlineData("size=\"100 50\" pivot=\"0 0\" anchor=\"1 0.5\" x=\"-20\"", 380, 100, 100, 50)]
    public void Places_are_given_by_edges_and_sizes(string attributes, float x, float y, float width, float height)
    {
        SceneObject root = new Template("t", $"<Panel size=\"400 200\"><Panel {attributes}/></Panel>").Instantiate();
        RectTransform child = root.Children[0].Rect;
        // Position is where the pivot lies. Adding half of the root's size measures from its
        // corner instead of its centre, and taking off size * pivot goes from the child's pivot to
        // its corner: 0 + 200 - 50 = 150 in the second case.
        Vector3 corner = child.Position - root.Rect.Position + new Vector3(root.Rect.Size / 2 - child.Size * child.Pivot, 0);
        Assert.Equal((x, y, width, height), (corner.X, corner.Y, child.Width, child.Height));
    }
}
