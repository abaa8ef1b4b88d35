using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Asks a server how large a file is.</summary>
public sealed class ContentLengthOperation : AsyncOperationSource
{
    public ContentLengthOperation(string url) => Ask(url).Forget();

    /// <summary>Bytes; 0 until it is known, and when nobody says.</summary>
    public int contentLength { get; private set; }

    private async Task Ask(string url)
    {
        using WebRequest request = WebRequest.Head(url);
        if (await request.Send() == WebResult.Success && request.ContentLength is { } length and <= int.MaxValue)
            contentLength = (int)length;
        TrySetResult();
    }
}
