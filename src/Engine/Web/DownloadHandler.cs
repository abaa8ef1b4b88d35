namespace Zentor.Engine;

/// <summary>Takes an answer's body piece by piece, on the main thread.</summary>
/// <param name="buffer">Every piece comes in this one.</param>
public abstract class DownloadHandler(byte[] buffer)
{
    internal byte[] Buffer { get; } = buffer;

    /// <summary>Called before the first piece if the server announces the length.</summary>
    public virtual void ReceiveContentLength(long contentLength) { }

    /// <returns>False stops the download.</returns>
    public abstract bool ReceiveData(byte[] data, int dataLength);

    /// <summary>Called when the whole body has come.</summary>
    public virtual void CompleteContent() { }

    /// <summary>From 0 to 1; 0 while the length is unknown.</summary>
    public virtual float GetProgress() => 0;
}
