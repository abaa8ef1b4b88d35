/*
 * Holds an operation's state and handlers until its owner reports the end. The methods that take a
 * result or an error store it first and then go through the parameterless TrySetResult, which sets
 * isDone and calls OnCompleted. The generic class adds a result and a second list of handlers, and
 * overrides OnCompleted to serve both lists.
 */
namespace Zentor.Game.Services;

/// <summary>An operation that its owner completes. Only the first completion counts. Handlers run before the call returns.</summary>
public class AsyncOperationSource : IAsyncOperation
{
    private Action<IAsyncOperation>? _completed;

    public bool isDone { get; private set; }

    public float progress { get; private set; }

    public Exception? error { get; private set; }

    public event Action<IAsyncOperation> completed
    {
        add
        {
            _completed += value;
            if (isDone)
                value(this);
        }
        remove => _completed -= value;
    }

    public bool TrySetResult()
    {
        if (isDone)
            return false;
        isDone = true;
        OnCompleted();
        return true;
    }

    public bool TrySetError(Exception e)
    {
        if (isDone)
            return false;
        // Stored before completing, since handlers read the error to tell failure from success.
        error = e;
        return TrySetResult();
    }

    public void Report(float progressValue) => progress = Math.Clamp(progressValue, 0, 1);

    protected virtual void OnCompleted() => _completed?.Invoke(this);
}

public sealed class AsyncOperationSource<TResult> : AsyncOperationSource, IAsyncOperation<TResult>
{
    private Action<IAsyncOperation<TResult>>? _completedT;

    public static IAsyncOperation<TResult> DefaultCompleted => new AsyncDefaultSource<TResult>();

    public TResult? result { get; private set; }

    public new event Action<IAsyncOperation<TResult>> completed
    {
        add
        {
            _completedT += value;
            if (isDone)
                value(this);
        }
        remove => _completedT -= value;
    }

    /// <summary>
    /// A later call returns false and keeps the first outcome: after TrySetResult(1),
    /// TrySetResult(2) leaves the result at 1.
    /// </summary>
    public bool TrySetResult(TResult? result)
    {
        if (isDone)
            return false;
        this.result = result;
        return TrySetResult();
    }

    protected override void OnCompleted()
    {
        // Calls the untyped handlers, which are kept in the base class, before the typed ones.
        base.OnCompleted();
        _completedT?.Invoke(this);
    }
}
