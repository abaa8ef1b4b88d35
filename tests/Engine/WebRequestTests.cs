using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Zentor.Engine.Tests;

public sealed class WebRequestTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly TcpListener _server = TcpListener.Create(0); // at all addresses

    private sealed class Taker(int limit) : DownloadHandler(new byte[4])
    {
        public string Log = "";

        public override void ReceiveContentLength(long contentLength) => Note($"{contentLength}:");

        public override bool ReceiveData(byte[] data, int dataLength)
        {
            Note(Encoding.ASCII.GetString(data, 0, dataLength));
            return Log.Length < limit;
        }

        public override void CompleteContent() => Note("!");

        private void Note(string what) => Log += GameLoop.Main.IsCurrent ? what : "not on the main thread";
    }

    public WebRequestTests() => _server.Start();

    private int Port => ((IPEndPoint)_server.LocalEndpoint).Port;

    public void Dispose()
    {
        _server.Dispose();
        _loop.Dispose();
    }

    [Theory]
    [InlineData("200 OK\r\nContent-Length: 6\r\n\r\n123456", WebResult.Success, "6:123456!")]
    [InlineData("200 OK\r\nConnection: close\r\n\r\n123456", WebResult.Success, "123456!")]
    [InlineData("206 Partial Content\r\nContent-Length: 12\r\n\r\n123456789abc", WebResult.Stopped, "12:12345678")]
    [InlineData("200 OK\r\nContent-Length: 9\r\n\r\n123456", WebResult.NetworkError, "9:123456")] // broken off
    [InlineData("404 Not Found\r\nContent-Length: 6\r\n\r\n123456", WebResult.HttpError, "")]
    [InlineData("", WebResult.NetworkError, "")]
    [InlineData("silence", WebResult.NetworkError, "")]
    public void Every_end_has_its_own_result(string answer, WebResult expected, string taken)
    {
        _ = Task.Run(() => Serve(answer));
        var taker = new Taker(limit: 10);
        using WebRequest request = WebRequest.Get($"http://127.0.0.1:{Port}/file",
            taker, answer == "silence" ? TimeSpan.FromMilliseconds(300) : null);
        request.SetHeader("Range", "bytes=3-");
        Assert.Equal(expected, Run(request.Send()));
        Assert.Equal((taken, answer.Length > 9 ? int.Parse(answer[..3]) : 0), (taker.Log, request.StatusCode));
        Assert.Equal(expected == WebResult.NetworkError, request.Error != "");
    }

    [Theory]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("no address")]
    [InlineData("file:///etc/passwd")]
    public void A_place_that_is_none_is_a_network_error(string url)
    {
        using WebRequest request = WebRequest.Get(url);
        Assert.Equal(WebResult.NetworkError, Run(request.Send()));
    }

    [Theory]
    [InlineData("127.0.0.1", WebResult.Success)] // to another page of the same server
    [InlineData("localhost", WebResult.NetworkError)]
    [InlineData("[::1]", WebResult.NetworkError)]
    public void No_other_server_sends_the_game_on_to_this_machine(string host, WebResult expected)
    {
        _ = Task.Run(async () =>
        {
            await Serve($"302 Found\r\nLocation: http://{host}:{Port}/other\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
            await Serve("200 OK\r\nContent-Length: 0\r\n\r\n");
        });
        using WebRequest request = WebRequest.Get($"http://127.0.0.1:{Port}/");
        Assert.Equal(expected, Run(request.Send()));
    }

    private T Run<T>(Task<T> task)
    {
        // Only a request that hangs takes so long, even on a busy machine.
        for (long limit = Environment.TickCount64 + 120_000; !task.IsCompleted && Environment.TickCount64 < limit; Thread.Sleep(1))
            _loop.Step(0.001);
        Assert.True(task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    private async Task Serve(string answer)
    {
        using TcpClient client = await _server.AcceptTcpClientAsync();
        using var reader = new StreamReader(client.GetStream());
        while (await reader.ReadLineAsync() is { Length: > 0 })
        {
        }

        if (answer == "silence")
            await reader.ReadLineAsync();
        else if (answer != "")
            await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes("HTTP/1.1 " + answer));
        else
            _ = Task.Run(() => Serve(answer)); // a connection that ends without a word is tried again
    }
}
