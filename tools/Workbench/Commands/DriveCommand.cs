using Zentor.Engine.Raylib;
using Zentor.Game.Services;
using Zentor.Game.Tutorial;
using Zentor.Play;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class DriveCommand : ICommand
{
    public string Name => "drive";

    public string Usage =>
        "SCRIPT [--seed S [--record]] [--measure, which draws every picture] [--shots DIR] [--data DIR] [--lang zh_cn] [--size 450x800]: starts the real game and plays a script on it; fails on an error in its log; "
        + "with a seed its battles are the same each time, on any machine, and --record lets the autopilot fly anew what the script has recorded; "
        + "[--drafts] runs each guide as its file says at that moment; "
        + "[--from LINE] begins there; [--movie FILE.mp4] films all of it in real time; "
        + "[--album DIR] keeps a picture of each window that it comes by; "
        + "[--tutorial 10000] begins a new account in the lobby; "
        + "[--login tcp://HOST:PORT] [--content http://HOST:PORT] with other servers; [--template gallery] one template alone";

    public int Run(Arguments arguments)
    {
        string script = arguments.Next("the script's file"), shots = arguments.Text("shots") ?? ".";
        string? language = arguments.Text("lang"), template = arguments.Text("template"), data = arguments.Text("data");
        (int width, int height) = ShotCommand.Size(arguments.Text("size") ?? "900x1600");
        int? seed = arguments.Has("seed") ? arguments.Number("seed", 0) : null;
        bool records = arguments.Has("record");
        GuideManager.Draft = arguments.Has("drafts") ? GuideDraft.Of : null;
        var settings = new SessionSettings
        {
            Width = width, Height = height, Language = language, LoginUrl = arguments.Text("login"), ContentUrl = arguments.Text("content"),
            FirstTutorialStep = arguments.Number("tutorial", 0),
        };
        string? movie = arguments.Text("movie"), album = arguments.Text("album");
        using CompiledMethods? compiled = arguments.Has("measure") ? new CompiledMethods() : null;
        FrameCosts? costs = compiled == null ? null : new FrameCosts(limit: 8, compiled);
        int first = arguments.Number("from", 0);
        TimeSpan ahead = TimeSpan.FromSeconds(arguments.Number("ahead", 0L));
        arguments.Done();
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
                int next = new DriveScript(session.Window, costs == null ? session.Step : seconds => costs.Run(session.Step, seconds), errors, shots)
                {
                    Seed = seed, Records = records, DrawsAll = costs != null, Around = around, Camera = camera, Album = album == null ? null : new Album(album),
                }.Run(script, Math.Max(first, 0));
                costs?.Print("pictures");
                errors.Check();
                if (next > 0)
                    Legs.End(settings.Data, next, around.Clock.Ahead);
            }

            errors.Check();
            return 0;
        }
        catch (Exception error) when (error is WindowException or IOException or UnauthorizedAccessException or InvalidDataException or AssetBundleLoaderException)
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
