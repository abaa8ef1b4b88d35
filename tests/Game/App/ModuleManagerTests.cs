/*
 * Checks the order in which the module manager loads, unloads and restarts modules. A test
 * coordinator and a test module write their steps into the shared list `_steps`; a test makes its
 * requests and then calls `Expect`, which steps the world, compares the list and empties it. Most
 * steps last a frame, so that requests can arrive while a change is still under way.
 */
using Zentor.Game.App;

namespace Zentor.Game.Tests;

public sealed class ModuleManagerTests : IDisposable
{
    /// <summary>
    /// Static because modules made from a template have no reference to the test and reach the list
    /// through static methods. The constructor clears it, as it outlives each test.
    /// </summary>
    private static readonly List<string> _steps = [];

    private readonly World _world = new();
    private readonly Coordinator _coordinator;
    private readonly ModuleManager _manager;

    public sealed class Coordinator : ModuleCoordinator
    {
        public string Broken = "";

        /// <summary>
        /// The getter does the work: each read of this property or of `Reload` notes a step and
        /// starts a new task.
        /// </summary>
        public override Task Load => Note("start");

        public override Task Reload => Note("tidy");

        /// <summary>
        /// Offers three outcomes by name: the broken one throws, "nothing" yields no template, and
        /// any other gives a module object of that name, which the steps then show.
        /// </summary>
        public override Task<Template?> InstantiateModule(string name)
        {
            if (name == Broken)
                throw new InvalidDataException("broken on purpose");
            return Task.FromResult(name == "nothing" ? null : new Template(name, $"<ModuleManagerTestModule name=\"{name}\"/>"));
        }

        public override Task ShowFailure(Exception error) => Note("failure");
    }

    /// <summary>
    /// The step is noted when the work begins, before the frame of waiting, so the list shows the
    /// order of starts.
    /// </summary>
    private static async Task Note(string step)
    {
        _steps.Add(step);
        await Wait.NextFrame();
    }

    public ModuleManagerTests()
    {
        // Makes the element `ModuleManagerTestModule` in the template known by its type.
        ComponentTypes.Add(typeof(ModuleManagerTests).Assembly);
        _steps.Clear();
        _world.Services.Add<GameEventManager>();
        _coordinator = SceneObject.Create("coordinator").Add<Coordinator>();
        _manager = SceneObject.Create("MASTER").Add<ModuleManager>();
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Requests_run_one_after_another()
    {
        var loading = new List<bool>();
        _manager.loadingEvent += loading.Add;
        Expect("start", "load default", "loaded default");
        Assert.Equal([true, false, false], loading); // once directly, before the first module
        _manager.LoadModule("Lobby");
        _manager.LoadModule("Game");
        _manager.LoadModule("nothing");
        // A module without a template still ends the one before it: "Game" is unloaded and nothing
        // takes its place.
        Expect("unload default", "load Lobby", "loaded Lobby", "unload Lobby", "load Game", "loaded Game", "unload Game");
        Assert.Null(ModuleManager.Module);
        Assert.False(_manager.Loading);
        Assert.Single(Scenes.Loaded);
    }

    [Fact]
    public void A_restart_waits_for_the_change_under_way()
    {
        Expect("start", "load default", "loaded default");
        _manager.LoadModule("Lobby");
        _world.Step();
        _manager.Restart();
        // "loaded Lobby" is missing: the module finishes loading, but is unloaded for the restart
        // without being told that it is in use.
        Expect("unload default", "load Lobby", "unload Lobby", "tidy", "start", "load default", "loaded default");
    }

    [Fact]
    public void What_a_restart_leaves_behind_leads_nowhere_any_more()
    {
        Expect("start", "load default", "loaded default");
        _manager.Restart();
        _manager.LoadModule("Lobby"); // as after a tap on the title whose answer came late
        // The request made during the restart is dropped, not queued; the same request afterwards
        // works.
        Expect("unload default", "tidy", "start", "load default", "loaded default");
        _manager.LoadModule("Lobby");
        Expect("unload default", "load Lobby", "loaded Lobby");
    }

    [Fact]
    public void A_module_that_fails_ends_in_a_restart()
    {
        Expect("start", "load default", "loaded default");
        _coordinator.Broken = "Lobby";
        _manager.LoadModule("Lobby");
        // No "unload Lobby" appears, since the module failed before it existed.
        Expect("unload default", "failure", "tidy", "start", "load default", "loaded default");
        Assert.Single(_world.Errors);
    }

    /// <summary>
    /// Forty frames are room enough for the longest chain here. As the whole list is compared, a
    /// surplus step fails too.
    /// </summary>
    private void Expect(params string[] steps)
    {
        _world.Step(40);
        Assert.Equal(steps, _steps);
        _steps.Clear();
    }

    internal static Task NoteOf(Component module, string step) => Note($"{step} {module.Object.Name}");

    internal static void Add(Component module, string step) => _steps.Add($"{step} {module.Object.Name}");
}

public sealed class ModuleManagerTestModule : Module
{
    public override Task OnLoad => ModuleManagerTests.NoteOf(this, "load");

    public override Task OnUnload => ModuleManagerTests.NoteOf(this, "unload");

    public override void OnLoaded() => ModuleManagerTests.Add(this, "loaded");
}
