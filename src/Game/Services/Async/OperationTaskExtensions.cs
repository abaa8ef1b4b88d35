/*
 * Implements the await pattern for operations: GetAwaiter wraps one in a struct, the continuation
 * becomes a completed handler, and GetResult throws the error or returns the result. ToAwaitable
 * turns this into a Task for code that needs one. ConfigureAwait checks once a frame instead, so
 * that it can report progress and stop early.
 */
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Lets tasks await operations. The awaiter continues within the call that completes the operation.</summary>
public static class OperationTaskExtensions
{
    public static IAsyncOperationAwaiter GetAwaiter(this IAsyncOperation op) => new(op);

    public static IAsyncOperationAwaiter<T> GetAwaiter<T>(this IAsyncOperation<T> op) => new(op);

    public static async Task ToAwaitable(this IAsyncOperation op) => await op;

    public static async Task<T?> ToAwaitable<T>(this IAsyncOperation<T> op) => await op;

    /// <summary>Awaits the operation, reports its progress once a frame, and can be cancelled.</summary>
    public static async Task ConfigureAwait(
        this IAsyncOperation op, IProgress<float>? progress = null, CancellationToken cancellation = default)
    {
        cancellation.ThrowIfCancellationRequested();
        while (!op.isDone)
        {
            // Cancelling ends only this wait; the operation isn't told.
            await Wait.NextFrame(cancellation);
            progress?.Report(op.progress);
        }

        // The operation is done, so this doesn't wait, but it throws the error of a failed one.
        await op;
    }

    public static async Task<T?> ConfigureAwait<T>(
        this IAsyncOperation<T> op, IProgress<float>? progress = null, CancellationToken cancellation = default)
    {
        // The cast picks the non-generic overload; otherwise this method would call itself. A
        // failure throws here, so the result is read only after success.
        await ((IAsyncOperation)op).ConfigureAwait(progress, cancellation);
        return op.result;
    }
}

public readonly struct IAsyncOperationAwaiter(IAsyncOperation asyncOperation) : ICriticalNotifyCompletion
{
    public bool IsCompleted => asyncOperation.isDone;

    public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

    public void UnsafeOnCompleted(Action continuation) => asyncOperation.completed += _ => continuation();

    public void GetResult()
    {
        if (!IsCompleted)
            throw new InvalidOperationException("the operation isn't done yet");
        // Throwing this way keeps the stack trace of the place where the error first occurred.
        if (asyncOperation.error is { } error)
            ExceptionDispatchInfo.Throw(error);
    }
}

public readonly struct IAsyncOperationAwaiter<T>(IAsyncOperation<T> asyncOperation) : ICriticalNotifyCompletion
{
    public bool IsCompleted => asyncOperation.isDone;

    public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

    public void UnsafeOnCompleted(Action continuation) => asyncOperation.completed += _ => continuation();

    public T? GetResult()
    {
        // The untyped awaiter makes the checks, so a pending or failed operation throws before the
        // result is read.
        new IAsyncOperationAwaiter(asyncOperation).GetResult();
        return asyncOperation.result;
    }
}
