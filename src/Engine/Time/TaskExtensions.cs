using Zentor.Core;

namespace Zentor.Engine;

public static class TaskExtensions
{
    /// <summary>For a task that nobody awaits: its error reaches the log. Being cancelled is no error.</summary>
    public static async void Forget(this Task task, string what = "a task that nobody awaits")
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
