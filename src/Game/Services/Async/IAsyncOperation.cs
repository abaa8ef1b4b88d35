namespace Zentor.Game.Services;

/// <summary>
/// An operation that completes once, with a result or an error, and then calls its handlers. A handler that is added later is called at
/// once. Awaiting a failed one throws its error. Only for the main thread.
/// </summary>
public interface IAsyncOperation
{
    bool isDone { get; }

    /// <summary>From 0 to 1.</summary>
    float progress { get; }

    /// <summary>Null while it runs, and after success.</summary>
    Exception? error { get; }

    event Action<IAsyncOperation> completed;
}

public interface IAsyncOperation<out TResult> : IAsyncOperation
{
    /// <summary>The default value while it runs, after a failure, and when nothing was found.</summary>
    TResult? result { get; }

    new event Action<IAsyncOperation<TResult>> completed;
}
