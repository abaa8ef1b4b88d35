/*
 * Stands for work that has nothing left to wait for. A handler is called while it is being added
 * and isn't stored, so there is nothing to remove later. The generic class adds a result and an
 * event whose handlers get the typed operation.
 */
namespace Zentor.Game.Services;

/// <summary>An operation that is completed from the start.</summary>
public class AsyncCompleteSource(Exception? error = null) : IAsyncOperation
{
    public bool isDone => true;

    public float progress => 1;

    public Exception? error { get; } = error;

    public event Action<IAsyncOperation> completed
    {
        add => value(this);
        remove { }
    }
}

public class AsyncCompleteSource<T> : AsyncCompleteSource, IAsyncOperation<T>
{
    public AsyncCompleteSource(T? result) => this.result = result;

    public AsyncCompleteSource(Exception error) : base(error) { }

    public T? result { get; }

    public new event Action<IAsyncOperation<T>> completed
    {
        add => value(this);
        remove { }
    }
}

/// <summary>A completed operation without a result.</summary>
public sealed class AsyncDefaultSource<TResult>() : AsyncCompleteSource<TResult>(default(TResult));
