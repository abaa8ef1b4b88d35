/*
 * Makes operations that are completed already, that follow a task, or that build on other
 * operations. Map and Pipe wrap their input in a new operation, while Then only attaches a handler
 * and returns the operation it was given. That handler runs inside the call that completes the
 * operation, or at once if it is completed already.
 */
namespace Zentor.Game.Services;

/// <summary>Creates and combines asynchronous operations.</summary>
public static class Async
{
    public static IAsyncOperation Completed => new AsyncCompleteSource();

    public static IAsyncOperation FromError(Exception error) => new AsyncCompleteSource(error);

    public static IAsyncOperation<TResult> FromError<TResult>(Exception error) => new AsyncCompleteSource<TResult>(error);

    public static IAsyncOperation<TResult> FromResult<TResult>(TResult? result) => new AsyncCompleteSource<TResult>(result);

    public static OrreryAsyncOperation ToAsync(Task task) => new(task);

    public static IAsyncOperation<TResult> ToAsync<TResult>(Task<TResult> task)
    {
        var source = new AsyncOperationSource<TResult>();
        // The cast selects the overload for a plain Task; without it this method would call itself
        // without end.
        ToAsync((Task)task).completed += watched =>
        {
            // The error is checked first, because GetResult would throw it inside this handler and
            // the source would stay pending.
            if (watched.error is { } error)
                source.TrySetError(error);
            else
                source.TrySetResult(task.GetAwaiter().GetResult()); // the task is completed, so this doesn't block
        };
        return source;
    }

    public static IAsyncOperation<TResult> Map<TFrom, TResult>(IAsyncOperation<TFrom> op, Func<TFrom?, TResult?> mapFunc) =>
        new MapAsyncOperation<TFrom, TResult>(op, mapFunc);

    public static IAsyncOperation Pipe(IEnumerable<IAsyncOperation> steps) => new PipeAsyncOperation(steps);

    /// <summary>Calls the action after the operation has succeeded, and returns the same operation.</summary>
    public static IAsyncOperation Then(this IAsyncOperation op, Action action)
    {
        // After a failure the action is skipped, and the error stays on the returned operation for
        // the caller to handle.
        op.completed += done =>
        {
            if (done.error == null)
                action();
        };
        return op;
    }

    public static IAsyncOperation<TResult> Then<TResult>(this IAsyncOperation<TResult> op, Action<TResult?> action)
    {
        op.completed += done =>
        {
            if (done.error == null)
                action(done.result);
        };
        return op;
    }
}
