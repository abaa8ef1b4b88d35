using System.CommandLine;
using System.CommandLine.Invocation;
using Zentor.Content.Building;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Workbench;

var bench = new RootCommand("Looks at one thing of the game alone.");
foreach (BenchCommand command in Implementations.Of<BenchCommand>())
    bench.Subcommands.Add(command);
ParseResult given = bench.Parse(args);
if (given is { Action: ParseErrorAction mistake, CommandResult.Command: BenchCommand })
    mistake.ShowHelp = false; // it would hide the line that says what is wrong

try
{
    // Pack changed content first, so that a new template, text or number shows without a build.
    string root = Path.GetFullPath(Path.Combine(ContentFolder.Find(), "..", ".."));
    if (!Workers.IsWorker && given is { Errors.Count: 0, CommandResult.Command: BenchCommand }
        && Directory.Exists(Path.Combine(root, "content"))
        && Task.Run(() => Packer.Pack(root, Console.Error)).GetAwaiter().GetResult() != 0)
    {
        throw new CommandException("the content has faults");
    }

    return given.Invoke(new InvocationConfiguration { EnableDefaultExceptionHandler = false });
}
catch (Exception error) when (error is CommandException or WindowException or IOException
    or InvalidDataException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"{given.CommandResult.Command.Name}: {error.Message}");
    return 1;
}
