using System.Globalization;
using Zentor.Engine;
using Zentor.Engine.Raylib;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Play;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class ShotCommand : ICommand
{
    /// <summary>By then whatever moves in has arrived.</summary>
    private const double Settled = 1.5;

    public string Name => "shot";

    public string Usage =>
        "TEMPLATE OUT.png [--lang zh_cn] [--size 450x800] [--after SECONDS]: "
        + "window/NAME and lobby/BasePage are opened by a player on real servers, [--player rich] by one who has much of everything, [--player nobody] leaves them alone, with sample values, [--with \"210100 0\"] what the window's Assign wants, [--then \"tap Tab2; wait Page\"] and what a script would do then; "
        + "any other template is drawn with sample values, [--show NAME] with an object that waits for its cue";

    public int Run(Arguments arguments)
    {
        string path = arguments.Next("the template's name"), file = arguments.Next("the picture's file");
        string language = arguments.Text("lang") ?? "en_us";
        (int width, int height) = Size(arguments.Text("size") ?? "900x1600");
        double seconds = arguments.Number("after", Settled);
        string? cue = arguments.Text("show"), player = arguments.Text("player"), with = arguments.Text("with"), then = arguments.Text("then");
        arguments.Done();
        if (language is not ("en_us" or "zh_cn" or "zh_tw"))
            throw new CommandException($"there is no language '{language}': en_us, zh_cn and zh_tw are all");

        if (player is not (null or "rich" or "nobody"))
            throw new CommandException($"there is no player '{player}': a new one without --player, rich or nobody");

        if (player != "nobody" && WayTo(path, with) is { } way)
        {
            Visit.Run(new SessionSettings { Width = width, Height = height, Language = language }, Path.GetDirectoryName(Path.GetFullPath(file))!, script =>
            {
                foreach (string step in way.Prepend("lobby" + (player == null ? "" : " " + player)).Concat(then?.Split(';', StringSplitOptions.TrimEntries) ?? []))
                    script.Do(step);
                script.Do($"pause {seconds.ToString(CultureInfo.InvariantCulture)}");
                script.Do("shot " + Path.GetFileName(file));
            });
            return 0;
        }

        try
        {
            using var loop = new GameLoop();
            using var window = new RaylibWindow("Zentor", width, height, hidden: true, still: true);
            using var content = new LocalContent(language);
            LocalizationManager.CurrentLanguage = language;
            Template template = Assets.Find<Template>(path) ?? Assets.Find<Template>("templates/" + path)
                ?? throw new CommandException($"there is no template '{path}'");
            Template.ShowsSamples = true;
            SceneObject.Create("Services").Add<UpdateManager>();
            SceneObject root = template.Instantiate();
            root.SetActive(true); // boxes hide themselves until somebody needs them
            window.Step(loop, 0.05);
            if (cue != null)
                (root.Find(cue) ?? throw new CommandException($"{path} has no '{cue}'")).SetActive(true);
            for (double time = 0.05; time < seconds; time += 0.05)
                window.Step(loop, 0.05);
            PngWriter.Write(window.Graphics.Capture(), file);
            return 0;
        }
        catch (Exception error) when (error is WindowException or IOException or InvalidDataException or UnauthorizedAccessException)
        {
            throw new CommandException(error.Message);
        }
    }

    /// <summary>What a player in the lobby does to see it. Null for what is drawn alone.</summary>
    private static string[]? WayTo(string path, string? with) => path.Split('/') switch
    {
        ["window", var name] => [$"open {name} {with}"],
        ["lobby", "HangarPage" or "BasePage" or "CarrierPage" or "MissionPage" or "ShopPage"] => [$"tap PageBar/Row/{path[6..^4]}", $"wait {path[6..]}", "gone Fade", "gone BlockMask"],
        _ => null,
    };

    internal static (int Width, int Height) Size(string text) =>
        text.Split('x') is [var w, var h] && int.TryParse(w, NumberStyles.None, CultureInfo.InvariantCulture, out int width)
        && int.TryParse(h, NumberStyles.None, CultureInfo.InvariantCulture, out int height) && width is > 0 and <= 4096 && height is > 0 and <= 4096
            ? (width, height)
            : throw new CommandException($"a size looks like 450x800, not '{text}'");
}
