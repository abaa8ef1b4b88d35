/*
 * Takes one picture of a template in one of two ways. Where WayTo knows the steps to a window or
 * lobby page, Visit runs them as a script that a player would follow, and the script takes the
 * picture. Any other template, or any at all with the player "nobody", is instantiated alone in a
 * hidden window with its sample values, stepped for the wanted time and captured. Size is shared
 * with the command that previews aircraft.
 */
using System.CommandLine;
using System.Globalization;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Play;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class ShotCommand : BenchCommand
{
    /// <summary>Seconds until all opening movements are over.</summary>
    private const double Settled = 1.5;

    private readonly Argument<string> _template = new("TEMPLATE")
    {
        Description =
            "window/NAME and lobby/BasePage are opened by a player on real servers; any other template is drawn with its sample values",
    };

    private readonly Argument<string> _picture = new("OUT.png");
    private readonly Option<string> _lang =
        new("--lang") { Description = string.Join(", ", Design.LocalizedString.Languages), DefaultValueFactory = _ => "en_us" };
    private readonly Option<string> _size = new("--size") { DefaultValueFactory = _ => "900x1600" };
    private readonly Option<double> _after = Number("--after", Settled, "Seconds until the picture is taken");
    private readonly Option<string?> _player = new("--player")
    {
        Description = "\"rich\" has much of everything; with \"nobody\" the window is left alone, with its sample values",
    };

    private readonly Option<string?> _with = new("--with") { Description = "What the window's Assign wants: \"210100 0\"" };
    private readonly Option<string?> _then =
        new("--then") { Description = "What a script would do before the picture: \"tap Tab2; wait Page\"" };
    private readonly Option<string?> _show = new("--show") { Description = "An object that waits for its cue" };

    public ShotCommand() : base("shot", "Takes a picture of a window, a page or any other template") =>
        Add(_template, _picture, _lang, _size, _after, _player, _with, _then, _show);

    protected override int Run(ParseResult given)
    {
        string path = given.GetValue(_template)!, file = given.GetValue(_picture)!, language = given.GetValue(_lang)!;
        (int width, int height) = Size(given.GetValue(_size)!);
        double seconds = given.GetValue(_after);
        // The two ways read different options: --with and --then shape only the visit, --show only
        // the template that is drawn alone.
        string? cue = given.GetValue(_show), player = given.GetValue(_player), with = given.GetValue(_with), then = given.GetValue(_then);
        if (!Design.LocalizedString.Languages.Contains(language))
            throw new CommandException($"there is no language '{language}'; try one of {_lang.Description}");

        if (player is not (null or "rich" or "nobody"))
            throw new CommandException($"there is no player '{player}': a new one without --player, rich or nobody");

        // WayTo cuts "lobby/" (6 characters) and "Page" (4) from a page's path: lobby/ShopPage
        // gives "tap PageBar/Row/Shop", then "wait ShopPage" and the waits for the fade and the
        // mask to go. Null sends the template to the drawing below.
        if (player != "nobody" && WayTo(path, with) is { } way)
        {
            Visit.Run(new SessionSettings { Width = width, Height = height, Language = language },
                Path.GetDirectoryName(Path.GetFullPath(file))!, script =>
                {
                    // The order is lobby, way, then the caller's own steps. With --player rich,
                    // window/NAME and --then "tap Tab2; wait Page" this runs "lobby rich", "open
                    // NAME", "tap Tab2", "wait Page".
                    foreach (string step in way.Prepend("lobby" + (player == null ? "" : " " + player))
                        .Concat(then?.Split(';', StringSplitOptions.TrimEntries) ?? []))
                    {
                        script.Do(step);
                    }

                    // The invariant culture keeps the decimal point: a comma from the machine's
                    // own culture would change the script's text.
                    script.Do($"pause {seconds.ToString(CultureInfo.InvariantCulture)}");
                    // Only the file's name goes into the script; its folder was given to Visit.Run
                    // above.
                    script.Do("shot " + Path.GetFileName(file));
                });
            return 0;
        }

        try
        {
            using var loop = new GameLoop();
            using var window = new DesktopWindow("Zentor", width, height, hidden: true, still: true);
            using var content = new LocalContent(language);
            LocalizationManager.CurrentLanguage = language;
            // The path is tried as given first and then below templates/, so both the short and
            // the full form work.
            Template template = Assets.Find<Template>(path) ?? Assets.Find<Template>("templates/" + path)
                ?? throw new CommandException($"there is no template '{path}'");
            Template.ShowsSamples = true;
            SceneObject.Create("Services").Add<UpdateManager>();
            SceneObject root = template.Instantiate();
            root.SetActive(true); // message boxes are inactive at first
            window.Step(loop, 0.05);
            if (cue != null)
                (root.Find(cue) ?? throw new CommandException($"{path} has no '{cue}'")).SetActive(true);
            // Starts at 0.05 because the step before the cue already counts. The default of 1.5
            // seconds makes about 30 steps in all; 0.05 or less leaves just that first one.
            for (double time = 0.05; time < seconds; time += 0.05)
                window.Step(loop, 0.05);
            PngFile.Write(window.Graphics.Capture(), file);
            return 0;
        }
        catch (Exception error) when (error is WindowException or IOException or InvalidDataException or UnauthorizedAccessException)
        {
            throw new CommandException(error.Message);
        }
    }

    /// <summary>The steps by which a player in the lobby opens it. Null for a template that is drawn alone.</summary>
    private static string[]? WayTo(string path, string? with) => path.Split('/') switch
    {
        ["window", var name] => [$"open {name} {with}"],
        ["lobby", "HangarPage" or "BasePage" or "CarrierPage" or "MissionPage" or "ShopPage"] =>
            [$"tap PageBar/Row/{path[6..^4]}", $"wait {path[6..]}", "gone Fade", "gone BlockMask"],
        _ => null,
    };

    /// <summary>
    /// NumberStyles.None allows digits only, so signs and spaces are refused. Both sides must lie
    /// in 1 to 4096: "900x1600" gives (900, 1600), while "0x800", "900" and "900x1600x2" throw.
    /// </summary>
    internal static (int Width, int Height) Size(string text) =>
        text.Split('x') is [var w, var h] && int.TryParse(w, NumberStyles.None, CultureInfo.InvariantCulture, out int width)
        && int.TryParse(h, NumberStyles.None, CultureInfo.InvariantCulture, out int height)
        && width is > 0 and <= 4096 && height is > 0 and <= 4096
            ? (width, height)
            : throw new CommandException($"a size looks like 450x800, not '{text}'");
}
