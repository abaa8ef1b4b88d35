namespace Zentor.Networking;

/// <summary>One frame to be sent.</summary>
/// <param name="ID">The event id; its low 16 bits travel.</param>
/// <param name="Strm">The body. The channel disposes it, also when the frame isn't sent.</param>
/// <param name="Token">Cancels this frame if it hasn't been written yet.</param>
/// <param name="Source">Completed once the frame is written, cancelled or has failed.</param>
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
