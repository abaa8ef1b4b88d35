/*
 * Gets a file with a GET request and decodes its bytes as PNG through Background.Run, so that the
 * result is a task for a texture.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Downloads pictures.</summary>
public sealed class WebDownloaderTexture : WebDownloader<Texture>
{
    /// <inheritdoc cref="WebDownloader{T}.OnInit"/>
    public static void Get(string path, Action<Texture?> cb) => AutoObj.Add<WebDownloaderTexture>().OnInit(path, cb);

    protected override WebRequest _OnCreate(string path) => WebRequest.Get(path);

    protected override Task<Texture> _OnFinished(WebRequest request)
    {
        byte[] file = request.Body;
        return Background.Run(() => PngReader.Read(file));
    }
}
