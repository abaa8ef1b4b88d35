/*
 * Times one shop request from a client to a server listener on this machine and back. Setup starts
 * the listener with a dispatcher that serves each connection, points a channel at the listener's
 * address and connects it, so that the benchmark measures the request alone.
 */
using BenchmarkDotNet.Attributes;
using Zentor.Networking;

namespace Zentor.Benchmarks;

/// <summary>A small request and its answer between client and server on this machine: within a millisecond at the median.</summary>
[MemoryDiagnoser]
public class RoundTripBenchmarks
{
    private ServerListener _server = null!;
    private Channel _channel = null!;
    private ZentorClient _client = null!;

    [GlobalSetup]
    public async Task Setup()
    {
        var dispatcher = new RequestDispatcher<object>([], code => new NetResult(code, 0, "", 1), (_, _) => null, _ => RESULT.SUCCEED);
        _server = new ServerListener(new CoreObjectManager(), (connection, token) => dispatcher.ServeAsync(this, connection, token));
        _channel = new Channel(_server.Address, new CoreObjectManager());
        _client = new ZentorClient(_channel);
        await _channel.ConnectAsync(TimeSpan.FromSeconds(5), TimeSpan.FromSeconds(5));
    }

    [GlobalCleanup]
    public async Task Cleanup()
    {
        // The client's side is closed first, then the server it was connected to.
        _client.Dispose();
        _channel.Dispose();
        await _server.DisposeAsync();
    }

    [Benchmark]
    public Task<NetBuyShopItemAck> Request() => _client.BuyShopItem(new NetBuyShopItem(new NetHeader(103, 0, ""), 1, 2, 3));
}
