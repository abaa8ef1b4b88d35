using System.Net;
using System.Net.Sockets;

namespace Zentor.Core;

/// <summary>
/// Connects to a computer by its name. It often has several addresses, and its server may listen at one of them alone. At the others
/// a firewall leaves callers without any answer.
/// </summary>
public static class Dialer
{
    /// <summary>After this time without an answer the next address is called, too.</summary>
    private static readonly TimeSpan _patience = TimeSpan.FromMilliseconds(200);

    /// <exception cref="SocketException">There is no such computer, or it can't be reached.</exception>
    public static async Task<Socket> ConnectAsync(string host, int port, CancellationToken token)
    {
        IPAddress[] addresses = await Dns.GetHostAddressesAsync(host, token);
        return await ConnectAsync(addresses.OrderBy(one => one.AddressFamily != AddressFamily.InterNetworkV6), port, token);
    }

    /// <summary>Connects to the first of these addresses that answers.</summary>
    public static async Task<Socket> ConnectAsync(IEnumerable<IPAddress> addresses, int port, CancellationToken token)
    {
        using var decided = CancellationTokenSource.CreateLinkedTokenSource(token);
        Task<Socket>[] calls = [.. addresses.Select((address, place) => Call(address, port, place * _patience, decided.Token))];
        Socket? answered = null;
        try
        {
            await foreach (Task<Socket> call in Task.WhenEach(calls))
                if (call.IsCompletedSuccessfully)
                    return answered = call.Result;
            return calls.Length > 0 ? await calls[^1] : throw new SocketException((int)SocketError.AddressNotAvailable);
        }
        finally
        {
            await decided.CancelAsync();
            foreach (Task<Socket> call in calls)
                if (call.IsCompletedSuccessfully && call.Result != answered)
                    call.Result.Dispose();
        }
    }

    private static async Task<Socket> Call(IPAddress address, int port, TimeSpan delay, CancellationToken token)
    {
        await Task.Delay(delay, token);
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true }; // requests are small, and their player waits
        try
        {
            await socket.ConnectAsync(address, port, token);
            token.ThrowIfCancellationRequested();
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
