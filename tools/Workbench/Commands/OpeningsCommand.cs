/*
 * Measures how long windows take to open, the first time and again, within one running session.
 * Run checks the names before the session starts, then prints a line for each window from two
 * calls of Open. Drawing everything is switched on for each measurement and off while the window
 * closes.
 */
using System.CommandLine;
using System.Globalization;
using System.Runtime;
using Zentor.Game.Ui;
using Zentor.Play;
using Zentor.Workbench.Battles;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class OpeningsCommand : BenchCommand
{
    private readonly Option<string?> _only = new("--only") { Description = "Some windows: UIMallWindow,UIBarWindow" };
    private readonly Option<string> _size =
        new("--size") { Description = "At first a player's on an ordinary monitor", DefaultValueFactory = _ => "540x960" };

    public OpeningsCommand() : base("openings",
        "Opens every window twice as somebody who has much of everything, and tells how many milliseconds of our own work the longest picture took each time; "
        + "in brackets what usually lies behind a slow one: milliseconds of compiling, collections, and pages of memory that were new to it") => Add(_only, _size);

    protected override int Run(ParseResult given)
    {
        (int width, int height) = ShotCommand.Size(given.GetValue(_size)!);
        // Names are split at commas without trimming, so a space after a comma makes a name
        // unknown.
        string[] all = WindowsCommand.AllNames(), names = given.GetValue(_only)?.Split(',') ?? all;
        if (names.Except(all).FirstOrDefault() is { } unknown)
            throw new CommandException($"there is no window {unknown}");
        Visit.Run(new SessionSettings { Width = width, Height = height }, ".", script =>
        {
            script.Do("lobby rich");
            script.DrawsAll = true;
            script.Do("pause 0.2"); // leave out the lobby's own first frames
            // A baseline for this thread only: methods compiled by now no longer add to the
            // windows' costs below.
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"by now {JitInfo.GetCompiledMethodCount(currentThread: true)} methods were compiled in {JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds:0} ms"));
            Console.WriteLine("          first                  second");
            foreach (string name in names)
            {
                try
                {
                    // The calls run from left to right, so the first column is the first opening.
                    // If either throws, nothing of this line is printed and the error takes its
                    // place.
                    Console.WriteLine($"{Open(name)}   {Open(name)}  {name}");
                }
                catch (Exception error) when (error is CommandException or OperationCanceledException)
                {
                    Console.WriteLine($"{name}: {error.Message.Split('\n')[0]}");
                    // Clears away whatever the failed window left open, so that it doesn't burden
                    // the next measurement. The scene's own window stays.
                    script.Wait(UIWindowManager.Instance!.CloseAllWindows(includeSceneWindow: false));
                }
            }

            script.ForgetErrors();

            string Open(string name)
            {
                script.DrawsAll = true;
                // The pause belongs to the measurement, so pictures drawn shortly after the
                // opening count too.
                FrameCosts costs = script.Measure($"open {name}", "pause 0.1");
                script.DrawsAll = false;
                // Without closing, the second call would find the window already open.
                script.Do($"close {name}");
                return costs.Longest;
            }
        });
        return 0;
    }
}
