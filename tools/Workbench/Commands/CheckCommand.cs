using System.CommandLine;
using Zentor.Workbench.Checks;

namespace Zentor.Workbench.Commands;

public sealed class CheckCommand : BenchCommand
{
    private readonly Argument<string?> _check =
        new("CHECK") { Description = "One check alone, by its name", DefaultValueFactory = _ => null };

    public CheckCommand() : base("check", "Looks for faults in the whole content") => Add(_check);

    protected override int Run(ParseResult given)
    {
        string? only = given.GetValue(_check);

        ICheck[] checks = [.. Implementations.Of<ICheck>().Where(check => only == null || check.GetType().Name == only)];
        if (checks.Length == 0)
            throw new CommandException($"there is no check '{only}'");

        int faults = 0;
        foreach (ICheck check in checks)
        {
            int before = faults;
            foreach (string fault in check.Faults())
            {
                Console.Error.WriteLine(fault);
                faults++;
            }

            Console.WriteLine($"{check.GetType().Name}: {faults - before} faults");
        }

        return faults == 0 ? 0 : 1;
    }
}
