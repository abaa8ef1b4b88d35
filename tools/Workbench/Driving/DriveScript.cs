using System.Diagnostics;
using System.Globalization;
using Zentor.Engine;
using Zentor.Engine.Raylib;
using Zentor.Core;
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
/// lobby                        signs a guest in who has done the tutorial, and waits until the lobby takes touches; lobby rich: somebody who has much of everything; lobby practised: whose level opens every part of the game
/// greeting                     takes the day's rewards and puts the flyers away, for scripts that sign in themselves
/// wait UIOptionWindow          until an object of that name is seen, or: wait text "Claim all"
/// gone UIOptionWindow          until it isn't
/// tap Content/claimButton      an object by its name, or by names on its path: those between may be left out
/// tap text 800600064           a text by its id, in any language, or: tap text "Claim all"; what the player has typed is: typed "Claim all"
/// tap foreign 800000000        what the text of that id says in another language than the player's
/// until btnDrink tap A B       taps whatever of these comes until the first one is seen: for what chance may bring
/// hold Gun                     a finger that rests there until the next touch
/// poke PageBar/Row/Hangar      a tap at once, whatever lies above
/// drag Slider 0.1 0.5 0.9 0.5  from one point of the object to another, as shares of its size from the lower left
/// scroll Grid -30              turns of the wheel
/// type 云雀                     where the text field has the focus
/// key Escape
/// tell TextGenerateCode        what that text says, for whoever reads the output
/// expect text "云雀"            what the steps before must have brought; like wait, as servers may still have to answer
/// expect error "refused"       an error that the log must hold; any other one fails the script at its end
/// expect music lobby           until that piece, and no other, can be heard
/// open UISampleWindow          any window of the lobby by its name, with what its Assign wants: open UIXWindow 210100 0
/// close UISampleWindow         whatever it thinks of Escape
/// top UISampleWindow           until it is the one with the focus
/// note Game.Stage.ID 20000101   a number that one part of the game leaves for another
/// give 50000002x120 210100     items, aircraft, pilots, skins by their design ids, and less of something: give 50000003x-60; give rich: much of everything; give experience 600: a few levels
/// letter 840000021 50000002x120 a letter to the player: its title, whose text is the next id, and what is attached
/// later 8h                     so much time passes at once, for the servers and the client: 90s, 5m, 8h, 2d; or until a moment: later 2030-08-15T10:00
/// cut                          the next answer is lost with the line, after the servers have done what was asked; cut after: it still arrives
/// away                         the player turns to another program; back: and returns
/// restart                      the game, as its own windows do it
/// again                        kills the program and starts it anew on the same data
/// mash 10                      seconds of wild taps, with Escape in between
/// follow UIFormationWindow     plays like somebody new until that is seen, or: follow step 40, until the tutorial has got there
/// guide last-ferry             a guide script by its name; it runs on beside the steps that follow
/// ask Delete all?              a question with two buttons
/// answers Cancel Yes           what all questions so far were answered
/// events                       tells what was noted of the player, and fails when it isn't what the account says
/// hand flight.txt              who steers: a recorded flight, which --record makes anew, "reckless", "forgetful" with passwords, or "pilot", as at first
/// fly                          to the battle's end, or: fly 20, to its 20th second; fly boss; fly password, until one is asked for
/// home                         after a won flight: past the banner, new levels, both pages and the film, into the lobby
/// pause 0.5                    seconds; none pass while the lobby waits for servers or files, so that a slow machine shows the same afterwards
/// tally after the purchase     a line of a table: what the player has, when screen, client and servers agree on it
/// stock after the purchase     the same of the store: money, slips, what was bought, what is free, and what the game told since the line before
/// marks after the calendar     tells what is marked red, and what raises each mark
/// promise 36000000             from now on ten parcels of that kind hold an aircraft
/// clock title                  tells how long the program has been running, under that name
/// costs                        begins to measure our own work of each picture; costs the result: tells what it was since
/// shot gallery.png             fails when the picture is nearly one colour
/// film open.png 0.5            half a second in one picture: twelve moments side by side
/// </code>
/// A step waits for what it names, and gives up when nothing new has come into sight for thirty seconds.
/// </summary>
public sealed partial class DriveScript
{
    /// <summary>As game time has it: sums of this one are never a hair below the seconds that somebody waits for.</summary>
    private const double Frame = 1 / 60f;

    /// <summary>Of a picture in which time stands still.</summary>
    private const double Instant = 0.0001;

    /// <summary>Milliseconds of our own work that a picture may take.</summary>
    private const double LongFrame = 4;

    private static bool IsInBattle => ModuleManager.Module is ZGameModule;

    private readonly RaylibWindow _window;
    private readonly Action<double> _step;
    private readonly ErrorLog _errors;
    private readonly string _shots;
    private readonly BattleDriver _battle = new();
    private string _folder = "";
    private FrameCosts? _costs;

    public DriveScript(RaylibWindow window, Action<double> step, ErrorLog errors, string shots)
    {
        (_window, _step, _errors, _shots) = (window, step, errors, shots);
        window.Listens = false;
    }

    /// <summary>Of every battle: it gets the same input then, however fast the machine is.</summary>
    public int? Seed { get; init; }

    /// <summary>Films all of it; the player then takes the time to read.</summary>
    public MovieCamera? Camera { get; init; }

    /// <summary>Gets a picture of each window.</summary>
    public Album? Album { get; init; }

    /// <summary>Draws every frame, for whoever measures. Otherwise only those of which a picture is kept.</summary>
    public bool DrawsAll { get; set; }

    /// <summary>What lies around the game; null for a template alone.</summary>
    public Surroundings? Around { get; init; }

    /// <summary>The autopilot steers anew what the script has recorded.</summary>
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
                    Until(() => SaveManager.IsSaved, "the preferences aren't saved"); // the game does it in the background, in real time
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
    /// <exception cref="CommandException">It names the step.</exception>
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
            case "top": Until(() => UIWindowManager.Instance?.TopWindow is { Performing: false } top && top.WindowName == rest, "it doesn't get the focus"); break;
            case "follow": Follow(rest); break;
            case "guide": GuideManager.Instance!.Run(ResourceTools.GetGuideUnit(rest) ?? throw new CommandException("there is no such guide")).Forget(rest); break;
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

    /// <summary>What our own work on each picture costs while these steps are played.</summary>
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

    /// <summary>For whoever opens things without what they are about, and looks at something else.</summary>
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

    /// <summary>Not while its window is still growing or on its way: shares of its size would be other places then.</summary>
    private SceneObject FindAtRest(string what)
    {
        SceneObject? found = null;
        Until(() => (found = Sight.Find(what)) != null && found.GetInParents<UIGenericWindow>() is not { Performing: true }, "it doesn't come to rest");
        return found!;
    }

    private SceneObject FindReady(string what)
    {
        SceneObject? found = null;
        Until(() => !ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE) && (found = Sight.Find(what)) != null && Sight.TakesTouches(found), found == null ? "it doesn't come" : "something lies over it");
        return found!;
    }

    /// <summary>Runs the game until that is over.</summary>
    public void Wait(Task task)
    {
        Until(() => task.IsCompleted, "it doesn't end");
        task.GetAwaiter().GetResult(); // done: throws what went wrong
    }

    /// <param name="picture">Seconds of game time that pass with each.</param>
    private void Until(Func<bool> condition, string otherwise, double picture = Frame)
    {
        var patience = new Patience();
        while (!condition())
        {
            if (patience.IsOver)
                throw new CommandException($"{otherwise}. Seen now:\n{Sight.Describe()}");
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

    /// <summary>Servers and files take real time, of which a script's pictures need little. A battle counts its pictures and goes on.</summary>
    private void Settle()
    {
        if (!IsInBattle)
            Until(() => !Background.IsBusy && !(ZClient.HasInstance() && ZClient.Instance!.Unanswered > 0), "servers or files don't answer", Instant);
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
            Camera!.Take(_window.Graphics.Capture(), _battle.IsDown ? Pointers.Position : null);
        if (isNew)
            Album!.Take(_window.Graphics.Capture());
    }

    private static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : throw new CommandException($"'{text}' is not a number");
}
