namespace Zentor.Networking;

/// <summary>One frame on its way out.</summary>
/// <param name="ID">The event id; its low 16 bits travel.</param>
/// <param name="Strm">The body. The channel disposes it, whatever becomes of the frame.</param>
/// <param name="Token">Takes this one frame back if it hasn't been written yet.</param>
/// <param name="Source">Learns what became of the frame.</param>
public readonly record struct RawSendData(int ID, MemoryStream Strm, CancellationToken? Token = null, TaskCompletionSource? Source = null)
{
    internal void Sent()
    {
        Strm.Dispose();
        Source?.TrySetResult();
    }

    internal void TakenBack()
    {
        Strm.Dispose();
        Source?.TrySetCanceled();
    }

    internal void Failed(Exception error)
    {
        Strm.Dispose();
        Source?.TrySetException(error);
    }
}
