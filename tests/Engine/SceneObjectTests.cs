/*
 * Checks the world of scene objects as GameLoop drives it: the life of components, sleeping trees,
 * waits, rectangles and angles, and that failures stay where they happen. Most tests build
 * objects, call Step with the seconds of a frame and look at the result. Recorder writes each call
 * it gets into the static list _steps, which Expect compares and empties. Every test has its own
 * loop, but the world is shared, so tests must not run side by side.
 */
using System.Numerics;
using Zentor.Core;

[assembly: CollectionBehavior(DisableTestParallelization = true)] // one world, one loop

namespace Zentor.Engine.Tests;

public sealed class SceneObjectTests : IDisposable
{
    /// <summary>
    /// Static because Add makes the components itself and can't hand them a list. The constructor
    /// empties it before each test.
    /// </summary>
    private static readonly List<string> _steps = [];

    private readonly GameLoop _loop = new();

    private sealed class Recorder : Component, IUpdated
    {
        protected override void OnCreated() => Note("created");

        protected override void OnEnabled() => Note("enabled");

        protected override void OnStart() => Note("start");

        protected override void OnDisabled() => Note("disabled");

        protected override void OnDestroyed() => Note("destroyed");

        public void Update() => Note("update");

        private void Note(string step) => _steps.Add($"{Object.Name} {step}");
    }

    /// <summary>
    /// Fails in each frame, to show that components after it still get their update.
    /// </summary>
    private sealed class Thrower : Component, IUpdated
    {
        public void Update() => throw new InvalidOperationException("broken on purpose");
    }

    public SceneObjectTests() => _steps.Clear();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void A_component_lives_as_long_as_its_object_is_active()
    {
        SceneObject parent = SceneObject.Create("parent");
        parent.SetActive(false);
        SceneObject child = SceneObject.Create("child", parent);
        Recorder recorder = child.Add<Recorder>();
        Assert.Empty(_steps); // components of an inactive object aren't created

        parent.SetActive(true);
        // Creating and enabling happen within SetActive, while the start waits for the next frame
        // and comes right before the first update.
        Expect("child created", "child enabled");
        _loop.Step(0.1);
        Expect("child start", "child update");
        parent.SetActive(false);
        parent.SetActive(true);
        _loop.Step(0.1);
        // Enabling again brings no second start: a component starts once in its life.
        Expect("child disabled", "child enabled", "child update");

        parent.Destroy();
        Assert.True(child.Exists()); // until the frame is over
        _loop.Step(0.1);
        // Destroy only marks the tree. The child still gets the update of this frame and is taken
        // down when it ends, disabled before destroyed.
        Expect("child update", "child disabled", "child destroyed");
        Assert.False(child.Exists() || recorder.Exists());
    }

    [Fact]
    public void A_sleeping_tree_is_filled_before_it_wakes()
    {
        SceneObject root = SceneObject.CreateAsleep("root", ui: true);
        root.Add<Recorder>();
        SceneObject.CreateUi("child", root).Add<Recorder>();
        Assert.Empty(_steps);
        root.Wake();
        // Wake goes from the parent down, and an object is created and enabled before its child is
        // begun.
        Expect("root created", "root enabled", "child created", "child enabled");
    }

    [Fact]
    public void One_broken_component_costs_nobody_else_the_frame()
    {
        var errors = new List<string>();
        void Listen(LogLevel level, string text) => errors.Add(text);
        Log.Written += Listen;
        SceneObject node = SceneObject.Create("node");
        node.Add<Thrower>();
        node.Add<Recorder>();
        // The object is active, so adding the recorder has already noted its creation; only the
        // frames matter here.
        _steps.Clear();
        _loop.Step(0.1);
        _loop.Step(0.1);
        Log.Written -= Listen;
        Expect("node start", "node update", "node update");
        // The broken component is not switched off: it fails and is logged once in each of the two
        // frames, under its own name and that of its object.
        Assert.Equal(2, errors.Count(error => error.StartsWith("Thrower of node", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Fails in two stages of a frame, when its width is asked for and when it is drawn.
    /// </summary>
    private sealed class BrokenPicture : UIGraphic, IContentSize
    {
        public float ContentWidth => throw new InvalidOperationException("broken on purpose");

        public float ContentHeight => 0;

        protected override void Draw(UiPainter painter) => throw new InvalidOperationException("broken on purpose");
    }

    [Fact]
    public void Whatever_fails_in_a_frame_the_frame_ends()
    {
        SceneObject node = SceneObject.CreateUi("node");
        node.Add<BrokenPicture>();
        // The fitter asks for ContentWidth, which throws, so the layout fails before anything is
        // drawn.
        node.Add<SizeFitter>().Width = true;
        UIImage behind = SceneObject.CreateUi("behind").Add<UIImage>();
        behind.Rect.Fill();
        // Runs when the node is destroyed below, and must not keep the object behind from being
        // destroyed too.
        node.Get<BrokenPicture>()!.Destroyed.Register(() => throw new InvalidOperationException("broken on purpose"));
        Action<PointerEvent> touched = _ => throw new InvalidOperationException("broken on purpose");
        Pointers.AnyDown += touched;
        // The event is only queued here; the handler is called, and throws, during the next step.
        Input.Post(new InputEvent(InputKind.PointerDown));
        _loop.Step(0.1);
        // Pointers is static, so the handler would stay and break later tests.
        Pointers.AnyDown -= touched;
        Assert.NotEqual(0, Graphics.Ui.Vertices.Length); // the picture behind it is seen

        node.Destroy();
        behind.Object.Destroy();
        _loop.Step(0.1);
        Assert.False(behind.Exists());
    }

    [Fact]
    public async Task Waits_follow_their_clocks()
    {
        var done = new List<string>();
        async Task Note(string name, Task wait)
        {
            await wait;
            done.Add(name);
        }

        // The waits begin before the scale changes. With it at 0, five steps of 0.3 move the real
        // clock by 1.5 seconds and the game clock not at all. The third step ends the wait for
        // frames, the fourth the real second at 1.2.
        Task all = Task.WhenAll(Note("game", Wait.Seconds(1)), Note("real", Wait.RealSeconds(1)), Note("frames", Wait.Frames(3)));
        Time.Scale = 0;
        for (int i = 0; i < 5; i++)
            _loop.Step(0.3);
        // What follows a wait runs inside Step, so the list can be compared right after the loop.
        Assert.Equal(["frames", "real"], done);
        Time.Scale = 1;
        for (int i = 0; i < 5; i++)
            _loop.Step(0.3);
        Assert.Equal(["frames", "real", "game"], done);
        // Brings up an exception from one of the waits, which would otherwise go unnoticed.
        await all;
    }

    [Fact]
    public void Rectangles_hang_on_their_anchors()
    {
        SceneObject screen = SceneObject.CreateUi("screen");
        screen.Rect.Size = new Vector2(900, 1600);
        screen.Rect.Position = new Vector3(450, 800, 0);
        SceneObject bar = SceneObject.CreateUi("bar", screen);
        bar.Rect.AnchorMin = new Vector2(0, 1);
        bar.Rect.AnchorMax = Vector2.One;
        bar.Rect.Pivot = new Vector2(0.5f, 1);
        bar.Rect.SizeDelta = new Vector2(-48, 112);
        SceneObject badge = SceneObject.CreateUi("badge", bar);
        badge.Rect.AnchorMin = badge.Rect.AnchorMax = Vector2.One;
        badge.Rect.Size = new Vector2(24);

        // The anchors span the full width at the upper edge, so the width is 900 - 48 = 852 and
        // the bar reaches from 24 to 876. The badge hangs on its upper right corner, at 876 and
        // 1600.
        Assert.Equal(new Vector2(852, 112), bar.Rect.Size);
        Assert.Equal(new Vector3(876, 1600, 0), badge.Rect.Position);
        // The badge is 24 wide around its position and so covers 864 to 888 and 1588 to 1612.
        Assert.True(badge.Rect.Contains(new Vector2(880, 1595)));
        screen.Rect.Size = new Vector2(1000, 1600); // children follow
        // The screen grows around its middle at 450 and now ends at 950; less the 24 of the bar,
        // that is 926.
        Assert.Equal(new Vector3(926, 1600, 0), badge.Rect.Position);
        badge.SetParent(screen, keepWorldPlace: true);
        Assert.Equal(new Vector3(926, 1600, 0), badge.Rect.Position);
        bar.Rect.Fill(10);
        // Fill replaces the anchors and leaves 10 on each side: 1000 - 20 and 1600 - 20.
        Assert.Equal(new Vector2(980, 1580), bar.Rect.Size);
    }

    [Theory]
    [InlineData(30, 40, 50)]
    [InlineData(0, 270, 0)]
    [InlineData(90, 45, 0)] // straight down: z is told as y
    public void Angles_survive_the_way_through_a_rotation(float x, float y, float z)
    {
        SceneObject node = SceneObject.Create("node");
        node.Transform.LocalAngles = new Vector3(x, y, z);
        Vector3 back = node.Transform.LocalAngles;
        // The angles are compared as plain numbers, so 270 must come back as 270 and not as -90,
        // although both are the same turn.
        Assert.True(Vector3.Distance(new Vector3(x, y, z), back) < 0.1f, back.ToString());
    }

    private static void Expect(params string[] steps)
    {
        Assert.Equal(steps, _steps);
        // Emptied so that the next call sees only the steps since this one.
        _steps.Clear();
    }
}
