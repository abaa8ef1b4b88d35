namespace Zentor.Networking;

/// <summary>
/// Reads the further answers to a request. They wait in the same queue as the answers to ordinary calls of their type.
/// </summary>
public class AsyncCompletionStream<T>(TaskCompletionStream<T> strm, CancellationToken? token) : IAsyncStreamReader<T>, IDisposable
    where T : struct
{
    private TaskCompletionStream<T>? _Strm = strm;
    private CancellationToken? _Token = token;

    public T Current { get; private set; }

    public async Task<bool> MoveNextAsync()
    {
        if (_Strm is null)
        {
            Current = default;
            return false;
        }

        Current = await _Strm.ReadAsync(_Token);
        return true;
    }

    /// <summary>A step that waits already still gets its answer.</summary>
    void IDisposable.Dispose()
    {
        _Strm = null;
        _Token = null;
    }
}
