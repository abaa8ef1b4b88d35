using System.Net;
using System.Net.Sockets;

namespace Zentor.Core;

/// <summary>
/// Connects to a computer by its name. It often has several addresses, and its server may listen at one of them alone. At the others
/// a firewall leaves callers without any answer.
/// </summary>
public static class Dialer
{
    /// <summary>After this time without an answer the next address is called, too; after a refusal at once.</summary>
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
        var calls = new List<Task<Socket>>();
        Socket? answered = null;
        try
        {
            foreach (IPAddress address in addresses)
            {
                calls.Add(Call(address, port, decided.Token));
                await Task.WhenAny(calls[^1], Task.Delay(_patience, decided.Token));
                if (calls.Exists(static call => call.IsCompletedSuccessfully))
                    break;
            }

            await foreach (Task<Socket> call in Task.WhenEach(calls))
                if (call.IsCompletedSuccessfully)
                    return answered = call.Result;
            return calls.Count > 0 ? await calls[^1] : throw new SocketException((int)SocketError.AddressNotAvailable);
        }
        finally
        {
            await decided.CancelAsync();
            foreach (Task<Socket> call in calls)
                if (call.IsCompletedSuccessfully && call.Result != answered)
                    call.Result.Dispose();
        }
    }

    /// <summary>True for a connection to this machine itself, by any of its addresses. Programs trust whoever calls from here.</summary>
    public static bool LeadsHere(Socket socket)
    {
        if (socket.RemoteEndPoint is not IPEndPoint there)
            return false;
        try
        {
            // Only a machine's own addresses can be bound. Asking for their list can take seconds on Windows, and fails under Wine.
            using var trial = new Socket(there.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
            trial.Bind(new IPEndPoint(there.Address, 0));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    private static async Task<Socket> Call(IPAddress address, int port, CancellationToken token)
    {
        // Requests are small, and their player waits.
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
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
