/*
 * Runs a ContentServer on a temporary folder and checks what it hands out over real connections:
 * bundles named in the manifest, the manifest itself, the caller's place and news from the
 * design's string table. xUnit makes a new instance for each case, so each has its own folder,
 * server and client, which Dispose clears away. Tests speak through HttpClient or, where the
 * source address or the exact path matters, through plain sockets.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Design;
using Zentor.Server.Content;

namespace Zentor.Server.Tests;

public sealed class ContentServerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    private readonly BundleManifest _manifest = new() { BuildGUID = "guid", Bundles = { ["a"] = new BundleDetails { Hash = "hash" } } };
    /// <summary>
    /// A configured proxy could otherwise take over the requests to the local server.
    /// </summary>
    private readonly HttpClient _client = new(new HttpClientHandler { UseProxy = false });
    private readonly ContentServer _server;

    public ContentServerTests()
    {
        // Each digit equals its own offset, so the text of a partial answer shows which bytes were
        // sent.
        File.WriteAllText(Path.Combine(_folder, "hash"), "0123456789");
        File.WriteAllText(Path.Combine(_folder, "secret"), "not in the manifest");
        var design = new AllDataSheet { StringTable = { [7] = new LocalizedString { EnUs = "# Supper", ZhCn = "# 晚饭", ZhTw = "# 晚飯" } } };
        _server = new ContentServer(_manifest, _folder, design: () => design);
    }

    public void Dispose()
    {
        // The server goes before its folder, since an open file can keep the folder from being
        // deleted on Windows.
        _server.Dispose();
        _client.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The length is what Content-Length says, so HEAD has one without a body. Of ten bytes, -3
    /// means the last three, 9-99 is cut to the one byte at offset 9, and 10- starts behind the end
    /// and gives 416.
    /// </summary>
    [Theory]
    [InlineData("GET", null, 200, "0123456789", 10)]
    [InlineData("HEAD", null, 200, "", 10)]
    [InlineData("GET", "bytes=4-", 206, "456789", 6)]
    [InlineData("HEAD", "bytes=4-", 206, "", 6)]
    [InlineData("GET", "bytes=2-3", 206, "23", 2)]
    [InlineData("GET", "bytes=-3", 206, "789", 3)]
    [InlineData("GET", "bytes=9-99", 206, "9", 1)]
    [InlineData("GET", "bytes=10-", 416, "", 0)]
    [InlineData("GET", "bytes=0-1,4-5", 200, "0123456789", 10)] // several parts at once may be answered by the whole
    [InlineData("POST", null, 405, "", 0)]
    public async Task A_bundle_comes_whole_or_in_part(string method, string? range, int status, string expected, long length)
    {
        using var request = new HttpRequestMessage(new HttpMethod(method), $"{_server.Address}/10000/Android/hash");
        if (range != null)
            request.Headers.Range = RangeHeaderValue.Parse(range);
        using HttpResponseMessage answer = await _client.SendAsync(request);
        Assert.Equal((status, expected, length),
            ((int)answer.StatusCode, await answer.Content.ReadAsStringAsync(), answer.Content.Headers.ContentLength));
    }

    [Fact]
    public async Task Friends_may_call_the_computer_by_its_name()
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, $"{_server.Address}/10000/Android/hash")
        {
            Headers = { Host = "annas-pc" },
        };
        using HttpResponseMessage answer = await _client.SendAsync(request);
        Assert.Equal("0123456789", await answer.Content.ReadAsStringAsync());
    }

    [Fact]
    public void Hundreds_of_connections_from_one_address_leave_room_for_others()
    {
        Socket[] crowd = [.. Enumerable.Range(0, 200).Select(_ => Connect("127.0.0.9"))];
        // Of 200 connections 50 may stay. The server closes the others in its own time, so the
        // count is polled for up to a minute.
        Assert.True(SpinWait.SpinUntil(() => crowd.Count(IsClosed) == 150, TimeSpan.FromMinutes(1)));
        using (Socket other = Connect("127.0.0.10"))
        {
            other.Send("GET /hash HTTP/1.1\r\nHost: here\r\n\r\n"u8);
            Assert.NotEqual(0, other.Receive(new byte[100]));
        }

        Array.ForEach(crowd, one => one.Dispose());
        // The server may notice the closed connections late, so new ones are tried until one stays
        // open for 100 ms.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            using Socket again = Connect("127.0.0.9");
            return !again.Poll(TimeSpan.FromMilliseconds(100), SelectMode.SelectRead);
        }, TimeSpan.FromMinutes(1)));

        Socket Connect(string from)
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            // Binding before connecting sets the address that the server sees; as the text has no
            // port, the system picks a free one.
            socket.Bind(IPEndPoint.Parse(from));
            socket.Connect(IPEndPoint.Parse(new Uri(_server.Address).Authority));
            return socket;
        }

        // No request was sent on these sockets, so being readable means that the server has closed
        // them, not that data came.
        static bool IsClosed(Socket socket) => socket.Poll(0, SelectMode.SelectRead);
    }

    [Fact]
    public void An_address_that_cant_be_used_is_named()
    {
        // One endpoint is in use by the running server; the other lies in a range reserved for
        // documentation, which no interface here should have.
        IPEndPoint taken = IPEndPoint.Parse(new Uri(_server.Address).Authority), elsewhere = IPEndPoint.Parse("192.0.2.1:0");
        foreach (IPEndPoint at in (IPEndPoint[])[taken, elsewhere])
            Assert.StartsWith($"http://{at} can't be used: ",
                Assert.Throws<IOException>(() => new ContentServer(_manifest, _folder, at)).Message);
    }

    [Fact]
    public async Task Manifest_and_place_are_told()
    {
        // Protobuf messages compare by content. The requested file name is the BuildGUID of the
        // manifest.
        Assert.Equal(_manifest,
            BundleManifest.Parser.ParseFrom(await _client.GetByteArrayAsync($"{_server.Address}/10000/Android/guid.manifest")));
        Assert.Contains("\"ip\":\"127.0.0.1\"", await _client.GetStringAsync($"{_server.Address}/ipgeo?fields=country_code2"));
    }

    [Fact]
    public async Task News_come_in_the_language_that_is_asked_for()
    {
        Assert.Equal("# Supper", await _client.GetStringAsync($"{_server.Address}/news/en_us/7"));
        Assert.Equal("# 晚饭", await _client.GetStringAsync($"{_server.Address}/news/zh_cn/7"));
    }

    [Theory]
    [InlineData("/news/en_us/8")]
    [InlineData("/news/en_us/secret")]
    [InlineData("/secret")]
    [InlineData("/../hash/../secret")]
    [InlineData("/..%2fsecret")]
    [InlineData("/%2e%2e/%2e%2e/etc/passwd")]
    [InlineData("//etc/passwd")]
    [InlineData("/other.manifest")]
    [InlineData("/")]
    public async Task Nothing_else_can_be_had(string path)
    {
        // Spoken by hand: a client library would tidy the path first.
        var address = new Uri(_server.Address);
        using var socket = new TcpClient();
        await socket.ConnectAsync(IPAddress.Loopback, address.Port);
        // Connection: close makes the server end the connection, without which ReadToEndAsync
        // would keep waiting.
        await socket.GetStream()
            .WriteAsync(Encoding.ASCII.GetBytes($"GET {path} HTTP/1.1\r\nHost: {address.Authority}\r\nConnection: close\r\n\r\n"));
        using var reader = new StreamReader(socket.GetStream());
        string answer = await reader.ReadToEndAsync();
        Assert.InRange(int.Parse(answer.Split(' ')[1], CultureInfo.InvariantCulture), 400, 499);
        Assert.DoesNotContain("not in the manifest", answer);
    }
}
