using System.Runtime.CompilerServices;
using Zentor.Core;

namespace Zentor.Engine;

public static class TaskExtensions
{
    /// <summary>For a task that nobody awaits: its error reaches the log, under the words that started it. Being cancelled is no error.</summary>
    public static void Forget(this Task task, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        if (!task.IsCompletedSuccessfully)
            Watch(task, what);
    }

    private static async void Watch(Task task, string what)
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
