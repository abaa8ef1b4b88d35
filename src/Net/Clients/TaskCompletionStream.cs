namespace Zentor.Networking;

/// <summary>
/// Two queues that match the answers of one type with the calls that wait for them, in order. A cancelled call keeps its place,
/// so that its answer doesn't go to the next call.
/// </summary>
public sealed class TaskCompletionStream<T> where T : struct
{
    // One of the two is always empty.
    private readonly Queue<T> Results = new();
    private readonly Queue<Source> Sources = new();

    public Task<T> ReadAsync(CancellationToken? token = null)
    {
        Source source;
        lock (Sources)
        {
            if (Results.TryDequeue(out T result))
                return Task.FromResult(result);
            source = new Source();
            Sources.Enqueue(source);
        }

        if (token is { } given)
            source.Registration = given.Register(() => source.TrySetCanceled(given));
        return source.Task;
    }

    public IAsyncStreamReader<T> ReadAsyncStream(CancellationToken? token = null) => new AsyncCompletionStream<T>(this, token);

    /// <summary>
    /// Completes the oldest waiting call, or keeps the answer for the next one. The call's code may continue before this returns.
    /// </summary>
    public void WriteResult(T result)
    {
        if (Next(result) is { } source)
            source.TrySetResult(result);
    }

    /// <summary>Without keeping the answer: false when no call waits.</summary>
    public bool TryWriteResult(T result)
    {
        if (Next() is not { } source)
            return false;
        source.TrySetResult(result);
        return true;
    }

    /// <summary>For an answer that came and can't be read: false when no call waits.</summary>
    public bool TrySetException(Exception error) => Next()?.TrySetException(error) ?? false;

    /// <summary>Cancels every waiting call and drops every kept answer.</summary>
    public void TrySetCancel()
    {
        lock (Sources)
            Results.Clear();
        while (Next() is { } source)
            source.TrySetCanceled();
    }

    private Source? Next(T? otherwiseKeep = null)
    {
        Source? source;
        lock (Sources)
        {
            if (!Sources.TryDequeue(out source) && otherwiseKeep is { } result)
                Results.Enqueue(result);
        }

        source?.Registration.Dispose();
        return source;
    }

    // Created without RunContinuationsAsynchronously: on the main thread the caller continues within the same frame.
    private sealed class Source : TaskCompletionSource<T>
    {
        public CancellationTokenRegistration Registration;
    }
}
