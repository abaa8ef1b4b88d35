/*
 * Checks WebDownloaderTexture against a small HTTP server on this machine. Serve answers three
 * requests in the background while the test steps the world, and each callback puts its texture,
 * or null, into a dictionary. The test waits until all three are there and then compares pixels,
 * errors and leftover components.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class WebPictureTests : IDisposable
{
    /// <summary>A PNG of 5 x 3 pixels.</summary>
    private const string Picture = "iVBORw0KGgoAAAANSUhEUgAAAAUAAAADCAYAAABbNsX4AAAASklEQVR42gE/AMD/AAAHDv8cIyr/OD9G/1RbYv9wd37/AIyTmv+or7b/xMvS/+Dn7v/8Awr/ABgfJv80O0L/UFde/2xzev+Ij5b/4dAhoWyYEggAAAAASUVORK5CYII=";

    private readonly World _world = new();
    /// <summary>
    /// Port 0 lets the system pick a free one, which the test reads once the server has started.
    /// </summary>
    private readonly TcpListener _server = new(IPAddress.Loopback, 0);

    [Fact]
    public void Each_download_ends_with_its_picture_or_with_none()
    {
        _server.Start();
        // What the picture must decode to, four bytes a pixel: every fourth byte is 255, the
        // others are seven times their index, cut to a byte. Index 1 gives 7, and index 37 gives
        // 259, so 3.
        byte[] pixels = [.. Enumerable.Range(0, 5 * 3 * 4).Select(i => (byte)(i % 4 == 3 ? 255 : i * 7))];
        byte[] picture = Convert.FromBase64String(Picture);
        Task served = Task.Run(() => Serve(picture));

        string server = $"http://127.0.0.1:{((IPEndPoint)_server.LocalEndpoint).Port}/";
        var got = new Dictionary<string, Texture?>();
        foreach (string name in (string[])["good", "cut", "missing"])
            WebDownloaderTexture.Get(server + name, texture => got[name] = texture);
        Assert.Equal(3, WebDownloaderTexture.AutoObj.Components.Count);
        WebDownloaderTexture.Get("", _ => Assert.Fail("there was nothing to load"));
        _world.Run(Wait.Until(() => got.Count == 3));
        // Gives the finished downloads time to remove their components.
        _world.Step(2);
        Assert.Equal(pixels, got["good"]!.Pixels);
        Assert.Null(got["cut"]);
        Assert.Null(got["missing"]);
        Assert.Empty(WebDownloaderTexture.AutoObj.Components);
        Assert.Equal(3, _world.Errors.Count);
        // Brings out an exception that the server may have met.
        _world.Run(served);
    }

    public void Dispose()
    {
        _server.Dispose();
        _world.Dispose();
    }

    private async Task Serve(byte[] picture)
    {
        for (int i = 0; i < 3; i++)
        {
            using TcpClient client = await _server.AcceptTcpClientAsync();
            NetworkStream stream = client.GetStream();
            byte[] buffer = new byte[4096];
            string request = Encoding.ASCII.GetString(buffer, 0, await stream.ReadAsync(buffer));
            // The length sent is that of the shortened body, so the transfer itself succeeds and
            // just the picture is broken. The missing one gets a whole picture with status 404, so
            // the status alone must make it null.
            byte[] body = request.Contains("/cut") ? picture[..^30] : picture;
            string status = request.Contains("/missing") ? "404 Not Found" : "200 OK";
            await stream.WriteAsync(
                Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"));
            await stream.WriteAsync(body);
        }
    }
}
