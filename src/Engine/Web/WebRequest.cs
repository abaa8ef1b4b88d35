using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Zentor.Core;

namespace Zentor.Engine;

/// <summary>One GET, HEAD or POST. It always ends with a result, never with an exception but that of its token. Main thread only.</summary>
public sealed class WebRequest : IDisposable
{
    /// <summary>Bytes of the largest answer that is kept in memory. Larger ones need a <see cref="DownloadHandler"/>.</summary>
    private const int LargestBody = 32 << 20;

    private static readonly TimeSpan _longestSilence = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan _longestWorkInAFrame = TimeSpan.FromMilliseconds(5);

    /// <summary>
    /// Host and port that were asked first. The host alone says too little: its name may lead to this machine by the next question, and so
    /// does the way to a server through a tunnel.
    /// </summary>
    private static readonly HttpRequestOptionsKey<string> _asked = new("asked");

    private static readonly HttpClient _client = new(new SocketsHttpHandler
    {
        Proxy = new OutsideProxy(),
        ConnectCallback = ConnectAsync,
        ConnectTimeout = TimeSpan.FromSeconds(30),
        UseCookies = false,
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    /// <summary>Servers on this machine are reached directly, whatever proxy the environment names.</summary>
    private sealed class OutsideProxy : IWebProxy
    {
        public ICredentials? Credentials { get; set; }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }

    private readonly HttpMethod _method;
    private readonly string _url;
    private readonly DownloadHandler? _handler;
    private readonly List<(string Name, string Value)> _headers = [];
    private string? _json;
    private HttpResponseMessage? _response;

    private WebRequest(HttpMethod method, string url, DownloadHandler? handler)
    {
        _method = method;
        _url = url;
        _handler = handler;
    }

    /// <summary>Limit for the whole request; null for none. A server that falls silent is given up in any case.</summary>
    public TimeSpan? TimeLimit { get; init; }

    public WebResult Result { get; private set; }

    /// <summary>0 until the server answers.</summary>
    public int StatusCode { get; private set; }

    /// <summary>Bytes that the server announced; null until it answers, and when it doesn't say.</summary>
    public long? ContentLength => _response?.Content.Headers.ContentLength;

    /// <summary>Why there was a network error.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The answer, unless a handler took it.</summary>
    public byte[] Body { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Body);

    public static WebRequest Get(string url, DownloadHandler? handler = null, TimeSpan? timeLimit = null) =>
        new(HttpMethod.Get, url, handler) { TimeLimit = timeLimit };

    public static WebRequest Head(string url) => new(HttpMethod.Head, url, null);

    public static WebRequest Post(string url, string json) => new(HttpMethod.Post, url, null) { _json = json };

    public void SetHeader(string name, string value) => _headers.Add((name, value));

    public async Task<WebResult> Send(CancellationToken token = default)
    {
        using var limit = TimeLimit is { } time ? new CancellationTokenSource(time) : new CancellationTokenSource();
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(token, limit.Token);
        try
        {
            Result = await Run(patience);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            throw;
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException
            or UriFormatException or InvalidOperationException or NotSupportedException)
        {
            Error = error is OperationCanceledException ? "the server took too long" : error.Message;
            Result = WebResult.NetworkError;
        }

        return Result;
    }

    public void Dispose() => _response?.Dispose();

    private static async ValueTask<Stream> ConnectAsync(SocketsHttpConnectionContext call, CancellationToken token)
    {
        Socket socket = await Dialer.ConnectAsync(call.DnsEndPoint.Host, call.DnsEndPoint.Port, token);
        HttpRequestMessage request = call.InitialRequestMessage;
        bool isSentOn = request.Options.TryGetValue(_asked, out string? asked) && request.RequestUri!.Authority != asked;
        bool isProxy = request.RequestUri!.IdnHost != call.DnsEndPoint.Host.Trim('[', ']'); // IPv6 addresses have brackets there alone
        if (isSentOn && !isProxy && Dialer.LeadsHere(socket))
        {
            socket.Dispose();
            throw new IOException("a server may not send the game on to programs that trust the player's own machine");
        }

        return new NetworkStream(socket, ownsSocket: true);
    }

    private async Task<WebResult> Run(CancellationTokenSource patience)
    {
        using var request = new HttpRequestMessage(_method, _url);
        request.Options.Set(_asked, request.RequestUri!.Authority);
        if (_json != null)
            request.Content = new StringContent(_json, Encoding.UTF8, new MediaTypeHeaderValue("application/json"));
        foreach ((string name, string value) in _headers)
            request.Headers.Add(name, value);
        patience.CancelAfter(_longestSilence);
        _response = await _client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, patience.Token);
        StatusCode = (int)_response.StatusCode;
        if (StatusCode >= 400)
            return WebResult.HttpError;
        if (_method == HttpMethod.Head)
            return WebResult.Success;

        DownloadHandler handler = _handler ?? new Keeper();
        if (_response.Content.Headers.ContentLength is { } length)
            handler.ReceiveContentLength(length);
        await using Stream stream = await _response.Content.ReadAsStreamAsync(patience.Token);
        long began = Stopwatch.GetTimestamp();
        while (true)
        {
            patience.CancelAfter(_longestSilence);
            int count = await stream.ReadAsync(handler.Buffer, patience.Token);
            if (count == 0)
                break;
            if (!handler.ReceiveData(handler.Buffer, count))
                return WebResult.Stopped;
            if (Stopwatch.GetElapsedTime(began) < _longestWorkInAFrame)
                continue;
            await Wait.NextFrame(patience.Token); // a near server can send faster than frames should wait
            began = Stopwatch.GetTimestamp();
        }

        handler.CompleteContent();
        if (handler is Keeper kept)
            Body = kept.Body.ToArray();
        return WebResult.Success;
    }

    private sealed class Keeper() : DownloadHandler(new byte[64 << 10])
    {
        public readonly MemoryStream Body = new();

        public override bool ReceiveData(byte[] data, int dataLength)
        {
            Body.Write(data, 0, dataLength);
            return Body.Length <= LargestBody;
        }
    }
}
