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
    return chosen.Run(new Arguments(args.Skip(1), switches));
}
catch (CommandException error)
{
    Console.Error.WriteLine($"{chosen.Name}: {error.Message}");
    return 1;
}
