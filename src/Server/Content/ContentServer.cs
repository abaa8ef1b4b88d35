using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Core;
using Zentor.Design;

namespace Zentor.Server.Content;

/// <summary>
/// Serves a build's manifest, its bundles, whole or from any byte on, and the news over HTTP. Clients ask for ".../GUID.manifest"
/// and ".../HASH"; the path before the last "/" is the client's version and platform, and is ignored.
/// </summary>
public sealed class ContentServer : IHttpApplication<HttpContext>, IServiceProvider, IDisposable
{
    /// <summary>
    /// Connections from another address, which several machines may share. Thousands that ask for the largest file would keep everybody
    /// else waiting.
    /// </summary>
    private const int MostEach = 50;

    private readonly ConcurrentDictionary<IPAddress, int> _callers = [];
    private readonly Dictionary<string, string> _files;
    private readonly string _manifestName;
    private readonly byte[] _manifest;
    private readonly Func<AllDataSheet>? _design;
    private readonly KestrelServer _server;

    /// <param name="assets">The folder with the bundles, named by their hash.</param>
    /// <param name="at">Address and port to listen on, port 0 for any free one. Null for this machine alone.</param>
    /// <param name="design">Read for each request for news; null for no news.</param>
    /// <exception cref="IOException">Another program uses the port, or the address isn't this machine's.</exception>
    public ContentServer(BundleManifest manifest, string assets, IPEndPoint? at = null, Func<AllDataSheet>? design = null)
    {
        _design = design;
        // Requests are looked up here and never become a path.
        HashSet<string> hashes = [.. manifest.Bundles.Values.Select(details => details.Hash)];
        _files = Directory.EnumerateFiles(assets).Where(file => hashes.Contains(Path.GetFileName(file)))
            .ToDictionary(file => Path.GetFileName(file));
        _manifestName = manifest.BuildGUID + ".manifest";
        _manifest = manifest.ToByteArray();
        // The server alone: a whole web application would listen to Ctrl+C, read settings and write into the terminal.
        var options = new KestrelServerOptions { AddServerHeader = false };
        at ??= new IPEndPoint(IPAddress.Loopback, 0);
        options.Listen(at, here => here.Use(serve => connection => ServeAsync(connection, serve)));
        var transport = new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance);
        _server = new KestrelServer(Options.Create(options), transport, NullLoggerFactory.Instance);
        try
        {
            _server.StartAsync(this, CancellationToken.None).GetAwaiter().GetResult();
        }
        catch (Exception error) when (error.GetBaseException() is SocketException refused)
        {
            throw new IOException($"http://{at} can't be used: {refused.Message}", error);
        }

        Address = _server.Features.GetRequiredFeature<IServerAddressesFeature>().Addresses.Single();
    }

    /// <summary>"http://127.0.0.1:9000".</summary>
    public string Address { get; }

    public void Dispose() => _server.Dispose();

    /// <summary>Answers write a log of their own into what they find here.</summary>
    object? IServiceProvider.GetService(Type serviceType) => serviceType == typeof(ILoggerFactory) ? NullLoggerFactory.Instance : null;

    HttpContext IHttpApplication<HttpContext>.CreateContext(IFeatureCollection features) =>
        new DefaultHttpContext(features) { RequestServices = this };

    void IHttpApplication<HttpContext>.DisposeContext(HttpContext context, Exception? exception)
    {
        if (exception != null)
            Log.Error(exception, $"The content server could not answer {context.Request.Path}");
    }

    Task IHttpApplication<HttpContext>.ProcessRequestAsync(HttpContext context) => Answer(context).ExecuteAsync(context);

    private async Task ServeAsync(ConnectionContext connection, ConnectionDelegate serve)
    {
        IPAddress caller = ((IPEndPoint)connection.RemoteEndPoint!).Address;
        int count = _callers.AddOrUpdate(caller, 1, static (_, before) => before + 1);
        try
        {
            if (count <= MostEach || caller.Equals(((IPEndPoint)connection.LocalEndPoint!).Address))
                await serve(connection);
        }
        finally
        {
            _callers.AddOrUpdate(caller, 0, static (_, before) => before - 1);
            _callers.TryRemove(KeyValuePair.Create(caller, 0)); // unless others are still there
        }
    }

    private IResult Answer(HttpContext context)
    {
        string path = context.Request.Path.Value ?? "";
        string name = path[(path.LastIndexOf('/') + 1)..];
        if (context.Request.Method is not ("GET" or "HEAD"))
            return Results.StatusCode(StatusCodes.Status405MethodNotAllowed);
        if (path == "/ipgeo")
            return Results.Text($$"""{"ip":"{{context.Connection.RemoteIpAddress}}","country_code2":"ZZ"}""", "application/json");
        if (path.StartsWith("/news/", StringComparison.Ordinal) && _design != null && News.Read(_design(), path) is { } page)
            return Results.Text(page);
        if (name == _manifestName)
            return Results.Bytes(_manifest);
        if (_files.TryGetValue(name, out string? file) && File.Exists(file))
            return Results.Stream(File.OpenRead(file), enableRangeProcessing: true);
        // By "Gone" the client knows that its manifest is another build's.
        return Results.StatusCode(name.EndsWith(".manifest", StringComparison.Ordinal)
            ? StatusCodes.Status410Gone
            : StatusCodes.Status404NotFound);
    }
}
