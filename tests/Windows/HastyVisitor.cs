using System.Numerics;
using System.Text.RegularExpressions;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Tutorial;
using Page = Zentor.Game.Windows.ZLobbyModule.LobbyPage;

namespace Zentor.Windows.Tests;

/// <summary>
/// Goes through all pages of the lobby and the windows behind them. Taps each button there, leaves before its work is done, and notes what
/// is left behind.
/// </summary>
internal sealed partial class HastyVisitor
{
    /// <summary>A place in the lobby: the buttons that lead there from a page.</summary>
    private sealed record Place(Page Page, string[] Way)
    {
        public override string ToString() => string.Join(" > ", [$"{Page}", .. Way]);
    }

    /// <summary>Seconds between a tap and leaving.</summary>
    private const double Haste = 0.2;

    /// <summary>Real milliseconds until a page is there.</summary>
    private const int LongestLoading = 30_000;

    /// <summary>Frames after which all that was begun should have ended.</summary>
    private const int Patience = 3600;

    /// <summary>Frames without a change after which nothing more is expected.</summary>
    private const int Calm = 6;

    private const string PageBar = "MainPanel/PageBar/Row/", Portrait = "MainPanel/InfoBar/Portrait/btnInfo";

    private readonly HeadlessGame _game;

    /// <summary>Buttons that were found. A window that several ways lead to is visited once.</summary>
    private readonly HashSet<string> _found = [];

    /// <summary>Number of each window's and page's own parts.</summary>
    private readonly Dictionary<SceneObject, int> _parts = [];

    private readonly List<string> _faults = [];
    private int _errors;
    private int _visits;

    /// <summary>The last thing that was done, for faults that show later.</summary>
    private string _done = "";

    /// <param name="game">With a player who has signed in.</param>
    public HastyVisitor(HeadlessGame game)
    {
        _game = game;
        ComponentTypes.Add(typeof(Departure).Assembly);
        game.Add("mod/Game", "<Departure/>");
        game.Do(() =>
        {
            SceneObject master = SceneObject.Create("Master");
            master.Add<ModuleManager>().Enabled = false; // changes modules, but starts none
            master.Add<GuideManager>();
        });
        game.EnterLobby();
    }

    private static Page Current => (Page)ZLobbyModule.Instance!.CurrentPageIndex;

    private static bool IsFlying => ZLobbyModule.Instance == null || Departure.Last.Exists();

    /// <returns>What was wrong.</returns>
    public IReadOnlyList<string> VisitAll()
    {
        var places = new Queue<Place>(Enum.GetValues<Page>().Select(page => new Place(page, [])));
        while (places.TryDequeue(out Place? place))
        {
            string[] buttons = GoTo(place, "") ? [.. Touchable().Keys.Where(_found.Add)] : [];
            foreach (string button in buttons)
            {
                if (!GoTo(place, button) || !Tap(button))
                    continue; // it was for one time only
                _game.Wait(Haste);
                string way = Leave(button);
                Check($"{place} > {button}, then {way}");
                if (GoTo(place, button) && Tap(button) && Settle() && Current == place.Page && Touchable().Keys.Except(_found).Any())
                    places.Enqueue(new Place(place.Page, [.. place.Way, button]));
                Check($"{place} > {button}");
            }
        }

        return _faults;
    }

    /// <summary>Taps these buttons one after the other, each as soon as it can be reached, and closes all windows.</summary>
    public void Follow(params string[] way)
    {
        foreach (string button in way)
        {
            long end = Environment.TickCount64 + LongestLoading;
            SceneObject? found;
            while ((found = Touchable().LastOrDefault(seen => seen.Key.EndsWith(button, StringComparison.Ordinal)).Value) == null)
            {
                Assert.True(Environment.TickCount64 < end, $"{button} can't be reached: {State()}");
                if (ClickableMask.IsShown) // something is explained at the first visit
                    Press(Key.Escape);
                _game.Step();
            }

            _game.Tap(found.Rect);
            _game.Wait(Haste);
            _game.Run(() => Wait.While(() => ZClient.Instance!.Unanswered > 0));
            Settle();
        }

        Check(string.Join(" > ", way));
    }

    /// <summary>Takes turns: Escape, another tab of the window, a button of the lobby's bars.</summary>
    private string Leave(string button)
    {
        if (IsFlying)
            return "the flight";
        int turn = _visits++;
        if (turn % 3 == 0)
        {
            Press(Key.Escape);
            return "Escape";
        }

        string[] tabs = [.. Touchable().Keys.Where(key => key.Contains("/Tabs/", StringComparison.Ordinal) && key != button)];
        string way = turn % 3 == 1 && tabs.Length > 0 ? tabs[turn % tabs.Length] : turn % 2 == 0 ? Portrait : PageBar + Other(Current);
        Tap(way);
        return way;
    }

    /// <summary>Closes all windows and looks at the lobby.</summary>
    private void Check(string after)
    {
        _done = after;
        string? fault = CloseAll();
        for (int frames = 0; fault == null && ZMonitor.Held.Count > 0 && frames < Patience; frames++)
        {
            _game.Step();
            if (_game.Windows.HasTopWindow) // rewards are shown wherever the player is by then
                fault = CloseAll();
        }

        if (fault != null || ZMonitor.Held.Count > 0)
            _faults.Add($"{fault ?? "a lock is held"}: {State()}");
        _faults.AddRange(_game.Errors.Skip(_errors).Select(error => $"{error}, after {after}"));
        _errors = _game.Errors.Count;
        foreach (SceneObject whole in All()
            .Where(node => node.Components.Any(component => component is UIGenericWindow or UIPageBase or ILobbyPageHandler)))
        {
            int has = whole.Children.Count(part => part.Name != "Lid"); // each window keeps that from its first closing on
            if (has > _parts.GetValueOrDefault(whole, int.MaxValue))
                _faults.Add($"{whole.Path} still has {whole.Children[^1].Name}, after {after}");
            _parts[whole] = has;
        }
    }

    /// <param name="button">The button that is needed there; may be empty.</param>
    /// <returns>False when the way has changed, because something was bought or claimed.</returns>
    private bool GoTo(Place place, string button)
    {
        if (CloseAll() is { } fault)
        {
            _faults.Add($"{fault}: {State()}, before {place}");
            return false;
        }

        string first = place.Way.FirstOrDefault(button);
        if (Current != place.Page || first.Length > 0 && !Touchable().ContainsKey(first))
            foreach (Page page in (Page[])[Other(place.Page), place.Page]) // a page that comes in anew is as it was at first
                if (Current != page && (!Tap(PageBar + page) || !Settle() || Current != page))
                {
                    _faults.Add($"no way to {page}: {State()}");
                    return false;
                }

        return Array.TrueForAll(place.Way, step => Tap(step) && Settle());
    }

    private static Page Other(Page page) => page == Page.Carrier ? Page.Base : Page.Carrier;

    /// <summary>Presses Escape until no window is left, as an impatient player does.</summary>
    /// <returns>What is wrong; null for nothing.</returns>
    private string? CloseAll()
    {
        const int MostPresses = 40;
        UIGenericWindow? last = null;
        for (int i = 0; i < MostPresses; i++)
        {
            if (!Settle())
                return "no rest";
            bool isTold = UIChat.Instance!.Object.ActiveSelf, isAsked = MessageBox.Instance!.Object.ActiveSelf;
            if (!_game.Windows.HasTopWindow && !isAsked && !isTold && !TooltipManager.Instance!.IsWindowShown && !ClickableMask.IsShown)
                return null;
            if (_game.Windows.TopWindow == last)
                _game.Wait(Haste); // an animation ends first
            last = _game.Windows.TopWindow;
            if (isTold && isAsked) // whether to skip the story
                _game.Run(MessageBox.Instance.ButtonConfirmOnClick);
            else
                Press(Key.Escape);
        }

        return "a window stays";
    }

    /// <summary>What is open, locked and in the way.</summary>
    private string State()
    {
        SceneObject? cover = Interface.Hit(Screen.Size / 2)?.Object;
        return $"{_game.Windows.TopWindow?.WindowName ?? "no window"} on {Current}, {cover?.Path} in the middle, {(ZLobbyModule.Instance!.IsBusy ? "busy " : "")}{string.Join(" ", ZMonitor.Held)} after {_done}";
    }

    /// <summary>Runs until nothing moves or waits any more. A flight that has begun is over at once.</summary>
    private bool Settle()
    {
        for (int calm = 0, frames = 0; calm < Calm; frames++)
        {
            if (frames > Patience)
                return false;
            _game.Step();
            if (IsFlying)
            {
                _game.Run(() => Wait.Until(() => Departure.Last.Exists()));
                _game.Do(Departure.Last!.Object.DestroyNow);
                _game.EnterLobby();
            }

            bool moves = ZLobbyModule.Instance!.IsBusy && !MessageBox.Instance!.Object.ActiveSelf || _game.Windows.HasWindowPerforming
                || _game.Windows.TopWindow is UIPVPGroupingWindow || ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE);
            calm = moves ? 0 : calm + 1;
        }

        return true;
    }

    private void Press(Key key)
    {
        Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        _game.Step(2);
    }

    private bool Tap(string button)
    {
        if (!Touchable().TryGetValue(button, out SceneObject? node))
            return false;
        _game.Tap(node.Rect);
        return true;
    }

    /// <summary>All buttons that a tap would reach, by their paths without numbers. Of several copies it is the first.</summary>
    private static Dictionary<string, SceneObject> Touchable()
    {
        var found = new Dictionary<string, SceneObject>();
        foreach (SceneObject node in All())
            if (node.ActiveInHierarchy && node.Get<IPointerClick>() != null && Pointers.ReceiverOf<IPointerClick>(Under(node.Rect)) == node)
                found.TryAdd(Numbers().Replace(node.Path, "").Replace("ZLobbyModule/", "").Replace("FullScreen/", ""), node);
        return found;
    }

    [GeneratedRegex("_?\\d+")]
    private static partial Regex Numbers();

    private static SceneObject? Under(RectTransform rect)
    {
        Vector3 middle = rect.ToWorld(new Vector3(rect.Area.Centre, 0));
        return Interface.Hit(new Vector2(middle.X, middle.Y))?.Object;
    }

    private static IEnumerable<SceneObject> All()
    {
        return Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots).SelectMany(Below);

        static IEnumerable<SceneObject> Below(SceneObject node) => node.Children.SelectMany(Below).Prepend(node);
    }
}
