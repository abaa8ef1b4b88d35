using System.Globalization;
using Zentor.Engine;
using Zentor.Engine.Raylib;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Play;

namespace Zentor.Workbench.Commands;

public sealed class ShotCommand : ICommand
{
    /// <summary>By then whatever moves in has arrived.</summary>
    private const double Settled = 1.5;

    public string Name => "shot";

    public string Usage => "TEMPLATE OUT.png [--lang zh_cn] [--size 450x800] [--after SECONDS] [--show NAME]: draws one template with sample values; --show wakes an object that waits for its cue";

    public int Run(Arguments arguments)
    {
        string path = arguments.Next("the template's name"), file = arguments.Next("the picture's file");
        string language = arguments.Text("lang") ?? "en_us";
        (int width, int height) = Size(arguments.Text("size") ?? "900x1600");
        double seconds = arguments.Number("after", Settled);
        string? cue = arguments.Text("show");
        arguments.Done();
        if (language is not ("en_us" or "zh_cn" or "zh_tw"))
            throw new CommandException($"there is no language '{language}': en_us, zh_cn and zh_tw are all");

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

    internal static (int Width, int Height) Size(string text) =>
        text.Split('x') is [var w, var h] && int.TryParse(w, NumberStyles.None, CultureInfo.InvariantCulture, out int width)
        && int.TryParse(h, NumberStyles.None, CultureInfo.InvariantCulture, out int height) && width is > 0 and <= 4096 && height is > 0 and <= 4096
            ? (width, height)
            : throw new CommandException($"a size looks like 450x800, not '{text}'");
}
