using System.Globalization;
using System.Runtime;
using Zentor.Game.Ui;
using Zentor.Play;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class OpeningsCommand : ICommand
{
    public string Name => "openings";

    public string Usage =>
        "[--only UIMallWindow,UIBarWindow] [--size 540x960]: opens every window twice as somebody who has much of everything, and tells how many milliseconds of our own work the longest picture took each time; "
        + "in brackets what usually lies behind a slow one: milliseconds of compiling, collections, and pages of memory that were new to it";

    public int Run(Arguments arguments)
    {
        (int width, int height) = ShotCommand.Size(arguments.Text("size") ?? "540x960"); // a player's on an ordinary monitor
        string[] all = WindowsCommand.AllNames(), names = arguments.Text("only")?.Split(',') ?? all;
        if (names.Except(all).FirstOrDefault() is { } unknown)
            throw new CommandException($"there is no window {unknown}");
        arguments.Done();
        Visit.Run(new SessionSettings { Width = width, Height = height }, ".", script =>
        {
            script.Do("lobby rich");
            script.DrawsAll = true;
            script.Do("pause 0.2"); // the lobby's own first pictures
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"by now {JitInfo.GetCompiledMethodCount(currentThread: true)} methods were compiled in {JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds:0} ms"));
            Console.WriteLine("          first                  second");
            foreach (string name in names)
            {
                try
                {
                    Console.WriteLine($"{Open(name)}   {Open(name)}  {name}");
                }
                catch (Exception error) when (error is CommandException or OperationCanceledException)
                {
                    Console.WriteLine($"{name}: {error.Message.Split('\n')[0]}");
                    script.Wait(UIWindowManager.Instance!.CloseAllWindows(includeSceneWindow: false));
                }
            }

            script.ForgetErrors();

            string Open(string name)
            {
                script.DrawsAll = true;
                FrameCosts costs = script.Measure($"open {name}", "pause 0.1");
                script.DrawsAll = false;
                script.Do($"close {name}");
                return costs.Longest;
            }
        });
        return 0;
    }
}
