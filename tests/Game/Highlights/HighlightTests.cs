/*
 * Checks how highlight nodes are counted and how UIHighlight marks show the result, in a headless
 * game. A test makes nodes with Node, whose providers read their number from _counts, builds marks
 * from small templates, sends news with Tell and compares the text that Shown finds. Counting is
 * asynchronous, so the game must be stepped between the news and the comparison. Two small
 * ZHighlight classes try the helpers for timed marks and for news of the account.
 */
using System.Runtime.CompilerServices;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;

namespace Zentor.Game.Tests.Highlights;

public sealed class HighlightTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly MovedClock _clock = MovedClock.On(DayOfWeek.Wednesday);
    /// <summary>
    /// What each node's provider answers, by key. Removing a key makes its provider throw.
    /// </summary>
    private readonly Dictionary<string, int> _counts = [];
    /// <summary>
    /// Counts the calls of the providers made by Node, for all keys together.
    /// </summary>
    private int _asked;

    public HighlightTests()
    {
        _game.SignIn(_clock);
        _game.Run(() => Client.ZClient.Instance!.SetTutorialSteps(Networking.ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Run(ZUtility.InitHighlightInfo);
        // The tests make their own, by names that the game has no badges for: those still count when they hear of news.
        _game.Do(Nodes.ClearNodes);
    }

    private static Highlight.Manager Nodes => Highlight.Manager.Instance!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_mark_counts_all_below_its_node_also_one_that_comes_later()
    {
        // Both marks exist before their nodes do, so they begin empty and must pick the nodes up
        // later.
        UIHighlight mark = Mark("Store"), exact = Mark("Store.Package.New");
        Assert.Equal("", Shown(mark));
        Node("Store.Package.New", "Store.Package", 2);
        Node("Store.Package", "Store", 0); // the parent's own provider comes last
        Node("Store.Free", "Store", 7);
        // Only one node is notified, yet "Store" shows all below it: 2 + 0 + 7 = 9.
        Tell("Store.Package.New");
        Assert.Equal(("9", "2"), (Shown(mark), Shown(exact)));

        // The total is now 2 + 0 + 8 = 10, which is shown as "9+".
        Node("Store.Free", "Store", 8);
        _asked = 0;
        // Ten notices in a row must lead to one question, and the providers of the unchanged nodes
        // aren't asked again.
        for (int i = 0; i < 10; i++)
            Nodes.Notify("Store.Free");
        _game.Step(4);
        Assert.Equal(("9+", "2", 1), (Shown(mark), Shown(exact), _asked));

        _game.Do(() => exact.Assign("Store.Free")); // a reused cell
        // The old number goes at once, before the new node is counted, so a reused cell never
        // shows the count of its former node.
        Assert.Equal("", Shown(exact));
        _game.Step(4);
        Assert.Equal("8", Shown(exact));

        _game.Do(() => new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent());
        Assert.Equal(0, _game.Run(() => Nodes.Check("Store")));
    }

    [Fact]
    public void A_general_mark_waits_while_a_special_one_is_shown()
    {
        Node("Deal", "", 1);
        Node("All", "", 3);
        UIHighlight[] marks =
            Marks($"""<Panel>{Template("Deal", "name='Special'")}{Template("All", "_excludeHighlight='#Special'")}</Panel>""");
        (UIHighlight special, UIHighlight general) = (marks[0], marks[1]);
        _game.Step(6);
        Assert.Equal(("1", ""), (Shown(special), Shown(general)));
        // Only "Deal" is notified. The general mark must come up because the special one went
        // dark, without news of its own.
        Node("Deal", "", 0);
        Tell("Deal");
        Assert.Equal(("", "3"), (Shown(special), Shown(general)));
    }

    [Fact]
    public void What_cannot_be_counted_keeps_its_number_and_darkens_nobody()
    {
        Node("Cellar.Good", "Cellar", 2);
        Node("Cellar.Bad", "Cellar", 3);
        UIHighlight mark = Mark("Cellar");
        _game.Step(6);
        Assert.Equal("5", Shown(mark));

        Node("Cellar.Good", "Cellar", 1);
        // The provider now fails, so "Cellar.Bad" keeps its last 3 and the sum is 1 + 3 = 4. Its
        // second failure changes nothing, and once it answers 0 the sum falls to 1.
        _counts.Remove("Cellar.Bad"); // now it throws
        Nodes.Notify("Cellar.Good");
        Tell("Cellar.Bad");
        Tell("Cellar.Bad");
        Assert.Equal("4", Shown(mark));
        _counts["Cellar.Bad"] = 0;
        Tell("Cellar.Bad");
        Assert.Equal("1", Shown(mark));
    }

    [Fact]
    public void Each_tab_hears_of_the_same_news()
    {
        var tabs = new Tabs();
        _game.Run(tabs.Register);
        // The first event comes with 0 and is no news; the step from 0 to 1 is heard once by each
        // listener, although both listen for the same value.
        Client.ZClient.Account!.ServerNotify = 0;
        Say();
        Client.ZClient.Account!.ServerNotify = 1;
        Say();
        Say(); // nothing has changed since, so no second mark
        Assert.Equal([1, 1], tabs.Heard);

        void Say() => _game.Do(() => new ZentorAccountChangedEventArgs(nameof(Networking.Account.ServerNotify), default).SendEvent());
    }

    [Fact]
    public void A_mark_comes_on_time_after_the_computer_slept()
    {
        // Due in an hour by the servers' time. After the clock has jumped, the player update
        // brings the new time, and the mark must follow without waiting an hour of game time.
        var later = new Later(Client.ZClient.Instance!.ServerTime + 3600);
        _game.Run(later.Register);
        UIHighlight mark = Mark("Later");
        _game.Wait(2);
        Assert.Equal("", Shown(mark));
        _clock.Pass(TimeSpan.FromHours(1));
        _game.Run(() => Client.ZClient.Instance!.GetPlayerUpdate());
        _game.Wait(2);
        Assert.Equal("1", Shown(mark));
    }

    [Fact]
    public void A_mark_that_loses_its_node_while_it_counts_stays_dark()
    {
        // Keeps the count open until the test sets it, so that the mark can lose its node in
        // between. The late 5 must then not be shown.
        var answer = new TaskCompletionSource<int>();
        Nodes.CreateNode("Slow", "", () => answer.Task);
        UIHighlight mark = Mark("Slow");
        _game.Step(6);
        _game.Do(() => mark.Assign(""));
        _game.Step(6);
        _game.Do(() => answer.SetResult(5));
        _game.Step(6);
        Assert.Equal("", Shown(mark));
    }

    [Fact]
    public void A_mark_that_was_never_seen_keeps_no_closed_lobby_in_memory()
    {
        // The window is made in a method of its own, so that no local variable here keeps it alive
        // when the collector runs.
        WeakReference window = MakeUnseen();
        _game.Step(6);
        GC.Collect();
        Assert.False(window.IsAlive);
    }

    private sealed class Later(long due) : ZHighlight
    {
        protected override Task OnRegister()
        {
            CountFrom("Later", "", () => due);
            return Task.CompletedTask;
        }
    }

    private sealed class Tabs : ZHighlight
    {
        public int[] Heard { get; } = [0, 0];

        protected override Task OnRegister()
        {
            ListenToNews(1, () => Heard[0]++);
            ListenToNews(1, () => Heard[1]++);
            return Task.CompletedTask;
        }
    }

    /// <summary>
    /// Inlined, the method could leave a reference to the window in the caller's frame, and the
    /// test would fail for no reason.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference MakeUnseen() => _game.Start(() =>
    {
        // The panel is inactive from the start, so the mark gets a node without ever having been
        // shown.
        SceneObject window = new Template("t", $"""<Panel active="false">{Template("", "")}</Panel>""").Instantiate();
        window.GetBelow<UIHighlight>(includeInactive: true)!.Assign("Store");
        window.DestroyNow();
        return new WeakReference(window);
    });

    private UIHighlight Mark(string node) => Marks(Template(node, ""))[0];

    private UIHighlight[] Marks(string template) =>
        _game.Start(() => new Template("t", template).Instantiate().AllBelow<UIHighlight>().ToArray());

    private static string Template(string node, string more) =>
        $"""<UIHighlight _nodeName="{node}" {more}><Image set="_highlightImage" active="false"><Text set="_highlightText"/></Image></UIHighlight>""";

    /// <summary>
    /// Inactive objects are passed over, so a mark whose image is hidden reads as empty.
    /// </summary>
    private static string Shown(UIHighlight mark) => mark.Object.GetBelow<UIText>() is { } text ? text.Text : "";

    /// <summary>
    /// Makes the node only the first time. Later calls just change its number, which no mark learns
    /// before a notice is sent.
    /// </summary>
    private void Node(string key, string parent, int count)
    {
        bool known = _counts.ContainsKey(key);
        _counts[key] = count;
        if (!known)
            Nodes.CreateNode(key, parent, () =>
            {
                _asked++;
                return Task.FromResult(_counts[key]);
            });
    }

    private void Tell(string key)
    {
        _game.Do(() => Nodes.Notify(key));
        // Gives the count and the marks that wait for it the steps they need.
        _game.Step(6);
    }
}
