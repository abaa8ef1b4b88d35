using Zentor.Content.Building;
using Zentor.Engine;
using Zentor.Workbench;

// Switches take no value, so that a word after them is a word of its own.
string[] switches = ["pilot", "trace", "top", "alone", "measure", "menu", "bosses", "record"];

ICommand[] commands = Implementations.Of<ICommand>();

if (args.Length == 0 || commands.FirstOrDefault(command => command.Name == args[0]) is not { } chosen)
{
    Console.Error.WriteLine(args.Length == 0 ? "Commands:" : $"There is no command '{args[0]}'. Commands:");
    foreach (ICommand command in commands)
        Console.Error.WriteLine($"  {command.Name} {command.Usage}");
    return args.Length == 0 ? 0 : 2;
}

try
{
    // Whoever changes a template, a text or a number sees it at once, without a build.
    string root = Path.GetFullPath(Path.Combine(ContentFolder.Find(), "..", ".."));
    if (Directory.Exists(Path.Combine(root, "content")) && Task.Run(() => Packer.Pack(root, TextWriter.Null)).GetAwaiter().GetResult() != 0)
        throw new CommandException("the content has faults");
    return chosen.Run(new Arguments(args.Skip(1), switches));
}
catch (Exception error) when (error is CommandException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"{chosen.Name}: {error.Message}");
    return 1;
}
