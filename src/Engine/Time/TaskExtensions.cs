using System.Runtime.CompilerServices;
using Zentor.Core;

namespace Zentor.Engine;

public static class TaskExtensions
{
    /// <summary>For a task that nobody awaits: its error reaches the log, under the words that started it. Being cancelled is no error.</summary>
    public static void Forget(this Task task, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        if (!task.IsCompletedSuccessfully)
            _ = Watch(task, what);
    }

    // Not async void: a test's runner waits for all of those, also for what nobody ends.
    private static async Task Watch(Task task, string what)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            Log.Error(error, what);
        }
    }
}
