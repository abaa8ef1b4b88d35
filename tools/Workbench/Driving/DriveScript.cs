using System.Diagnostics;
using System.Numerics;
using System.Text;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Engine.Raylib;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Workbench.Driving;

/// <summary>
/// Plays a script on the running program, one step a line:
/// <code>
/// wait UIMailWindow            until an object of that name is seen, or: wait text "Claim all"
/// gone UIMailWindow            until it isn't
/// tap Content/claimButton      an object by its name, or by the end of its path
/// tap text "Claim all"
/// drag Slider 0.1 0.5 0.9 0.5  from one point of the object to another, as shares of its size from the lower left
/// scroll Grid -30              turns of the wheel
/// type 云雀                     where the text field has the focus
/// key Escape
/// expect text "云雀"            fails when it isn't seen now
/// expect error "refused"       an error that the log must hold; any other one fails the script at its end
/// expect music lobby           until that piece, and no other, can be heard
/// restart                      the game, as its own windows do it
/// mash 10                      seconds of wild taps, with Escape in between
/// open UISampleWindow          any window of the lobby by its name
/// top UISampleWindow           until it is the one with the focus
/// lobby                        signs a guest in and waits until the lobby takes touches; lobby rich: somebody who has much of everything
/// give 50000002x120 210100     items, aircraft, pilots, skins by their design ids; give rich: much of everything
/// letter 840000021 50000002x120 a letter to the player: its title, whose text is the next id, and what is attached
/// ask Delete all?              a question with two buttons
/// answers Cancel Yes           what all questions so far were answered
/// stage 20000101               leaves the lobby for a stage; with "closed" behind it for one that isn't open yet: it can be lost, not won
/// hand flight.txt              who steers: a recorded flight, "reckless", or at first the autopilot, whose flight --record keeps there
/// fly                          to the battle's end, or: fly 20, to its 20th second; fly boss
/// pause 0.5                    seconds
/// clock title                  tells how long the program has been running, under that name
/// shot gallery.png             fails when the picture is nearly one colour
/// film open 0.5                half a second in pictures 1/30 s apart: open-000.png, open-001.png ...
/// </code>
/// </summary>
public sealed class DriveScript
{
    /// <summary>As game time has it: sums of this one are never a hair below the seconds that somebody waits for.</summary>
    private const double Frame = 1 / 60f;

    /// <summary>Real seconds that a script waits for something before it gives up.</summary>
    private const double Patience = 120;

    private readonly RaylibWindow _window;
    private readonly Action<double> _step;
    private readonly ErrorLog _errors;
    private readonly string _shots;
    private readonly BattleDriver _battle = new();
    private string _folder = "";

    public DriveScript(RaylibWindow window, Action<double> step, ErrorLog errors, string shots)
    {
        (_window, _step, _errors, _shots) = (window, step, errors, shots);
        window.Listens = false;
    }

    /// <summary>Of every battle. Frames are then drawn only for pictures, and the battle gets the same input however fast the machine is.</summary>
    public int? Seed { get; init; }

    public Func<Server.LocalServers?>? Players { get; init; }

    /// <summary>The autopilot steers anew what the script has recorded.</summary>
    public bool Records { get; init; }

    private readonly List<Task<MessageBox.UserSelection>> _answers = [];

    private Server.LocalServers Servers => Players?.Invoke() ?? throw new CommandException("the servers are elsewhere");

    private static long PlayerNumber => SaveManager.GetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID);

    public void Run(string file)
    {
        int number = 0;
        _folder = Path.GetDirectoryName(Path.GetFullPath(file))!;
        Directory.CreateDirectory(_shots);
        File.Delete(Path.Combine(_shots, "failed.png"));
        foreach (string line in File.ReadLines(file))
        {
            number++;
            string step = line.Split('#')[0].Trim();
            if (step.Length == 0)
                continue;
            try
            {
                if (Seed is { } seed)
                    GameData.SetData(ZWorldBehaviour.SeedKey, seed); // a new player on this device clears it
                Do(step);
            }
            catch (CommandException error)
            {
                Play(draw: true);
                PngWriter.Write(_window.Graphics.Capture(), Path.Combine(_shots, "failed.png"));
                throw new CommandException($"{file}({number}): {step}: {error.Message}; see {Path.Combine(_shots, "failed.png")}");
            }
        }
    }

    /// <summary>One line of a script.</summary>
    public void Do(string step)
    {
        (string verb, string rest) = step.IndexOf(' ') is > 0 and var gap ? (step[..gap], step[(gap + 1)..].Trim()) : (step, "");
        switch (verb)
        {
            case "wait":
                Find(rest);
                break;
            case "gone":
                Until(() => Sight.Find(rest) == null, "it is still there");
                break;
            case "expect":
                if (rest.StartsWith("error ", StringComparison.Ordinal))
                    Until(() => _errors.Take(rest[6..].Trim().Trim('"')), "nothing like it is logged");
                else if (rest.StartsWith("music ", StringComparison.Ordinal))
                    Until(() => Sight.Music().SequenceEqual([rest[6..]]), "there is another one, or none");
                else if (Sight.Find(rest) == null)
                    throw new CommandException("it isn't seen");
                break;
            case "restart":
                ZUtility.RestartGame();
                break;
            case "mash":
                var hands = new WildHands(Seed ?? Environment.TickCount);
                for (double end = Time.RealNow + Number(rest); Time.RealNow < end; Play())
                    foreach (InputEvent what in hands.Move(Sight.Everything()))
                        Give(what);
                Post(new InputEvent(InputKind.PointerUp, 0));
                Post(new InputEvent(InputKind.PointerUp, 1));
                break;
            case "open":
                (UIWindowManager.Instance ?? throw new CommandException("there are no windows here")).OpenWindow(rest).Forget(rest);
                Find(rest);
                break;
            case "top":
                Until(() => UIWindowManager.Instance?.TopWindow is { Performing: false } top && top.WindowName == rest, "it doesn't get the focus");
                break;
            case "lobby":
                foreach (string part in (string[])["wait SignInChoice", "tap text 810008035", "wait text 800000200"])
                    Do(part);
                if (rest == "rich")
                    Servers.Patron.Endow(PlayerNumber); // before the client asks what the player has
                foreach (string part in (string[])["tap Status", "wait HangarPage", "gone Fade", "gone BlockMask"])
                    Do(part);
                break;
            case "give":
                GiveToPlayer(rest);
                break;
            case "letter":
                string[] letter = rest.Split(' ');
                Servers.Mails.Send(PlayerNumber, letter[0], $"{long.Parse(letter[0]) + 1}",
                    [.. letter.Skip(1).Select(item => item.Split('x')).Select(item => (long.Parse(item[0]), int.Parse(item[1])))]);
                break;
            case "ask":
                _answers.Add(MessageBox.Instance!.Show(rest, rest, MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning));
                break;
            case "answers":
                Until(() => _answers.TrueForAll(answer => answer.IsCompleted), "somebody still waits");
                if (string.Join(' ', _answers.Select(answer => answer.Result)) is var given && given != rest)
                    throw new CommandException($"the answers are {given}");
                break;
            case "tap":
                Tap(Find(rest).Rect);
                break;
            case "drag":
                Drag(rest);
                break;
            case "scroll":
                string[] parts = rest.Split(' ');
                Vector2 at = Sight.PointOf(Find(string.Join(' ', parts[..^1])).Rect, 0.5f, 0.5f);
                Post(new InputEvent(InputKind.Scroll, 0, at, new Vector2(0, Number(parts[^1]))));
                Pause(0.5);
                break;
            case "type":
                // As the system's input method does it: a few characters at once.
                foreach (Rune rune in rest.EnumerateRunes())
                    Post(new InputEvent(InputKind.Text, Text: rune.ToString()));
                break;
            case "key":
                if (!Enum.TryParse(rest, out Key key) || key == Key.None)
                    throw new CommandException("there is no such key");
                Post(new InputEvent(InputKind.KeyDown, Key: key));
                Post(new InputEvent(InputKind.KeyUp, Key: key));
                break;
            case "clock":
                TimeSpan since = DateTime.Now - Process.GetCurrentProcess().StartTime;
                Console.WriteLine(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{rest}: {since.TotalSeconds:0.00} s since the program's start"));
                break;
            case "pause":
                Pause(Number(rest));
                break;
            case "stage":
                bool isClosed = rest.EndsWith(" closed", StringComparison.Ordinal);
                Wait(Depart(long.TryParse(isClosed ? rest[..^7] : rest, out long stage) ? stage : throw new CommandException("stage NUMBER [closed]"), isClosed));
                break;
            case "hand":
                string flight = Path.Combine(_folder, rest);
                _battle.Record = Records && rest != "reckless" ? flight : null;
                _battle.Hand = rest == "reckless" ? new RecklessHand() : Records ? new PilotHand() : new RecordedHand(flight);
                break;
            case "fly":
                Until(() => _battle.Battle?.World != null, "there is no battle");
                _battle.Fly(rest, Give, () => Play());
                break;
            case "shot":
                Play(draw: true);
                Texture picture = _window.Graphics.Capture();
                PngWriter.Write(picture, Path.Combine(_shots, rest));
                if (IsNearlyOneColour(picture))
                    throw new CommandException("the picture is nearly one colour");
                break;
            case "film":
                string[] film = rest.Split(' ');
                if (film.Length != 2)
                    throw new CommandException("film NAME SECONDS");
                for (int number = 0; number < Number(film[1]) * 30; number++)
                {
                    Play();
                    Play(draw: true);
                    PngWriter.Write(_window.Graphics.Capture(), Path.Combine(_shots, $"{film[0]}-{number:000}.png"));
                }

                break;
            default:
                throw new CommandException("there is no such step");
        }
    }

    /// <summary>An empty screen with a line of text on it is one too.</summary>
    private static bool IsNearlyOneColour(Texture picture)
    {
        var counts = new Dictionary<int, int>();
        byte[] pixels = picture.Pixels!;
        for (int i = 0; i < pixels.Length; i += 4)
        {
            int colour = pixels[i] >> 4 << 8 | pixels[i + 1] >> 4 << 4 | pixels[i + 2] >> 4;
            counts[colour] = counts.GetValueOrDefault(colour) + 1;
        }

        return counts.Values.Max() > pixels.Length / 4 * 0.97;
    }

    private void Tap(RectTransform rect)
    {
        Vector2 at = Sight.PointOf(rect, 0.5f, 0.5f);
        Lift();
        Post(new InputEvent(InputKind.PointerMove, 0, at));
        Post(new InputEvent(InputKind.PointerDown, 0, at));
        Pause(0.1);
        Post(new InputEvent(InputKind.PointerUp, 0, at));
        Pause(0.2);
    }

    private void Drag(string rest)
    {
        string[] parts = rest.Split(' ');
        if (parts.Length < 5)
            throw new CommandException("drag NAME X Y X Y");
        RectTransform rect = Find(string.Join(' ', parts[..^4])).Rect;
        Vector2 from = Sight.PointOf(rect, Number(parts[^4]), Number(parts[^3])), to = Sight.PointOf(rect, Number(parts[^2]), Number(parts[^1]));
        Lift();
        Post(new InputEvent(InputKind.PointerDown, 0, from));
        for (int i = 1; i <= 20; i++)
            Post(new InputEvent(InputKind.PointerMove, 0, Vector2.Lerp(from, to, i / 20f)));
        Post(new InputEvent(InputKind.PointerUp, 0, to));
        Pause(0.2);
    }

    private void GiveToPlayer(string what)
    {
        if (what == "rich")
            Servers.Patron.Endow(PlayerNumber);
        else
            foreach (string[] gift in what.Split(' ').Select(gift => gift.Split('x')))
                if (!long.TryParse(gift[0], out long id) || !Servers.Patron.Give(PlayerNumber, id, gift.Length > 1 ? (int)Number(gift[1]) : 1))
                    throw new CommandException($"nothing has the id {gift[0]}");
        Wait(ZClient.Instance!.GetPlayerUpdate()); // any answer brings it
    }

    /// <summary>The finger that has steered until now.</summary>
    private void Lift()
    {
        if (_battle.IsDown)
            Post(new InputEvent(InputKind.PointerUp, 0, Pointers.Position));
    }

    private SceneObject Find(string what)
    {
        SceneObject? found = null;
        Until(() => (found = Sight.Find(what)) != null, "it doesn't come");
        return found!;
    }

    /// <summary>As the lobby's windows do it.</summary>
    private static async Task Depart(long stage, bool isClosed)
    {
        if (!isClosed && !(await ZClient.Instance!.StageEnter(stage, EFleetType.EFleetType_FleetMain, 0)).Succeed())
            throw new CommandException("the server doesn't let the player fly there");
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, stage);
        ModuleManager.Instance!.LoadModule(ZDefine.MODULE_GAME);
    }

    private void Wait(Task task)
    {
        Until(() => task.IsCompleted, "it doesn't end");
        task.GetAwaiter().GetResult(); // done: throws what went wrong
    }

    private void Play(bool draw = false)
    {
        _window.Draws = draw || Seed == null;
        _step(Frame);
        _battle.Follow();
    }

    private void Give(InputEvent what)
    {
        Input.Post(what);
        _battle.Heed(what);
    }

    private void Post(InputEvent what)
    {
        Give(what);
        Play();
    }

    private void Pause(double seconds)
    {
        for (double time = 0; time < seconds; time += Frame)
            Play();
    }

    private void Until(Func<bool> condition, string otherwise)
    {
        long end = Environment.TickCount64 + (long)(Patience * 1000);
        while (!condition())
        {
            if (Environment.TickCount64 > end)
                throw new CommandException(otherwise);
            Play();
            Thread.Sleep(1); // servers answer in real time
        }
    }

    private static float Number(string text) =>
        float.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out float number) ? number : throw new CommandException($"'{text}' is not a number");
}
