using System.CommandLine;
using Zentor.Engine.Desktop;
using Zentor.Game.Services;
using Zentor.Game.Tutorial;
using Zentor.Play;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class DriveCommand : BenchCommand
{
    private readonly Argument<string> _script = new("SCRIPT") { Description = "Its steps are explained at DriveScript" };
    private readonly Option<int?> _seed = new("--seed") { Description = "The same battles each time, on any machine" };
    private readonly Option<bool> _record = new("--record") { Description = "Lets the autopilot fly anew what the script has recorded" };
    private readonly Option<bool> _drafts = new("--drafts") { Description = "Runs each guide as its file says at that moment" };
    private readonly Option<bool> _measure = new("--measure") { Description = "Tells what pictures cost; draws every one" };
    private readonly Option<string> _shots =
        new("--shots") { Description = "A folder for the script's pictures", DefaultValueFactory = _ => "." };
    private readonly Option<string?> _album = new("--album") { Description = "A folder for a picture of each window that it comes by" };
    private readonly Option<string?> _movie = new("--movie") { Description = "An MP4 file of all of it in real time" };
    private readonly Option<string?> _data = new("--data") { Description = "The folder of the player's state" };
    private readonly Option<bool> _here =
        new("--here") { Description = "Days begin as they do for ./play: for its accounts and those of month" };
    private readonly Option<string?> _lang = new("--lang") { Description = string.Join(", ", Design.LocalizedString.Languages) };
    private readonly Option<string> _size = new("--size") { DefaultValueFactory = _ => "900x1600" };
    private readonly Option<int> _from = Number("--from", 0, "The script's line to begin with");
    private readonly Option<long> _ahead = Number("--ahead", 0L, "Seconds by which the clock is set forward");
    private readonly Option<int> _tutorial = Number("--tutorial", 0,
        "The tutorial's step with which a new account begins; 10000 is the lobby");
    private readonly Option<string?> _login = new("--login") { Description = "Another server: tcp://HOST:PORT" };
    private readonly Option<string?> _content = new("--content") { Description = "Another server: http://HOST:PORT" };
    private readonly Option<string?> _template = new("--template") { Description = "One template alone, in place of the game" };

    public DriveCommand() : base("drive", "Starts the real game and plays a script on it; fails on an error in its log") =>
        Add(_script, _seed, _record, _drafts, _measure, _shots, _album, _movie, _data,
            _here, _lang, _size, _from, _ahead, _tutorial, _login, _content, _template);

    protected override int Run(ParseResult given)
    {
        string script = given.GetValue(_script)!, shots = given.GetValue(_shots)!;
        string? language = given.GetValue(_lang), template = given.GetValue(_template), data = given.GetValue(_data);
        (int width, int height) = ShotCommand.Size(given.GetValue(_size)!);
        int? seed = given.GetValue(_seed);
        bool records = given.GetValue(_record);
        GuideManager.Draft = given.GetValue(_drafts) ? GuideDraft.Of : null;
        string? movie = given.GetValue(_movie), album = given.GetValue(_album);
        var settings = new SessionSettings
        {
            Width = width, Height = height, Language = language, LoginUrl = given.GetValue(_login), ContentUrl = given.GetValue(_content),
            FirstTutorialStep = given.GetValue(_tutorial),
            DayBegins = given.GetValue(_here) ? SessionSettings.Night : null, IsSilent = movie != null,
        };
        using CompiledMethods? compiled = given.GetValue(_measure) ? new CompiledMethods() : null;
        FrameCosts? costs = compiled == null ? null : new FrameCosts(limit: 8, compiled);
        int first = given.GetValue(_from);
        TimeSpan ahead = TimeSpan.FromSeconds(given.GetValue(_ahead));
        if (!File.Exists(script))
            throw new CommandException($"there is no file {script}");
        if (first == 0 && template == null && Legs.HasSeveral(script))
            return Legs.Run(data);
        settings = settings with { Data = data ?? Directory.CreateTempSubdirectory("zentor-drive-").FullName }; // never the player's own

        using var errors = new ErrorLog();
        using MovieCamera? camera = movie == null ? null : new MovieCamera(movie);
        try
        {
            if (template != null)
            {
                using var gallery = new GallerySession(template, width, height, language ?? "en_us");
                new DriveScript(gallery.Window, gallery.Step, errors, shots) { Seed = seed, Records = records }.Run(script);
            }
            else
            {
                using var around = new Surroundings(ahead);
                using Session session = around.Start(settings);
                AssetBundleLoader.IsVisiting = false; // shows the download, too, as from the server in the content's configuration
                int next = new DriveScript(
                    session.Window, costs == null ? session.Step : seconds => costs.Run(session.Step, seconds), errors, shots)
                {
                    Seed = seed, Records = records, DrawsAll = costs != null, Around = around,
                    Camera = camera, Album = album == null ? null : new Album(album),
                }.Run(script, Math.Max(first, 0));
                costs?.Print("pictures");
                errors.Check();
                if (next > 0)
                    Legs.End(settings.Data, next, around.Clock.Ahead);
            }

            errors.Check();
            return 0;
        }
        catch (Exception error) when (error is WindowException or IOException
            or UnauthorizedAccessException or InvalidDataException or AssetBundleLoaderException)
        {
            throw new CommandException(error.Message);
        }
        finally
        {
            if (data == null && Directory.Exists(settings.Data))
                Directory.Delete(settings.Data, recursive: true);
        }
    }
}
