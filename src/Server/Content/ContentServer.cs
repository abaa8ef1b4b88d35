using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Google.Protobuf;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Core;
using Zentor.Design;

namespace Zentor.Server.Content;

/// <summary>
/// Serves a build's manifest and bundles over HTTP, whole or from any byte on, and the news. Clients ask for ".../GUID.manifest"
/// and ".../HASH"; the path before the last "/" is the client's version and platform, and is ignored.
/// </summary>
public sealed class ContentServer : IDisposable
{
    private readonly Dictionary<string, string> _files;
    private readonly string _manifestName;
    private readonly byte[] _manifest;
    private readonly Func<AllDataSheet>? _design;
    private readonly HttpListener _listener;

    /// <param name="assets">The folder with the bundles, named by their hash.</param>
    /// <param name="at">Address and port to listen on, port 0 for any free one. Null for this machine alone.</param>
    /// <param name="design">Read for each request for news; null for no news.</param>
    /// <exception cref="IOException">Another program uses the port.</exception>
    public ContentServer(BundleManifest manifest, string assets, IPEndPoint? at = null, Func<AllDataSheet>? design = null)
    {
        _design = design;
        // Requests are looked up here and never become a path.
        HashSet<string> hashes = [.. manifest.Bundles.Values.Select(details => details.Hash)];
        _files = Directory.EnumerateFiles(assets).Where(file => hashes.Contains(Path.GetFileName(file))).ToDictionary(file => Path.GetFileName(file));
        _manifestName = manifest.BuildGUID + ".manifest";
        _manifest = manifest.ToByteArray();
        (_listener, Address) = Listen(at ?? new IPEndPoint(IPAddress.Loopback, 0));
        _ = Task.Run(Accept);
    }

    /// <summary>"http://127.0.0.1:9000".</summary>
    public string Address { get; }

    public void Dispose() => _listener.Close();

    private static (HttpListener Listener, string Address) Listen(IPEndPoint at)
    {
        for (int attempt = 1; ; attempt++)
        {
            string address = $"http://{(at.Port != 0 ? at : Free(at.Address))}";
            var listener = new HttpListener { Prefixes = { address + "/" } };
            try
            {
                listener.Start();
                return (listener, address);
            }
            catch (HttpListenerException) when (at.Port == 0 && attempt < 20)
            {
                // Another program has taken the free port in between: try the next one.
            }
            catch (HttpListenerException error)
            {
                throw new IOException($"{address} can't be used: {error.Message}", error);
            }
        }
    }

    private static IPEndPoint Free(IPAddress address)
    {
        using var probe = new TcpListener(address, 0);
        probe.Start();
        return (IPEndPoint)probe.LocalEndpoint;
    }

    private async Task Accept()
    {
        while (_listener.IsListening)
        {
            try
            {
                HttpListenerContext context = await _listener.GetContextAsync();
                _ = Task.Run(() => Serve(context));
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException or InvalidOperationException)
            {
                // Closing, or a client that left before it was heard.
            }
        }
    }

    private async Task Serve(HttpListenerContext context)
    {
        using HttpListenerResponse response = context.Response;
        try
        {
            string path = context.Request.Url?.AbsolutePath ?? "";
            string name = path[(path.LastIndexOf('/') + 1)..];
            if (context.Request.HttpMethod is not ("GET" or "HEAD"))
                response.StatusCode = (int)HttpStatusCode.MethodNotAllowed;
            else if (path == "/ipgeo")
                await Send(context, new MemoryStream(Encoding.UTF8.GetBytes($$"""{"ip":"{{context.Request.RemoteEndPoint.Address}}","country_code2":"ZZ"}""")), "application/json");
            else if (path.StartsWith("/news/", StringComparison.Ordinal) && _design != null && News.Read(_design(), path) is { } page)
                await Send(context, new MemoryStream(Encoding.UTF8.GetBytes(page)), "text/plain; charset=utf-8");
            else if (name == _manifestName)
                await Send(context, new MemoryStream(_manifest), "application/octet-stream");
            else if (_files.TryGetValue(name, out string? file) && File.Exists(file))
                await Send(context, File.OpenRead(file), "application/octet-stream");
            else // by "Gone" the client knows that its manifest is another build's
                response.StatusCode = (int)(name.EndsWith(".manifest", StringComparison.Ordinal) ? HttpStatusCode.Gone : HttpStatusCode.NotFound);
        }
        catch (Exception error) when (error is IOException or HttpListenerException or ObjectDisposedException)
        {
            response.Abort(); // the client has gone, or the server closes
        }
        catch (Exception error)
        {
            Log.Error(error, $"The content server could not answer {context.Request.RawUrl}");
            response.Abort();
        }
    }

    private static async Task Send(HttpListenerContext context, Stream content, string type)
    {
        await using (content)
        {
            HttpListenerResponse response = context.Response;
            long size = content.Length, first = 0, last = size - 1;
            if (context.Request.Headers["Range"] is { } header && RangeHeaderValue.TryParse(header, out RangeHeaderValue? asked) && asked is { Unit: "bytes", Ranges.Count: 1 })
            {
                RangeItemHeaderValue range = asked.Ranges.Single();
                first = range.From ?? Math.Max(0, size - range.To!.Value);
                last = range.From == null ? last : Math.Min(last, range.To ?? last);
                if (first > last)
                {
                    response.StatusCode = (int)HttpStatusCode.RequestedRangeNotSatisfiable;
                    response.AddHeader("Content-Range", string.Create(CultureInfo.InvariantCulture, $"bytes */{size}"));
                    return;
                }

                response.StatusCode = (int)HttpStatusCode.PartialContent;
                response.AddHeader("Content-Range", string.Create(CultureInfo.InvariantCulture, $"bytes {first}-{last}/{size}"));
            }

            response.ContentType = type;
            response.AddHeader("Accept-Ranges", "bytes");
            response.ContentLength64 = last - first + 1;
            if (context.Request.HttpMethod == "HEAD")
                return;
            content.Position = first;
            byte[] buffer = new byte[64 << 10];
            for (long left = last - first + 1; left > 0;)
            {
                int count = await content.ReadAsync(buffer.AsMemory(0, (int)Math.Min(left, buffer.Length)));
                if (count == 0)
                    throw new EndOfStreamException();
                await response.OutputStream.WriteAsync(buffer.AsMemory(0, count));
                left -= count;
            }
        }
    }
}
