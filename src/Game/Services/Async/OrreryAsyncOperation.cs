/*
 * Mirrors the outcome of a Task in an operation: the constructor starts Watch, which waits for the
 * task and then reports success or its error.
 */
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>An operation that follows a task of the engine.</summary>
public sealed class OrreryAsyncOperation : AsyncOperationSource
{
    internal OrreryAsyncOperation(Task task) => Watch(task).Forget();

    private async Task Watch(Task task)
    {
        // Without suppressed throwing, a failed or cancelled task would end Watch here, before
        // TrySetError could report it.
        await task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        if (task.IsCompletedSuccessfully)
            TrySetResult();
        else
            TrySetError(task.Exception?.InnerException ?? new TaskCanceledException(task));
    }
}
