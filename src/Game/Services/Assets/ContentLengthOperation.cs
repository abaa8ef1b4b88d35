using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Asks a server for the size of a file.</summary>
public sealed class ContentLengthOperation : AsyncOperationSource
{
    public ContentLengthOperation(string url) => Ask(url).Forget();

    /// <summary>Size in bytes; 0 until it is known, or when the server doesn't tell.</summary>
    public int contentLength { get; private set; }

    private async Task Ask(string url)
    {
        using WebRequest request = WebRequest.Head(url);
        if (await request.Send() == WebResult.Success && request.ContentLength is { } length and <= int.MaxValue)
            contentLength = (int)length;
        TrySetResult();
    }
}
