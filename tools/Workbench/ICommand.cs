namespace Zentor.Workbench;

/// <summary>One command of the bench. Every class that implements it is found by itself: add one by adding a file.</summary>
public interface ICommand
{
    /// <summary>What is typed after "--": a single word.</summary>
    string Name { get; }

    /// <summary>Arguments and purpose in one line, for the list that the bench prints without a command.</summary>
    string Usage { get; }

    /// <summary>Returns the exit code. Throw <see cref="CommandException"/> for a failure that one line explains.</summary>
    int Run(Arguments arguments);
}
