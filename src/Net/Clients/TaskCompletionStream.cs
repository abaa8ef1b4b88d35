namespace Zentor.Networking;

/// <summary>
/// Where the answers of one type meet the calls that wait for them: first come, first served, on both sides.
/// A call that is over keeps its place in line, so that its answer doesn't reach the next one.
/// </summary>
public sealed class TaskCompletionStream<T> where T : struct
{
    // At most one of them holds anything.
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

    /// <summary>Ends the oldest waiting call, whose code may go on before this returns, or keeps the answer for the next.</summary>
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

    // Without forced asynchronous hand-over: on the main thread the caller goes on within the same frame.
    private sealed class Source : TaskCompletionSource<T>
    {
        public CancellationTokenRegistration Registration;
    }
}
