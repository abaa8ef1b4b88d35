using System.Runtime.CompilerServices;
using Zentor.Core;

namespace Zentor.Engine;

public static class TaskExtensions
{
    /// <summary>
    /// Lets a task run without awaiting it. Its exception is logged with the
    /// expression that started it; a cancelled task isn't an error.
    /// </summary>
    public static void Forget(this Task task, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        if (!task.IsCompletedSuccessfully)
            _ = Watch(task, what);
    }

    // Not async void: test runners wait for those to end, and some tasks never do.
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
