using Zentor.Workbench.Checks;

namespace Zentor.Workbench.Commands;

public sealed class CheckCommand : ICommand
{
    public string Name => "check";

    public string Usage => "[CHECK]: looks for faults in the whole content, or with one check alone";

    public int Run(Arguments arguments)
    {
        string? only = arguments.NextOrNone();
        arguments.Done();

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
