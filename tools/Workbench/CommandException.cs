namespace Zentor.Workbench;

/// <summary>Ends a command with its message as the one line that the developer reads.</summary>
public sealed class CommandException(string message) : Exception(message);
