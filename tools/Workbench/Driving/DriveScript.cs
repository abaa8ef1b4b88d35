using System.Diagnostics;
using System.Globalization;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Services;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Driving;

/// <summary>
/// Plays a script on the running program, one step a line:
/// <code>
/// lobby                        signs in as a guest who has finished the tutorial, and waits for the lobby;
///                              lobby rich: with much of everything; lobby practised: with a level that opens every part of the game;
///                              lobby complete: with everything at its best
/// greeting                     takes the day's rewards and closes the flyers, for scripts that sign in themselves
/// wait UIOptionWindow          waits until an object of that name is visible, or: wait text "Claim all"
/// gone UIOptionWindow          waits until it isn't visible
/// tap Content/claimButton      taps an object by its name, or by names on its path; names between them may be left out
/// tap text 800600064           taps a text by its id, in any language, or: tap text "Claim all";
///                              for a text that the player has typed: typed "Claim all"
/// tap foreign 800000000        taps the text of that id as it is in another language than the player's
/// until btnDrink tap A B       taps A or B whenever one is visible, until btnDrink is: for random results
/// hold Gun                     puts a finger on it until the next touch
/// poke PageBar/Row/Hangar      taps at once, also through a cover
/// drag Slider 0.1 0.5 0.9 0.5  drags from one point of the object to another, as shares of its size from the lower left
/// scroll Grid -30              turns the wheel
/// type 云雀                     types into the text field with the focus
/// key Escape
/// tell TextGenerateCode        prints that object's text
/// expect text "云雀"            fails unless the text appears
/// expect error "refused"       fails unless the log has this error; any other error fails the script at its end
/// expect music lobby           waits until only that piece is playing
/// open UISampleWindow          opens a window of the lobby by its name, with the arguments of its Assign: open UIXWindow 210100 0
/// close UISampleWindow         closes it, also if it ignores Escape
/// top UISampleWindow           waits until it has the focus
/// note Game.Stage.ID 20000101   sets a number in GameData, by which parts of the game pass values to each other
/// give 50000002x120 210100     gives items, aircraft, pilots, skins by their design ids; a negative count takes items: give 50000003x-60;
///                              give rich: much of everything; give everything: all of it at its best; give experience 600: a few levels
/// letter 840000021 50000002x120 sends the player a letter: the id of its title (the text is the next id) and its attachments
/// later 8h                     moves the time of servers and client on: 90s, 5m, 8h, 2d; or to a moment: later 2030-08-15T10:00
/// cut                          breaks the connection before the next answer, after the servers have done the request;
///                              cut after: right after the answer
/// away                         takes the focus from the game's window; back: returns it
/// restart                      restarts the game as its own windows do
/// again                        kills the program and starts it anew on the same data
/// mash 10                      taps wildly for that many seconds, with Escape in between
/// follow UIFormationWindow     plays like a new player until that is visible, or: follow step 40, until the tutorial has got there
/// guide last-ferry             starts a guide script by its name; it runs beside the following steps
/// ask Delete all?              shows a question with two buttons
/// answers Cancel Yes           fails unless all questions so far were answered like this
/// events                       prints the events recorded about the player, and fails when they don't fit the account,
///                              as after what the shop's shelves and most bundles sell or give: that has none
/// show stars 3 9               plays at once what players earn, for work on it: the arena's new stars from one count to another,
///                              or "stars full", "stars half"; wing 2 5: a new rank in the arena; place 50: one in the world;
///                              season: a new contest; shake: the camera in a flight
/// hand flight.txt              sets who steers: a recorded flight (--record records it anew), "reckless",
///                              "forgetful" with passwords, or "pilot", the default
/// fly                          flies to the battle's end, or: fly 20, to its 20th second; fly boss; fly password, until one is asked for
/// home                         returns to the lobby after a won flight: past the banner, new levels, both pages and the film
/// pause 0.5                    waits that many seconds, not counting the time in which the lobby waits for servers or files,
///                              so that a slow machine shows the same afterwards
/// tally after the purchase     prints a line of a table with the player's money and items, once screen, client and servers agree
/// stock after the purchase     prints the same for the shop: money, tickets, goods bought, free ones,
///                              and the game's events since the last line
/// marks after the calendar     prints what has a red mark, and the nodes that cause it
/// promise 36000000             from now on each ten draws of that parcel contain an aircraft
/// clock title                  prints the time since the program's start, under that name
/// costs                        begins to measure the processor time of each frame; costs the result: prints it, under that name
/// shot gallery.png             takes a picture; fails when it has nearly one colour
/// film open.png 0.5            shows half a second in one picture, as twelve moments side by side
/// </code>
/// A step waits until it can be done, and fails when nothing new has appeared for thirty seconds.
/// </summary>
public sealed partial class DriveScript
{
    /// <summary>Rounded to a float like game time: sums of it are never just below the seconds that the game waits for.</summary>
    private const double Frame = 1 / 60f;

    /// <summary>Seconds of a frame that is drawn without letting time pass.</summary>
    private const double Instant = 0.0001;

    /// <summary>Milliseconds of processor time above which a frame counts as slow.</summary>
    private const double LongFrame = 4;

    private static bool IsInBattle => ModuleManager.Module is ZGameModule;

    /// <summary>True while the servers owe an answer.</summary>
    private static bool IsAsking => ZClient.HasInstance() && ZClient.Instance!.Unanswered > 0;

    private readonly DesktopWindow _window;
    private readonly Action<double> _step;
    private readonly ErrorLog _errors;
    private readonly string _shots;
    private readonly BattleDriver _battle = new();
    private string _folder = "";
    private FrameCosts? _costs;

    public DriveScript(DesktopWindow window, Action<double> step, ErrorLog errors, string shots)
    {
        _window = window;
        _step = step;
        _errors = errors;
        _shots = shots;
        window.Listens = false;
    }

    /// <summary>The seed of every battle. The input is then the same, too, however fast the machine is.</summary>
    public int? Seed { get; init; }

    /// <summary>Films the script, which then waits for viewers to read new texts.</summary>
    public MovieCamera? Camera { get; init; }

    /// <summary>Gets a picture of each window.</summary>
    public Album? Album { get; init; }

    /// <summary>Draws every frame, to measure them. Otherwise only frames of which pictures are kept.</summary>
    public bool DrawsAll { get; set; }

    /// <summary>The servers around the game; null for a template alone.</summary>
    public Surroundings? Around { get; init; }

    /// <summary>Lets the autopilot fly, and records it over the script's flights.</summary>
    public bool Records { get; init; }

    /// <summary>Plays on from a line, counted from 0.</summary>
    /// <returns>0 at the script's end. Otherwise the program has to end, and a new one begins with that line.</returns>
    public int Run(string file, int first = 0)
    {
        _folder = Path.GetDirectoryName(Path.GetFullPath(file))!;
        Directory.CreateDirectory(_shots);
        File.Delete(Path.Combine(_shots, "failed.png"));
        string[] lines = File.ReadAllLines(file);
        for (int number = first; number < lines.Length; number++)
        {
            string step = lines[number].Split('#')[0].Trim();
            if (step.Length == 0)
                continue;
            try
            {
                if (step == "again")
                {
                    // Both happen in the background, in real time.
                    Until(() => SaveManager.IsSaved && !IsAsking, "the preferences aren't saved, or the servers don't answer");
                    return number + 1;
                }

                if (Seed is { } seed)
                    GameData.SetData(ZWorldBehaviour.SeedKey, seed); // a new player on this device clears it
                Do(step);
            }
            catch (CommandException error)
            {
                Keep("failed.png");
                throw new CommandException($"{file}({number + 1}): {error.Message}; see {Path.Combine(_shots, "failed.png")}");
            }
        }

        return 0;
    }

    /// <summary>One line of a script.</summary>
    /// <exception cref="CommandException">The step failed; the message names it.</exception>
    public void Do(string step)
    {
        try
        {
            Take(step);
        }
        catch (CommandException error)
        {
            throw new CommandException($"{step}: {error.Message}");
        }
    }

    private void Take(string step)
    {
        (string verb, string rest) = step.IndexOf(' ') is > 0 and var gap ? (step[..gap], step[(gap + 1)..].Trim()) : (step, "");
        switch (verb)
        {
            case "wait": Find(rest); break;
            case "gone": Until(() => Sight.Find(rest) == null, "it is still there"); break;
            case "expect": Expect(rest); break;
            case "tell": Console.WriteLine($"told: {Find(rest).Get<UIText>()?.Text}"); break;
            case "pause": Rest(Number(rest)); break;

            case "tap": TapReady(rest); break;
            case "until": TapUntil(rest); break;
            case "hold": Hold(FindReady(rest).Rect); break;
            case "poke": Tap(Find(rest).Rect); break;
            case "drag": Drag(rest); break;
            case "scroll": Scroll(rest); break;
            case "type": Type(rest); break;
            case "key": Press(rest); break;
            case "mash": Mash(Number(rest)); break;

            case "lobby": EnterLobby(rest); break;
            case "greeting": TakeGreeting(); break;
            case "open": Open(rest); break;
            case "close": Wait(UIWindowManager.Instance!.CloseWindow(rest)); break;
            case "top":
                Until(() => UIWindowManager.Instance?.TopWindow is { Performing: false } top && top.WindowName == rest,
                    "it doesn't get the focus");
                break;
            case "follow": Follow(rest); break;
            case "guide":
                GuideManager.Instance!.Run(ResourceTools.GetGuideUnit(rest) ?? throw new CommandException("there is no such guide"))
                    .Forget(rest);
                break;
            case "ask": Ask(rest); break;
            case "answers": Answers(rest); break;
            case "restart": ZUtility.RestartGame(); break;

            case "note":
                string[] note = rest.Split(' ', 2);
                GameData.SetData(note[0], long.Parse(note[1]));
                break;
            case "give": Give(rest); break;
            case "letter": SendLetter(rest); break;
            case "later": PassTime(rest); break;
            case "cut": Cut(rest); break;
            case "away": Device.TellFocus(false); break;
            case "back": Device.TellFocus(true); break;

            case "show": Show(rest); break;
            case "hand": TakeHand(rest); break;
            case "fly": Fly(rest); break;
            case "home": GoHome(); break;

            case "shot": Shoot(rest); break;
            case "film": Film(rest); break;
            case "clock": TellTime(rest); break;
            case "events": CountEvents(); break;
            case "costs": TellCosts(rest); break;
            case "tally": Tally(rest); break;
            case "stock": Stock(rest); break;
            case "marks": TellMarks(rest); break;
            case "promise": Servers.Patron.Promise(Number(rest, "a kind of parcel")); break;
            default: throw new CommandException("there is no such step");
        }
    }

    /// <summary>Measures the processor time of each frame while these steps are played.</summary>
    internal FrameCosts Measure(params ReadOnlySpan<string> steps)
    {
        FrameCosts costs = _costs = new FrameCosts(LongFrame);
        foreach (string step in steps)
            Do(step);
        _costs = null;
        return costs;
    }

    private void TellCosts(string name)
    {
        if (name.Length > 0)
            (_costs ?? throw new CommandException("costs alone begins")).Print(name);
        _costs = new FrameCosts(LongFrame);
    }

    /// <summary>Forgets all errors so far: windows that are opened without their data log some that don't matter to the test.</summary>
    public void ForgetErrors() => _errors.Take("");

    private static void TellTime(string name)
    {
        TimeSpan since = DateTime.Now - Process.GetCurrentProcess().StartTime;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {since.TotalSeconds:0.00} s since the program's start"));
    }

    private void Expect(string what)
    {
        if (what.StartsWith("error ", StringComparison.Ordinal))
            Until(() => _errors.Take(what[6..].Trim().Trim('"')), "nothing like it is logged");
        else if (what.StartsWith("music ", StringComparison.Ordinal))
            Until(() => Sight.Music().SequenceEqual([what[6..]]), "there is another one, or none");
        else
            Find(what);
    }

    private SceneObject Find(string what)
    {
        SceneObject? found = null;
        Until(() => (found = Sight.Find(what)) != null, "it doesn't come");
        return found!;
    }

    /// <summary>
    /// Finds an object once its window has stopped moving: during an opening movement, points on it would lie elsewhere.
    /// </summary>
    private SceneObject FindAtRest(string what)
    {
        SceneObject? found = null;
        Until(() => (found = Sight.Find(what)) != null && found.GetInParents<UIGenericWindow>() is not { Performing: true },
            "it doesn't come to rest");
        return found!;
    }

    private SceneObject FindReady(string what)
    {
        SceneObject? found = null;
        Until(
            () => !ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE)
                && (found = Sight.Find(what)) != null && Sight.TakesTouches(found) && !Glides(),
            () => found == null ? "it doesn't come" : "something lies over it");
        return found!;

        bool Glides() => found.GetInParents<UIScrollView>() is { } list && list.Velocity != default; // a press would only stop it
    }

    /// <summary>Runs the game until that is over.</summary>
    public void Wait(Task task)
    {
        Until(() => task.IsCompleted, "it doesn't end");
        if (task.IsFaulted)
            _errors.Check(); // what was logged before tells more, such as a template's fault
        task.GetAwaiter().GetResult(); // completed: only throws its exception
    }

    /// <param name="picture">Seconds of game time that pass with each.</param>
    private void Until(Func<bool> condition, string otherwise, double picture = Frame) => Until(condition, () => otherwise, picture);

    private void Until(Func<bool> condition, Func<string> otherwise, double picture = Frame)
    {
        var patience = new Patience();
        while (!condition())
        {
            if (patience.IsOver)
                throw new CommandException($"{otherwise()}. Seen now:\n{Sight.Describe()}");
            Play(seconds: picture);
            Thread.Sleep(1); // servers answer in real time
        }
    }

    private void Rest(double seconds)
    {
        for (double time = 0; time < seconds; time += Frame)
        {
            Settle();
            Play();
        }
    }

    /// <summary>
    /// Servers and files take real time, of which a script's pictures need little. A battle counts its pictures and goes on.
    /// </summary>
    private void Settle()
    {
        if (!IsInBattle)
            Until(() => !Background.IsBusy && !IsAsking, "servers or files don't answer", Instant);
    }

    private void Pause(double seconds)
    {
        for (double time = 0; time < seconds; time += Frame)
            Play();
    }

    private void Play(bool draw = false, double seconds = Frame)
    {
        bool isFilmed = Camera?.IsDue(Frame) == true;
        bool isNew = Album?.IsDue(seconds) == true;
        _window.Draws = draw || isFilmed || isNew || DrawsAll;
        if (_costs != null)
            _costs.Run(_step, seconds);
        else
            _step(seconds);
        _battle.Follow();
        if (isFilmed)
        {
            using Texture picture = _window.Graphics.Capture();
            Camera!.Take(picture, _battle.IsDown ? Pointers.Position : null);
        }

        if (isNew)
            Album!.Take(_window.Graphics.Capture());
    }

    private static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number)
            ? number
            : throw new CommandException($"'{text}' is not a number");
}
