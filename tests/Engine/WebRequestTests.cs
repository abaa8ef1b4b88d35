/*
 * Sends real web requests to small servers on this machine and checks the result, the status code
 * and what the download handler was given. `Serve` answers a connection in the background, while
 * `Run` steps the game loop on the test's thread until the request's task is complete. Blocking on
 * that task instead would keep the loop from running the handler's calls, which have to arrive on
 * the main thread.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Zentor.Engine.Tests;

public sealed class WebRequestTests : IDisposable
{
    private readonly GameLoop _loop = new();
    /// <summary>
    /// Port 0 lets the system choose a free port. The real number is known only after `Start`,
    /// which the constructor calls.
    /// </summary>
    private readonly TcpListener _server = new(IPAddress.Loopback, 0);

    /// <summary>
    /// Writes the calls it gets into one string, so that a single comparison covers their order and
    /// content: "6:123456!" is the length, the data and the completion.
    /// </summary>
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

        /// <summary>
        /// A call from another thread puts this sentence into the log, which makes the comparison
        /// in the test fail.
        /// </summary>
        private void Note(string what) => Log += GameLoop.Main.IsCurrent ? what : "not on the main thread";
    }

    public WebRequestTests() => _server.Start();

    public void Dispose()
    {
        _server.Dispose();
        _loop.Dispose();
    }

    /// <summary>
    /// The row without a length ends its body by closing the connection, which counts as success;
    /// with a length of 9 the same six bytes are an error. An HTTP error keeps its body from the
    /// handler.
    /// </summary>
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
        // With pieces of four bytes, the long answer logs "12:1234" (7 characters, go on) and then
        // "12:12345678" (11, not below 10), so `ReceiveData` returns false and the rest is never
        // taken.
        var taker = new Taker(limit: 10);
        using WebRequest request = WebRequest.Get($"http://{_server.LocalEndpoint}/file",
            taker, answer == "silence" ? TimeSpan.FromMilliseconds(300) : null);
        request.SetHeader("Range", "bytes=3-");
        Assert.Equal(expected, Run(request.Send()));
        // The expected status is the first three characters of the answer. The empty answer and
        // "silence" are too short to hold one and expect 0.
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
        // The failure has to come as a result; an exception from the task would be thrown again by
        // `Run` and fail the test.
        Assert.Equal(WebResult.NetworkError, Run(request.Send()));
    }

    [Theory]
    [InlineData("/other", WebResult.Success)]
    [InlineData("http://127.0.0.1:{0}/", WebResult.NetworkError)] // the server may be elsewhere, at the end of a tunnel
    [InlineData("http://localhost:{0}/", WebResult.NetworkError)]
    [InlineData("http://[::1]:{0}/", WebResult.NetworkError)]
    public void No_server_sends_the_game_on_to_another_program_on_this_machine(string place, WebResult expected)
    {
        // Listening on IPv4 and IPv6 makes each of the forbidden places reachable, so the expected
        // error cannot come from a mere lack of a listener.
        using var program = TcpListener.Create(0); // at all addresses
        program.Start();
        place = string.Format(CultureInfo.InvariantCulture, place, ((IPEndPoint)program.LocalEndpoint).Port);
        _ = Task.Run(async () =>
        {
            await Serve($"302 Found\r\nLocation: {place}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
            // The second answer waits where the redirect leads. If a forbidden one were followed,
            // this 200 would turn the result into a success and the test would fail.
            await Serve("200 OK\r\nContent-Length: 0\r\n\r\n", expected == WebResult.Success ? _server : program);
        });
        using WebRequest request = WebRequest.Get($"http://{_server.LocalEndpoint}/");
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

    /// <summary>
    /// Takes one connection, reads the request up to its blank line and answers. Disposing the
    /// client closes the connection, which ends a body without a length and breaks off one that
    /// promised more.
    /// </summary>
    private async Task Serve(string answer, TcpListener? other = null)
    {
        using TcpClient client = await (other ?? _server).AcceptTcpClientAsync();
        using var reader = new StreamReader(client.GetStream());
        while (await reader.ReadLineAsync() is { Length: > 0 })
        {
        }

        // No further line comes, so this read keeps the connection open without an answer until
        // the client gives up.
        if (answer == "silence")
            await reader.ReadLineAsync();
        else if (answer != "")
            await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes("HTTP/1.1 " + answer));
        else
            _ = Task.Run(() => Serve(answer)); // a connection that ends without a word is tried again
    }
}
