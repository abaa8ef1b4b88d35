namespace Zentor.Game.Services;

/// <summary>
/// Something that becomes done once, with a result or an error, and calls whoever listens; a handler added later is
/// called at once. Awaiting one that failed throws its error. Main thread only.
/// </summary>
public interface IAsyncOperation
{
    bool isDone { get; }

    /// <summary>From 0 to 1.</summary>
    float progress { get; }

    /// <summary>Null while pending and after success.</summary>
    Exception? error { get; }

    event Action<IAsyncOperation> completed;
}

public interface IAsyncOperation<out TResult> : IAsyncOperation
{
    /// <summary>The default while pending, after a failure, and when there was nothing to find.</summary>
    TResult? result { get; }

    new event Action<IAsyncOperation<TResult>> completed;
}
