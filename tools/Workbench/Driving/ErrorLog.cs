using Zentor.Core;

namespace Zentor.Workbench.Driving;

/// <summary>Every error that the game logs while a script plays. The script says which it expects.</summary>
public sealed class ErrorLog : IDisposable
{
    private readonly List<string> _errors = [];

    public ErrorLog() => Log.Written += Listen;

    public void Dispose() => Log.Written -= Listen;

    /// <summary>Removes the errors that contain the text. False when there were none.</summary>
    public bool Take(string text)
    {
        lock (_errors)
            return _errors.RemoveAll(error => error.Contains(text, StringComparison.OrdinalIgnoreCase)) > 0;
    }

    public void Check()
    {
        lock (_errors)
            if (_errors.Count > 0)
                throw new CommandException($"the game logged {_errors.Count} errors, the first: {_errors[0]}");
    }

    private void Listen(LogLevel level, string text)
    {
        if (level != LogLevel.Error)
            return;
        lock (_errors)
            _errors.Add(text);
    }
}
