/*
 * Plays a small timeline on a scene of two objects and checks the values it sets and the order in
 * which its clips are told of start and stop. Hearer.Heard is the common record: the Call clip
 * writes to it through OnShown, Marker clips through Note, and the director through Stopped. Time
 * passes only where a test steps the loop, so each moment can be worked out from the number of
 * steps. The assembly is registered before the template and the timeline are built, because both
 * name types of this assembly in their XML.
 */
namespace Zentor.Engine.Tests;

public sealed class Hearer : Component
{
    public readonly List<string> Heard = [];

    [BoundInTemplate]
    public void OnShown() => Heard.Add("shown");
}

public sealed class Marker : TimelineClip
{
    public string Name { get; set; } = "";

    protected override void OnStart() => Note("on");

    protected override void OnStop() => Note("off");

    /// <summary>
    /// Needs a Hearer on the clip's target and fails with a null reference without one. The Marker
    /// in Show names no target and so reaches the Hearer on the director's own object.
    /// </summary>
    private void Note(string what) => Target!.Get<Hearer>()!.Heard.Add($"{Name} {what}");
}

public sealed class Stubborn : Component
{
    /// <summary>
    /// Throws on each write, to make a Change clip fail in the middle of a frame.
    /// </summary>
    public float Value { get => 0; set => throw new InvalidOperationException("broken on purpose"); }
}

public sealed class TimelineTests : IDisposable
{
    /// <summary>
    /// A clip without "at" starts at 0, and one without "from" starts from the value it finds: the
    /// second alpha clip goes from 1 to 0.5. The clips at 3 have no length, and they make the whole
    /// 3 seconds long.
    /// </summary>
    private const string Show = """
        <Timeline>
          <Change of="Frame" set="alpha" from="0" to="1" for="1" ease="Linear"/>
          <Change of="Frame" set="alpha" to="0.5" at="2" for="1" ease="Linear"/>
          <Change of="Frame" set="active" from="true" to="false" at="3"/>
          <Change set="x" from="-60" to="0" for="0.5"/>
          <Marker name="window" at="1" for="1"/>
          <Call method="OnShown" at="3"/>
        </Timeline>
        """;

    private readonly GameLoop _loop = new();
    private readonly SceneObject _root;
    private readonly TimelineDirector _director;
    private readonly Hearer _hearer;

    public TimelineTests()
    {
        ComponentTypes.Add(typeof(TimelineTests).Assembly);
        _root = new Template("t", "<Hearer size=\"100\"><With.TimelineDirector/><Panel name=\"Frame\"/></Hearer>").Instantiate();
        _director = _root.Get<TimelineDirector>()!;
        _hearer = _root.Get<Hearer>()!;
        _director.Asset = new Timeline("show", Show);
        _director.Stopped.Add(() => _hearer.Heard.Add("stopped"));
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void It_plays_to_its_end_and_stays_there()
    {
        Assert.Empty(_director.Asset!.Faults);
        _director.Play();
        _loop.Step(0.25); // shows the first moment
        Assert.Equal((0, -60), (Alpha, _root.Rect.AnchoredPosition.X));
        // Two steps lead to 0.5: alpha is halfway from 0 to 1, and x has just finished its half
        // second.
        Run(0.5);
        Assert.Equal((0.5f, 0), (Alpha, _root.Rect.AnchoredPosition.X));
        // At 2.5 the second alpha clip is halfway from 1 to 0.5, which is 0.75.
        Run(2);
        Assert.Equal(0.75f, Alpha);
        // This would lead to 3.5, but the time stops at the duration of 3.
        Run(1);
        Assert.Equal((3, 3, false, false), (_director.Time, _director.Duration, _director.IsPlaying, _root.Find("Frame")!.ActiveSelf));
        Assert.Equal(["window on", "window off", "shown", "stopped"], _hearer.Heard);
        foreach (bool others in new[] { true, false }) // a second run starts with the same values, also if they were changed in between
        {
            _root.Find("Frame")!.SetActive(others);
            _director.Play();
            _loop.Step(0.25);
            Assert.Equal((0, true), (Alpha, _root.Find("Frame")!.ActiveSelf));
            _director.Stop();
        }
    }

    [Fact]
    public void Paused_and_stopped_clips_are_told()
    {
        _director.Play();
        _loop.Step(0.25);
        // At 1.5 the Marker, which lasts from 1 to 2, is running. Pause therefore tells it to
        // stop, Play to start again, and Stop ends it a second time before Stopped is raised.
        Run(1.5);
        _director.Pause();
        Run(1);
        _director.Play();
        _loop.Step(0.25);
        _director.Stop();
        Assert.Equal(["window on", "window off", "window on", "window off", "stopped"], _hearer.Heard);
        // Evaluate applies the time that was set, with no playing and no step of the loop.
        _director.Time = 0.5;
        _director.Evaluate();
        Assert.Equal(0.5f, Alpha);
    }

    [Fact]
    public void What_cant_be_changed_ends_the_timeline_and_not_the_frame()
    {
        _root.Add<Stubborn>();
        _director.Asset = new Timeline("t", "<Timeline><Change set=\"Stubborn.Value\" to=\"1\" for=\"1\"/></Timeline>");
        _director.Play();
        _loop.Step(0.25);
        // A frame count of 1 shows that the step ran through although the setter threw inside it.
        Assert.Equal((1, false), (Time.Frame, _director.IsPlaying));
        Assert.Equal(["stopped"], _hearer.Heard); // so that tasks which await the end go on
    }

    /// <summary>
    /// The XML of each case follows a line break, hence the 2 in the expected places. Single also
    /// fails if one mistake is reported twice.
    /// </summary>
    [Theory]
    [InlineData("<Change of=\"A\" set=\"alpha\"/>", "t.xml(2): a Change needs a to")]
    [InlineData("<Change set=\"alfa\" to=\"1\"/>", "t.xml(2): a timeline can't change 'alfa'")]
    [InlineData("<Change set=\"active\" to=\"1\"/>", "t.xml(2): '1' is not true or false")]
    [InlineData("<Marker nme=\"x\"/>", "t.xml(2): <Marker> has no attribute nme")]
    [InlineData("<Hearer/>", "t.xml(2): there is no kind of clip <Hearer>")]
    public void Faults_name_their_place(string xml, string fault) =>
        Assert.StartsWith(fault, new Timeline("t", $"<Timeline>\n{xml}</Timeline>").Faults.Single());

    private float Alpha => _root.Find("Frame")!.Get<CanvasGroup>()!.Alpha;

    private void Run(double seconds)
    {
        // A quarter is exact in binary, so the sum doesn't drift and Run(0.5) makes exactly two
        // steps. Other lengths are rounded up to whole steps.
        for (double time = 0; time < seconds; time += 0.25)
            _loop.Step(0.25);
    }
}
