/*
 * Checks the life of the two singleton bases, IMonoSingleton for components and ISingleton for
 * plain objects, by the order in which their hooks run. The nested services only append their name
 * and the hook to the static _steps. World.Step lets frames pass, and Expect compares the list and
 * empties it, so each Expect covers just what came since the last clearing.
 */
namespace Zentor.Game.Tests;

public sealed class SingletonTests : IDisposable
{
    /// <summary>
    /// Static, because the nested services have no reference to the test; the constructor therefore
    /// clears what an earlier test has left.
    /// </summary>
    private static readonly List<string> _steps = [];

    private readonly World _world = new();

    private abstract class Noted<T> : IMonoSingleton<T> where T : Noted<T>
    {
        protected override void Init() => Note("Init");

        protected override void LateInit() => Note("LateInit");

        protected override void OnStart() => Note("OnStart");

        protected override void OnUpdate() => Note("OnUpdate");

        protected override void Finish() => Note("Finish");

        protected override void Duplicated() => Note("Duplicated");

        /// <summary>
        /// T is the concrete service, so the entry reads "First Init" although the hook is written
        /// in the base.
        /// </summary>
        private void Note(string step) => _steps.Add($"{typeof(T).Name} {step}");
    }

    private sealed class First : Noted<First>;

    private sealed class Second : Noted<Second>;

    private sealed class Plain : ISingleton<Plain>
    {
        protected override void Init() => _steps.Add("Plain Init");

        protected override void LateInit() => _steps.Add("Plain LateInit");

        protected override void Duplicated() => _steps.Add("Plain Duplicated");
    }

    public SingletonTests() => _steps.Clear();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Services_come_up_together_step_by_step()
    {
        // Asleep, so that both services are in place before either is woken.
        SceneObject scene = SceneObject.CreateAsleep("scene", ui: false);
        scene.Add<First>();
        scene.Add<Second>();
        scene.Wake();
        Expect("First Init", "Second Init");
        // Two frames pass without a hook. The third runs LateInit, OnStart and OnUpdate of one
        // service before it turns to the next.
        _world.Step(2);
        Expect();
        Assert.False(First.Instance!.Inited);
        _world.Step();
        Expect("First LateInit", "First OnStart", "First OnUpdate", "Second LateInit", "Second OnStart", "Second OnUpdate");

        First.Instance.Enabled = false;
        _world.Step();
        First.Instance.Enabled = true; // goes to the end of the line and doesn't start again
        _world.Step();
        // The first entry is from the frame in which First was off, the other two are from the
        // frame after it.
        Expect("Second OnUpdate", "Second OnUpdate", "First OnUpdate");
    }

    [Fact]
    public void There_is_one_of_each_until_it_goes()
    {
        First first = _world.Services.Add<First>();
        // The extra one gets Duplicated instead of Init and is gone some frames later, while the
        // first stays the instance.
        First extra = _world.Services.Add<First>();
        Expect("First Init", "First Duplicated");
        _world.Step(4);
        Assert.Same(first, First.Instance);
        Assert.False(extra.Exists());
        _steps.Clear();

        first.DestroyComponent();
        _world.Step();
        // Destruction waits for the frame to end, so First is updated once more before Finish.
        Expect("First OnUpdate", "First Finish");
        // Asking for a service that has gone gives null and leaves an error, which the next check
        // expects.
        Assert.Null(First.Instance);
        Assert.Equal([$"{typeof(First).FullName} not found"], _world.Errors);
        Assert.Same(_world.Services.Add<First>(), First.Instance);
    }

    [Fact]
    public void A_plain_service_comes_with_its_first_use()
    {
        Plain plain = Plain.Instance;
        Expect("Plain Init");
        _ = new Plain();
        _world.Step(3);
        // LateInit appears once: the duplicate never gets that far.
        Expect("Plain Duplicated", "Plain LateInit");
        Assert.Same(plain, Plain.Instance);
    }

    [Fact]
    public void A_world_that_ends_reports_no_missing_services()
    {
        _world.Services.Add<First>();
        // This wait is still open when the world ends, and ending it must not report an error
        // either.
        WaitFrames.Begin(5, () => { });
        _world.Dispose();
        Assert.Empty(_world.Errors);
    }

    private static void Expect(params string[] steps)
    {
        Assert.Equal(steps, _steps);
        _steps.Clear();
    }
}
