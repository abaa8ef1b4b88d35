/*
 * Times the game loop on interface objects built from templates, with a graphics device that does
 * nothing, so that only the interface's own work counts. Setup builds a still window of 170 reward
 * cells and prepares a second template of 70, then checks that both are large enough to be worth
 * measuring. Each benchmark ends in one step of the loop. The grid has its own setup, which runs
 * the common one first and then swaps the window for a scrolling grid.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Engine;
using Zentor.Play;

namespace Zentor.Benchmarks;

/// <summary>
/// A frame of the interface, without the device's work. Limits: 500 moving widgets 3 ms and no garbage; a quiet screen almost
/// nothing; 200 objects from a template 5 ms; a list of 10,000 items as fast as one of 50.
/// </summary>
[MemoryDiagnoser]
public class InterfaceBenchmarks
{
    private readonly List<RectTransform> _moving = [];
    private GameLoop _loop = null!;
    private LocalContent _content = null!;
    private Template _template = null!;
    private GalleryGrid _grid = null!;
    private SceneObject _still = null!;
    private float _way;

    [Params(50, 10_000)]
    public int Items { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _loop = new GameLoop();
        Graphics.Device = new NoDevice();
        _content = new LocalContent();
        var window = new Template("widgets",
            $"<Panel fill=\"0\">{string.Concat(Enumerable.Range(0, 170).Select(i => $"<Use template=\"shared/RewardCell\" y=\"{i * 4}\" icon=\"kit/icon-gift\" count=\"{i}\"/>"))}</Panel>");
        _still = window.Instantiate();
        // Only the 170 cells themselves are moved; their widgets follow as children.
        foreach (SceneObject row in _still.Children)
            _moving.Add(row.Rect);
        _template = new Template("rows",
            $"<Panel fill=\"0\">{string.Concat(Enumerable.Range(0, 70).Select(i => $"<Use template=\"shared/RewardCell\" y=\"{i * 10}\" icon=\"kit/icon-gift\"/>"))}</Panel>");
        _template.Prepare();
        _loop.Step(0.016);
        _loop.Step(0.016);
        int widgets = _still.AllBelow<UIGraphic>().Count;
        SceneObject made = _template.Instantiate();
        // An object can carry several components, so each is counted once.
        int objects = made.AllBelow<Component>().Select(component => component.Object).Distinct().Count();
        made.DestroyNow();
        if (widgets < 500 || objects < 200)
            throw new InvalidOperationException($"only {widgets} widgets and {objects} objects are measured");
        Console.WriteLine(
            $"// {widgets} widgets, {objects} objects, {Graphics.Ui.Vertices.Length / 4} quads in {Graphics.Ui.Batches.Length} batches");
    }

    [GlobalCleanup]
    public void Cleanup()
    {
        _content.Dispose();
        _loop.Dispose();
        Graphics.Device = null;
    }

    [Benchmark]
    public void FiveHundredWidgetsMove()
    {
        // Runs through 0 to 99, so each cell gets a new X in every frame; setting the same value
        // again would not be a move.
        _way = (_way + 1) % 100;
        foreach (RectTransform rect in _moving)
            rect.AnchoredPosition = rect.AnchoredPosition with { X = _way };
        _loop.Step(0.016);
    }

    [Benchmark]
    public void NothingMoves() => _loop.Step(0.016);

    [Benchmark]
    public void TwoHundredObjectsFromATemplate()
    {
        _template.Instantiate().DestroyNow();
        _loop.Step(0.016); // until then the loop holds on to what was to start
    }

    /// <summary>
    /// BenchmarkDotNet runs a targeted setup in place of the general one, hence the call to Setup.
    /// </summary>
    [GlobalSetup(Target = nameof(GridScrolls))]
    public void ShowGrid()
    {
        Setup();
        _still.Destroy();
        _grid = new Template("grid",
            "<GalleryGrid size=\"820 600\"><Parameters item=\"#Cell\" gap=\"8\"/><Use template=\"shared/RewardCell\" name=\"Cell\" active=\"false\" icon=\"kit/icon-rocket\" count=\"0\"/></GalleryGrid>")
            .Instantiate<GalleryGrid>();
        _loop.Step(0.016);
        // Items matters only here; the other benchmarks run with both values but don't read it.
        _grid.ResetItems(Items);
    }

    /// <summary>Up and down by whole rows: cells are bound anew in every frame.</summary>
    [Benchmark]
    public void GridScrolls()
    {
        // From 0 the offsets run 137, 274, 411, 548 and then wrap to 85: four moves one way, then
        // a jump back.
        _way = (_way + 137) % 600;
        _grid.Offset = _way;
        _loop.Step(0.016);
    }

    /// <summary>Accepts all calls and draws nothing.</summary>
    private sealed class NoDevice : IGraphics
    {
        /// <summary>
        /// One picture is handed out for each character and size, so texts have glyphs to lay out
        /// without the cost of rasterising.
        /// </summary>
        private readonly GlyphPicture _glyph = new(12, 16, 0, 16, new byte[12 * 16]);

        public float PixelsPerUnit => 1;

        public void Prepare(object asset) { }

        public GlyphPicture? Rasterise(FontFace font, int character, float pixelSize) => _glyph;

        public void Draw(IReadOnlyList<View> views, UiDrawing ui) { }

        public Texture Capture() => throw new NotSupportedException();
    }
}
