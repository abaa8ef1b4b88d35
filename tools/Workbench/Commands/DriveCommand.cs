using Zentor.Engine.Raylib;
using Zentor.Play;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class DriveCommand : ICommand
{
    public string Name => "drive";

    public string Usage => "SCRIPT [--shots DIR] [--lang zh_cn] [--size 450x800]: starts the game and plays a script on it";

    public int Run(Arguments arguments)
    {
        string script = arguments.Next("the script's file"), shots = arguments.Text("shots") ?? ".", language = arguments.Text("lang") ?? "en_us";
        (int width, int height) = ShotCommand.Size(arguments.Text("size") ?? "900x1600");
        arguments.Done();
        if (!File.Exists(script))
            throw new CommandException($"there is no file {script}");
        try
        {
            using var session = new Session(width, height, language);
            new DriveScript(session, shots).Run(script);
            return 0;
        }
        catch (Exception error) when (error is WindowException or IOException or UnauthorizedAccessException)
        {
            throw new CommandException(error.Message);
        }
    }
}
