using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zentor.Windows.Tests;

/// <summary>
/// Opens every window, found by its class, so a new one is tested automatically. The same player opens them one after the other.
/// </summary>
public sealed class AllWindowsTests(AllWindowsTests.SharedGame shared) : IClassFixture<AllWindowsTests.SharedGame>
{
    /// <summary>Real milliseconds for answers and pictures that are on their way.</summary>
    private const int Patience = 30_000;

    public static TheoryData<string> Classes() =>
        [.. typeof(UIGenericWindow).Assembly.GetTypes()
            .Where(type => type is { IsAbstract: false } && type.IsAssignableTo(typeof(UIGenericWindow)))
            .Select(type => type.Name).Order()];

    [Theory, MemberData(nameof(Classes))]
    public void A_window_opens_closes_and_leaves_nothing_behind(string type)
    {
        HeadlessGame game = shared.Take();
        string[] names = [.. shared.Templates[type]];
        Assert.True(names.Length > 0, $"no template has a {type}");
        foreach (string name in names)
        {
            int objects = game.LiveObjects, errors = game.Errors.Count;
            WeakReference window = OpenAndClose(game, name);
            game.Wait(1.5); // its sound ends
            Settle(game, () => game.LiveObjects == objects && !game.IsBlocked && !ZMonitor.Exist(name));
            Assert.Equal(objects, game.LiveObjects);
            Assert.False(game.IsBlocked || ZMonitor.Exist(name));
            Assert.Empty(game.Errors.Skip(errors).ToArray());
            Settle(game, () =>
            {
                GC.Collect();
                return !window.IsAlive;
            });
            Assert.False(window.IsAlive, $"{name} is still held: an event, a list or a task knows it");
        }

        shared.GiveBack();
    }

    [Theory, MemberData(nameof(Classes))]
    public void At_the_next_visit_lists_begin_at_their_start_and_all_takes_touches_again(string type)
    {
        HeadlessGame game = shared.Take();
        foreach (string name in shared.Templates[type])
        {
            UIGenericWindow window = game.Open<UIGenericWindow>(name);
            string[] awake = Touchable(game, window);
            List<UIScrollView> lists = window.Object.AllBelow<UIScrollView>()
                .FindAll(list => list is { HorizontalPosition: < 0.01f, VerticalPosition: > 0.99f });
            game.Do(() => lists.ForEach(list => (list.HorizontalPosition, list.VerticalPosition) = (1, 0)));
            game.Close(window);
            game.Step();
            if (window.Exists()) // some are made anew each time
            {
                game.Open<UIGenericWindow>(name);
                Settle(game, () => !awake.Except(Touchable(game, window)).Any());
                Assert.Empty(awake.Except(Touchable(game, window)));
                Assert.All(lists,
                    list => Assert.True(list is { HorizontalPosition: < 0.01f, VerticalPosition: > 0.99f }, list.Object.Path));
                game.Close(window);
                window.Object.Destroy();
            }

            game.Wait(1.5);
        }

        shared.GiveBack();
    }

    private static void Settle(HeadlessGame game, Func<bool> isSettled)
    {
        for (long end = Environment.TickCount64 + Patience; !isSettled() && Environment.TickCount64 < end; game.Step(2))
            Thread.Sleep(10);
    }

    /// <summary>Apart, so that no variable of the test holds the window.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference OpenAndClose(HeadlessGame game, string name)
    {
        UIGenericWindow window = game.Open<UIGenericWindow>(name);
        Assert.Equal(name, window.WindowName);
        Assert.True(game.Windows.IsWindowOpened(name));
        game.Close(window);
        Assert.False(window.Object.ActiveSelf || game.Windows.HasWindowOpened);
        window.Object.Destroy();
        game.Step();
        game.Windows.FindWindow(name); // removes the destroyed window from the manager's list
        return new WeakReference(window);
    }

    /// <summary>The controls that a tap on their middle would reach, after all opening movements.</summary>
    private static string[] Touchable(HeadlessGame game, UIGenericWindow window)
    {
        game.Wait(0.5);
        return [.. Below(window.Object)
            .Where(node => node.Get<UIControl>() is { IsInteractable: true } && Pointers.ReceiverOf<IPointerDown>(Under(node.Rect)) == node)
            .Select(node => node.Path)];

        static IEnumerable<SceneObject> Below(SceneObject node) => node.Children.SelectMany(Below).Prepend(node);

        static SceneObject? Under(RectTransform rect)
        {
            Vector3 middle = rect.ToWorld(new Vector3(rect.Area.Centre, 0));
            return Interface.Hit(new Vector2(middle.X, middle.Y))?.Object;
        }
    }

    /// <summary>A game with a signed-in player. A failed test doesn't return it, and the next window gets a new one.</summary>
    public sealed class SharedGame : IDisposable
    {
        private HeadlessGame? _game;
        private bool _isTaken;

        /// <summary>Names of the windows' templates by the class of their root.</summary>
        public ILookup<string, string> Templates { get; private set; } = null!;

        public HeadlessGame Take()
        {
            if (_isTaken)
                Dispose();
            _isTaken = true;
            if (_game != null)
                return _game;
            _game = new HeadlessGame();
            _game.SignIn();
            GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20000101L); // the campaign's choice, which the fleet is put together for
            GameData.SetData(ZDefine.KEY_GAME_STAGE_SCORE, new Battle.ZCalcuateScore()); // as a sweep leaves it for its result
            SaveManager.SetInt64("Last.Season.Leader.Board", 46000001); // its announcement would come with the board
            SaveManager.SetInt64("Last.Season.Leader.Board.Season", 2);
            AudioManager.StopMusic(); // its source stays from now on
            Templates = AssetBundleLoader.LoadAssetBundle("window")!.Instance!.Entries.Select(entry => entry.Name)
                .ToLookup(name => Assets.Find<Template>($"window/{name}")!.RootType?.Name ?? "");
            return _game;
        }

        public void GiveBack() => _isTaken = false;

        public void Dispose()
        {
            _game?.Dispose();
            _game = null;
        }
    }
}
