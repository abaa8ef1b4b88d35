/*
 * Checks how windows open, stack, hide what lies below, answer Escape and close, also when these
 * overlap in time. The constructor registers windows A and B, both made of NotedWindow, which
 * writes each call it gets into a static list that Taken reads and empties. Open brings a window
 * up completely, whereas Start returns a running task, so a test can act in the middle of an
 * opening or closing and finish it with Run. SlowAssets takes the place of the static asset loader
 * until it is disposed. Because list and loader are shared, the tests can't run side by side.
 */
using System.Numerics;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.Ui;

public sealed class WindowTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public WindowTests()
    {
        // Makes the NotedWindow tag known to templates, which must happen before the first window
        // is loaded.
        ComponentTypes.Add(typeof(NotedWindow).Assembly);
        // The list is static, so steps from an earlier test would still be in it.
        NotedWindow.Steps.Clear();
        // Here the dimmer is child 0 and the content child 1. A test may add the same name again
        // to replace the template, as long as the window hasn't been loaded.
        foreach (string name in new[] { "A", "B" })
            _game.Add("window/" + name,
                """<NotedWindow _type="Outer"><Panel style="dimmer"/><Image set="_content" size="200"/></NotedWindow>""");
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Windows_lie_upon_each_other_and_hand_the_focus_back()
    {
        NotedWindow below = Open("A"), above = Open("B");
        // A window is filled after it awoke but before it counts as opened, and gets the focus
        // last.
        Assert.Equal(["A awake", "A fill", "A opened", "A focus", "B awake", "B fill", "B opened", "B focus"], Taken());
        Assert.Equal((above, below, 2), (_game.Windows.TopWindow, _game.Windows.BottomWindow, _game.Windows.GetOpenedCount()));

        _game.Close(above);
        // The focus goes back while B is still closing, not after it has gone.
        Assert.Equal(["B closing", "A focus", "B closed"], Taken());
        _game.Run(() => _game.Windows.CloseAllWindows(true));
        Assert.False(_game.Windows.HasWindowOpened);

        // Closing removes the data but keeps the listeners for the next time.
        Assert.Null(above.GetData("key"));
        // Throws away the steps of the closing, so that the next list starts with the reopening.
        Taken();
        Open("B");
        above.SetData("key", 1);
        // There is no "B awake": the window object was kept and is only filled again. "B key"
        // comes from SetData through OnDataChanged.
        Assert.Equal(["B fill", "B opened", "B focus", "B key"], Taken());
    }

    [Theory]
    [InlineData("A", "B")]
    [InlineData("B", "A")]
    [InlineData("A", "A")] // both at once, as when the page changes
    public void What_lies_below_is_seen_again_in_whatever_order_windows_close(string first, string second)
    {
        // Replaces both templates by windows that fill the screen, since only those hide the
        // lobby's pages and bars.
        foreach (string name in new[] { "A", "B" })
            _game.Add("window/" + name,
                """<NotedWindow _type="Outer" _fillsScreen="true"><Image set="_content" size="200"/></NotedWindow>""");
        Open("A");
        Open("B");
        SceneObject pages = ZLobbyModule.Instance!.Pages;
        SceneObject[] bars = [.. ZLobbyModule.Instance.Bars];
        Assert.Equal(0, pages.Get<CanvasGroup>()!.Alpha);
        Assert.All(bars, bar => Assert.Equal(0, bar.Get<CanvasGroup>()!.Alpha));
        // Equal names mean that both windows are closed by one call.
        if (first == second)
            _game.Run(() => _game.Windows.CloseAllWindows(false));
        else
        {
            _game.Run(() => _game.Windows.CloseWindow(first));
            // The window that is left still fills the screen, whichever of the two it is, so the
            // lobby must stay hidden.
            Assert.Equal(0, pages.Get<CanvasGroup>()!.Alpha);
            _game.Run(() => _game.Windows.CloseWindow(second));
        }

        Assert.Equal(1, pages.Get<CanvasGroup>()!.Alpha);
        Assert.All(bars, bar => Assert.Equal(1, bar.Get<CanvasGroup>()!.Alpha));
    }

    [Theory]
    [InlineData("", 0.5)]
    [InlineData("_openType='None' _closeType='None'", 0)] // it is back before it would have faded away
    public void What_is_hidden_closes_unseen_and_can_be_seen_again(string animations, double later)
    {
        _game.Add("window/A", $"""<NotedWindow _type="Outer" {animations}><Image set="_content" size="200"/></NotedWindow>""");
        _game.Add("window/B", """<NotedWindow _fillsScreen="true"><Image set="_content" size="200"/></NotedWindow>""");
        CanvasGroup hidden = Open("A").Object.Get<CanvasGroup>()!;
        Open("B");
        // In the first row A has 0.5 to fade away behind B. In the second there is no wait, so A
        // is closed and opened again right after B covered it.
        _game.Wait(later);
        // Steps by hand instead of using Run, so that alpha is checked between steps and a short
        // flash of A is caught while B goes away.
        for (Task closed = _game.Start(() => _game.Windows.CloseAllWindows(false)); !closed.IsCompleted; _game.Step())
            Assert.Equal(0, hidden.Alpha);
        Open("A");
        _game.Wait(0.2);
        // Hiding took away the alpha, and reopening must restore it together with the blocking of
        // touches.
        Assert.True(hidden is { Alpha: 1, BlocksTouches: true });
    }

    [Fact]
    public void A_window_that_vanishes_at_once_fades_in_again()
    {
        _game.Add("window/A",
            """<NotedWindow _type="Outer" _openType="FadeIn" _closeType="None"><Image set="_content" size="200"/></NotedWindow>""");
        _game.Close(Open("A"));
        // Started without waiting, because Open would return only when the fade is over.
        _game.Start(() => _game.Windows.OpenWindow<NotedWindow>("A", _ => { }));
        _game.Wait(0.1);
        CanvasGroup seen = _game.Windows.FindWindow("A")!.Object.Get<CanvasGroup>()!;
        // Closing without an animation may leave alpha at 1. Early in the second opening it must
        // be lower, which shows that the fade begins from the start again.
        Assert.InRange(seen.Alpha, 0, 0.9f);
        _game.Wait(1);
        Assert.Equal(1, seen.Alpha);
    }

    [Fact]
    public void No_page_shines_through_a_window_that_opens_at_once()
    {
        _game.Add("window/A", """<NotedWindow _fillsScreen="true" _openType="None"><Image set="_content" size="200"/></NotedWindow>""");
        Open("A");
        // Checked without a wait: as no animation covers the change, the pages must be hidden by
        // the time the opening ends.
        Assert.Equal(0, ZLobbyModule.Instance!.Pages.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void What_goes_away_takes_no_more_clicks_and_lets_none_through()
    {
        // One counter for each message, so a tap that reaches the wrong command shows.
        int chosen = 0, below = 0;
        _game.Open<UIMessageWindow>(window => window.SetMessageCommand(new UIMessageWindow.MessageCmd { ActionConfirm = () => below++ }));
        UIText button = HeadlessGame.FindText("OK")!;
        NotedWindow above = Open("B");
        _game.Tap(button); // covered by the other window
        Task<UIGenericWindow?> closing = _game.Start(() => _game.Windows.CloseWindow("B"));
        // Tapped while B is on its way out. The check that closing isn't completed proves that the
        // tap came in time; B must still shield the button below.
        _game.Tap(button);
        Assert.False(closing.IsCompleted);
        _game.Wait(1);
        Assert.Equal((0, false), (below, above.Object.ActiveSelf));

        // The message window is still open and gets a new command, so the button found before
        // stays valid.
        UIMessageWindow window = _game.Open<UIMessageWindow>(window =>
            window.SetMessageCommand(new UIMessageWindow.MessageCmd { ActionConfirm = () => chosen++ }));
        _game.Tap(button);
        // The first tap answers and starts the closing, and the second must not count, so chosen
        // ends at 1.
        _game.Tap(button);
        _game.Wait(1);
        Assert.Equal((1, false), (chosen, window.Object.ActiveSelf));
    }

    /// <summary>
    /// Escape acts as the button that declines, or as the only button if there is just one. With a
    /// delay of 5 there is no button yet, so nothing is answered and the window stays.
    /// </summary>
    [Theory]
    [InlineData(UIMessageWindow.ButtonMode.YesNo, 0, "cancelled")]
    [InlineData(UIMessageWindow.ButtonMode.Confirm, 0, "confirmed")]
    [InlineData(UIMessageWindow.ButtonMode.YesNo, 5, "")] // the buttons aren't there yet
    public void Escape_is_an_answer_like_any_other(UIMessageWindow.ButtonMode buttons, float delay, string expected)
    {
        string answer = "";
        ZClient.Account = new Account { ID = new CoreID(Account.Category, 1), Tutorial_Steps = 10000 };
        UIMessageWindow window = _game.Open<UIMessageWindow>(window => window.SetMessageCommand(new UIMessageWindow.MessageCmd
        {
            ButtonMode = buttons, ShowBtnDelay = delay,
            ActionConfirm = () => answer += "confirmed", ActionCancel = () => answer += "cancelled",
        }));
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        _game.Wait(1);
        // Cleared before the assert, because the account is static and a failing assert would
        // leave it to the next test.
        ZClient.Account = null;
        // An empty answer goes with a window that is still open, any other with one that has
        // closed.
        Assert.Equal((expected, expected == ""), (answer, window.Object.ActiveSelf));
    }

    [Fact]
    public void Escape_asks_nothing_before_the_lobby_has_a_page()
    {
        ZClient.Account = new Account { ID = new CoreID(Account.Category, 1), Tutorial_Steps = 10000 };
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        _game.Wait(1);
        ZClient.Account = null;
        // No window at all may appear, so neither a question nor a message.
        Assert.False(_game.Windows.HasWindowOpened);
    }

    [Fact]
    public void Escape_closes_the_window_below_a_message()
    {
        ZClient.Account = new Account { ID = new CoreID(Account.Category, 1), Tutorial_Steps = 10000 };
        NotedWindow window = _game.Run(() => _game.Windows.OpenWindow<NotedWindow>("A", _ => { }))!;
        // This message lies on top, but Escape has to pass it by and close A.
        _game.Open<UIFloatingWindow>(message => message.Assign("Copied", IsShowIcon: true));
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        _game.Wait(1);
        ZClient.Account = null;
        Assert.False(window.Object.ActiveSelf);
    }

    [Fact]
    public void Escape_reaches_a_window_that_is_still_coming()
    {
        ZClient.Account = new Account { ID = new CoreID(Account.Category, 1), Tutorial_Steps = 10000 };
        // Loaded beforehand, so that the steps below fall into the opening itself and not into the
        // loading.
        _game.Run(() => _game.Windows.LoadWindow("A"));
        Task<NotedWindow?> opening = _game.Start(() => _game.Windows.OpenWindow<NotedWindow>("A", _ => { }));
        _game.Step(2);
        // Proves that the opening still runs and blocks input when the key comes. The key must be
        // kept until the window is there and then close it.
        Assert.True(_game.IsBlocked);
        Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        NotedWindow window = _game.Run(() => opening)!;
        _game.Wait(1);
        ZClient.Account = null;
        Assert.False(window.Object.ActiveSelf);
    }

    [Fact]
    public void A_double_tap_opens_once_and_a_window_that_closes_can_be_opened_again()
    {
        _game.Run(() => _game.Windows.LoadWindow("A"));
        Task<NotedWindow?> first = _game.Start(() => _game.Windows.OpenWindow<NotedWindow>("A", _ => { }));
        _game.Step(2);
        Assert.True(_game.IsBlocked);
        // While the first opening runs, a second one gives null instead of the window or an
        // exception.
        Assert.Null(_game.Run(() => _game.Windows.OpenWindow<NotedWindow>("A", _ => { })));
        NotedWindow window = _game.Run(() => first)!;
        Assert.False(_game.IsBlocked);

        Task<UIGenericWindow?> closing = _game.Start(() => _game.Windows.CloseWindow("A"));
        _game.Step(3);
        // The window is opened again while its closing still runs. By the time it is filled the
        // old animation must have ended, or it would go on to fade out the new content.
        _game.Run(() => _game.Windows.OpenWindow<NotedWindow>("A", filled => Assert.False(filled.Performing)));
        // Whoever waits for the interrupted closing must get an end to it, not a cancellation or
        // an endless wait.
        Assert.True(closing.IsCompletedSuccessfully && _game.Windows.IsWindowOpened("A"));
        _game.Wait(0.2);
        Assert.Equal((true, 1f), (window.Object.ActiveSelf, window.Object.Get<CanvasGroup>()!.Alpha));
    }

    /// <summary>
    /// The pace is the least time between two moves. At 0.3 each move must also be done within
    /// 0.32; at 0 the moves follow as fast as they finish.
    /// </summary>
    [Theory]
    [InlineData(0.3)] // as quickly as somebody buys one level after the other: no click may wait
    [InlineData(0)]
    public void A_window_that_is_opened_and_closed_on_and_on_makes_no_light_that_harms(double pace)
    {
        _game.Add("window/A", """<NotedWindow style="swift"><Image set="_content" size="200"/></NotedWindow>""");
        // Loading first keeps its time out of the measured moves.
        CanvasGroup light = _game.Run(() => _game.Windows.LoadWindow("A"))!.Get<CanvasGroup>()!;
        float before = light.Alpha;
        var changes = new List<double>();
        for (int i = 0; i < 12; i++)
        {
            double begun = Time.RealNow;
            Task move = _game.Start(() => i % 2 == 0 ? _game.Windows.OpenWindow("A") : _game.Windows.CloseWindow("A"));
            // Goes on until the move is over and its share of time has passed, so fast moves keep
            // the rhythm as well.
            while (!move.IsCompleted || Time.RealNow < begun + pace)
            {
                _game.Step();
                // An animation begins or ends, or the window is there or gone without one.
                if (light.Alpha != before && (before is 0 or 1 || light.Alpha is 0 or 1))
                    changes.Add(Time.RealNow);
                before = light.Alpha;
            }

            if (pace > 0)
                Assert.InRange(Time.RealNow - begun, 0, pace + 0.02);
        }

        // For each change, counts those in the second that starts with it, and takes the highest
        // count. Six are three times on and off. The lower bound of 4 makes sure that the window
        // really changed and the measuring worked.
        Assert.InRange(changes.Max(first => changes.Count(change => change >= first && change < first + 1)), 4, 6);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // filled by a task
    public void A_second_tap_while_a_window_is_loaded_does_nothing(bool waits)
    {
        // The two lambdas choose different overloads, one whose filling returns a task and one
        // whose filling is done on return.
        Func<Task<NotedWindow?>> open = waits
            ? () => _game.Windows.OpenWindow<NotedWindow>("A", window => Task.Run(() => window.Note("fill")))
            : () => _game.Windows.OpenWindow<NotedWindow>("A", window => window.Note("fill"));
        // Must be in place before the first opening asks for its asset.
        using var slow = new SlowAssets();
        Task<NotedWindow?> first = _game.Start(open);
        _game.Wait(1); // wait until the lock against double taps is over
        Assert.Null(_game.Run(open));
        // The window doesn't exist yet, so the second opening can't be refused by looking for it;
        // the loading itself must be remembered.
        Assert.Null(_game.Windows.FindWindow("A"));
        slow.Arrive();
        Assert.True(_game.Run(() => first)!.Object.ActiveSelf);
        // A single "A fill" shows that the second call was dropped and not merely delayed.
        Assert.Equal(["A awake", "A fill", "A opened", "A focus"], Taken());
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Nothing_is_touched_while_a_window_takes_long_to_fill()
    {
        var filled = new TaskCompletionSource();
        Assert.True(_game.Run(() => Task.FromResult(ZUtility.RequestUIInteractable()))); // as buttons do: its mask ends by itself
        Task<NotedWindow?> opening = _game.Start(() => _game.Windows.OpenWindow<NotedWindow>("A", _ => filled.Task));
        _game.Wait(1);
        // After a wait of 1 the button's own mask is over, so what still blocks is the opening,
        // which waits for its filling.
        Assert.True(_game.IsBlocked);
        filled.SetResult();
        _game.Run(() => opening);
        Assert.False(_game.IsBlocked);
    }

    [Fact]
    public void A_window_that_two_fill_at_once_is_seen()
    {
        var filled = new TaskCompletionSource();
        _game.Run(() => _game.Windows.LoadWindow("A"));
        // Both openings start before either is filled, and the same source releases them together.
        Task<NotedWindow?>[] both = [.. new[] { 1, 2 }
            .Select(_ => _game.Start(() => _game.Windows.OpenWindow<NotedWindow>("A", _ => filled.Task)))];
        _game.Step(2);
        filled.SetResult();
        NotedWindow window = _game.Run(() => Task.WhenAll(both))[0]!;
        // Child 1 is the content, after the dimmer. Two openings at once must not leave it at the
        // transparent start of its animation.
        Assert.Equal(1, window.Object.Children[1].Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void Several_rewards_that_are_tapped_away_quickly_are_all_seen()
    {
        // Loaded first, so that the short waits below measure only the windows.
        _game.Run(() => _game.Windows.LoadWindow("UIRewardWindow"));
        // All three are asked for at once but must be shown in turn. Each task ends when its own
        // reward was tapped away, so after the first tap one is completed, after the second two.
        Task[] shown = [.. new[] { 1, 2, 3 }.Select(amount => _game.Start(() =>
            ZUtility.ShowRewardWindow([new UIRewardWindow.RewardData(RType.Item, ZDefine.ITEM_COIN, amount)])))];
        for (int i = 0; i < shown.Length; i++)
        {
            _game.Wait(0.3);
            Assert.True(_game.Windows.IsWindowOpened("UIRewardWindow"));
            _game.TapText("OK");
            _game.Wait(0.2);
            Assert.Equal(i + 1, shown.Count(task => task.IsCompleted));
        }
    }

    [Fact]
    public void A_question_ends_with_its_answer_or_when_another_message_takes_its_place()
    {
        bool deleted = false;
        _game.Run(() => _game.Windows.LoadWindow("UIMessageWindow"));
        Task<bool> first = _game.Start(() => ZUtility.Ask("Delete?", "For good.", () => deleted = true, danger: true));
        _game.Wait(0.6);
        Task<bool> second = _game.Start(() => ZUtility.Ask("Really?", "For good.", danger: true));
        _game.Wait(0.3);
        _game.TapText("OK");
        // The displaced question ends with false and doesn't run its action, so the tap on "OK"
        // answers only the second one. Without that end its caller would wait forever.
        Assert.Equal((false, true, false), (_game.Run(() => first), _game.Run(() => second), deleted));
    }

    [Fact]
    public void A_window_hears_events_until_it_is_destroyed()
    {
        NotedWindow window = Open("A");
        int heard = 0;
        window.Listen(EGameEvent.RESOURCE_CHANGED, () => heard++);
        _game.Do(() => new ZentorEventResourceChangedArgs().SendEvent());
        // Destroying takes effect with the step. The count of 1 shows both that the first event
        // was heard and that the second wasn't.
        window.Object.Destroy();
        _game.Step();
        _game.Do(() => new ZentorEventResourceChangedArgs().SendEvent());
        Assert.Equal(1, heard);
    }

    [Theory]
    [InlineData("None", "None")]
    [InlineData("FromRight", "ToUp")]
    [InlineData("FadeIn", "FadeOut")]
    public void However_a_window_comes_it_is_seen_then(string comes, string goes)
    {
        // The content is moved by 30 so that an animation which returns it to 0 instead of its own
        // place fails.
        _game.Add("window/C",
            $"""<NotedWindow _openType="{comes}" _closeType="{goes}"><Image set="_content" size="200" y="30"/></NotedWindow>""");
        // The second round begins with what the closing left behind, such as content that was
        // moved out or faded, and must end in the same state as the first.
        for (int time = 0; time < 2; time++)
        {
            NotedWindow window = Open("C");
            RectTransform content = window.Object.Children[0].Rect;
            Assert.Equal((1, 1, new Vector2(0, 30), Vector3.One),
                (window.Get<CanvasGroup>()!.Alpha, content.Object.Get<CanvasGroup>()!.Alpha, content.AnchoredPosition, content.LocalScale));
            _game.Close(window);
            Assert.False(window.Object.ActiveSelf);
            _game.Wait(0.6); // wait until the lock against double taps is over
        }
    }

    /// <summary>
    /// An unknown name gives null and one logged error. An exception while filling reaches the
    /// caller and isn't logged.
    /// </summary>
    [Theory]
    [InlineData("nowhere", "Invalid window name nowhere to load")]
    [InlineData("A", null)] // the code that fills the window throws
    public void An_opening_that_fails_leaves_the_lobby_free(string name, string? error)
    {
        Func<Task<NotedWindow?>> opening = () =>
            _game.Windows.OpenWindow<NotedWindow>(name, _ => throw new InvalidDataException("on purpose"));
        if (error == null)
            Assert.Throws<InvalidDataException>(() => _game.Run(opening));
        else
            Assert.Null(_game.Run(opening));
        _game.Wait(0.6);
        // Neither the block on input, nor a monitor entry under the window's name, nor an opened
        // window may be left behind.
        Assert.False(_game.IsBlocked || ZMonitor.Exist(name) || _game.Windows.HasWindowOpened);
        Assert.Equal(error == null ? [] : [error], _game.Errors);
        Assert.False(_game.Windows.FindWindow(name)?.Object.ActiveSelf ?? false); // unseen it would catch every touch
        // After a failed filling the same window must open normally.
        if (error == null)
            Open(name);
    }

    /// <summary>
    /// Opens the window and waits until it is there. The filling writes the "fill" step that the
    /// expected lists contain.
    /// </summary>
    private NotedWindow Open(string name) => _game.Open<NotedWindow>(name, window => window.Note("fill"));

    private static List<string> Taken()
    {
        // Copied before clearing, since the list itself is reused and the caller would otherwise
        // get it empty.
        List<string> steps = [.. NotedWindow.Steps];
        NotedWindow.Steps.Clear();
        return steps;
    }
}

/// <summary>Records the calls that it gets.</summary>
public sealed class NotedWindow : UIGenericWindow
{
    /// <summary>
    /// Static, because the game creates the windows from templates and the steps of several windows
    /// must stand in one order.
    /// </summary>
    public static readonly List<string> Steps = [];

    /// <summary>
    /// Puts the window's name in front, as in "A focus", so that steps of different windows can be
    /// told apart.
    /// </summary>
    public void Note(string step) => Steps.Add($"{WindowName} {step}");

    protected override void OnWindowAwake() => Note("awake");

    protected override void OnOpened() => Note("opened");

    protected override void OnClosing() => Note("closing");

    protected override void OnClosed() => Note("closed");

    protected override void OnDataChanged(string key, object? oldData, object? newData) => Note(key);

    protected override void OnFocus() => Note("focus");
}

/// <summary>Assets that arrive only when the test says so.</summary>
internal sealed class SlowAssets : IAssetBundleSimulateLoader, IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this is the loader that was in
    /// place before this object took over.
    /// </summary>
    private readonly IAssetBundleSimulateLoader _disk = AssetBundleLoader.SimulateLoader!;
    /// <summary>
    /// Shared by all delayed loads: one Arrive releases those that wait, and later ones pass
    /// without waiting.
    /// </summary>
    private readonly TaskCompletionSource _arrived = new();

    private readonly string? _only;

    /// <param name="only">The asset that arrives late; null for all.</param>
    public SlowAssets(string? only = null)
    {
        _only = only;
        AssetBundleLoader.SimulateLoader = this;
    }

    /// <summary>
    /// May be called once only; a second SetResult throws.
    /// </summary>
    public void Arrive() => _arrived.SetResult();

    /// <summary>
    /// Puts the former loader back but doesn't release loads that still wait.
    /// </summary>
    public void Dispose() => AssetBundleLoader.SimulateLoader = _disk;

    /// <summary>
    /// Loading synchronously is never delayed.
    /// </summary>
    public object? LoadAsset(string assetBundleName, string assetName, Type type) => _disk.LoadAsset(assetBundleName, assetName, type);

    public IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
        Async.ToAsync(Load(assetBundleName, assetName, type));

    private async Task<object> Load(string assetBundleName, string assetName, Type type)
    {
        // With a name given, other assets skip the wait and come straight from the former loader.
        if (_only == null || _only == assetName)
            await _arrived.Task;
        return LoadAsset(assetBundleName, assetName, type)!;
    }
}
