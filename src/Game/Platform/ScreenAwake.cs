using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>
/// Keeps the screen on until it is disposed of, on Linux desktops. The session drops the request when the connection ends, also after a
/// crash. On other systems it does nothing.
/// </summary>
public sealed class ScreenAwake : IDisposable
{
    private const string Service = "org.freedesktop.ScreenSaver", Bus = "org.freedesktop.DBus";

    private readonly Socket _line = new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);

    /// <param name="why">Reason, which some desktops show.</param>
    /// <param name="address">Address of the session bus; null for the one in the environment variable.</param>
    public ScreenAwake(string why, string? address = null)
    {
        if (OperatingSystem.IsLinux())
            Ask(address ?? Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") ?? "", why).Forget();
    }

    public void Dispose() => _line.Dispose();

    /// <summary>The first local socket of a list like "unix:path=/run/user/1000/bus,guid=1f…;tcp:…".</summary>
    private static UnixDomainSocketEndPoint? Find(string addresses)
    {
        foreach (string part in addresses.Split(';')
            .Where(one => one.StartsWith("unix:", StringComparison.Ordinal)).SelectMany(one => one[5..].Split(',')))
        {
            if (part.StartsWith("path=", StringComparison.Ordinal))
                return new UnixDomainSocketEndPoint(Uri.UnescapeDataString(part[5..]));
            if (part.StartsWith("abstract=", StringComparison.Ordinal))
                return new UnixDomainSocketEndPoint("\0" + Uri.UnescapeDataString(part[9..]));
        }

        return null;
    }

    private async Task Ask(string address, string why)
    {
        try
        {
            if (Find(address) is not { } place)
                return;
            await _line.ConnectAsync(place);
            // Without a name, because the system tells the bus which user is asking.
            await _line.SendAsync("\0AUTH EXTERNAL\r\nDATA\r\n"u8.ToArray());
            string answer = "";
            byte[] bytes = new byte[256];
            while (!answer.Contains("OK "))
            {
                int count = await _line.ReceiveAsync(bytes);
                if (count == 0 || answer.Contains("REJECTED"))
                    return;
                answer += Encoding.ASCII.GetString(bytes, 0, count);
            }

            await _line.SendAsync("BEGIN\r\n"u8.ToArray());
            await _line.SendAsync(Call(1, Bus, "/org/freedesktop/DBus", Bus, "Hello"));
            await _line.SendAsync(Call(2, Service, "/org/freedesktop/ScreenSaver", Service, "Inhibit", "Zentor", why));
            while (await _line.ReceiveAsync(bytes) > 0)
            {
                // The messages aren't needed, but they must be read, or the bus would have to wait.
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or ArgumentException)
        {
            Log.Info($"The screen may sleep: {error.Message}");
        }
    }

    /// <summary>A method call in the bus's binary format: header, receiver, and texts as arguments.</summary>
    private static byte[] Call(uint number, string to, string path, string kind, string method, params string[] values)
    {
        List<byte> body = [], call = [(byte)'l', 1, 0, 1];
        foreach (string value in values)
            Text(body, value);
        Number(call, (uint)body.Count);
        Number(call, number);
        Number(call, 0); // length of the fields, filled in below
        int start = call.Count;
        Field(1, "o", path);
        Field(2, "s", kind);
        Field(3, "s", method);
        Field(6, "s", to);
        if (values.Length > 0)
        {
            Fill(call, 8);
            call.AddRange([8, 1, (byte)'g', 0]);
            Short(call, new string('s', values.Length));
        }

        byte[] length = new byte[4];
        BinaryPrimitives.WriteUInt32LittleEndian(length, (uint)(call.Count - start));
        for (int i = 0; i < length.Length; i++)
            call[start - length.Length + i] = length[i];
        Fill(call, 8);
        return [.. call, .. body];

        void Field(byte code, string type, string value)
        {
            Fill(call, 8);
            call.Add(code);
            Short(call, type);
            Text(call, value);
        }
    }

    private static void Fill(List<byte> bytes, int step)
    {
        while (bytes.Count % step != 0)
            bytes.Add(0);
    }

    private static void Number(List<byte> bytes, uint number)
    {
        Span<byte> four = stackalloc byte[4];
        BinaryPrimitives.WriteUInt32LittleEndian(four, number);
        bytes.AddRange(four);
    }

    private static void Text(List<byte> bytes, string text)
    {
        byte[] letters = Encoding.UTF8.GetBytes(text);
        Fill(bytes, 4);
        Number(bytes, (uint)letters.Length);
        bytes.AddRange(letters);
        bytes.Add(0);
    }

    private static void Short(List<byte> bytes, string text)
    {
        bytes.Add((byte)text.Length);
        bytes.AddRange(Encoding.ASCII.GetBytes(text));
        bytes.Add(0);
    }
}
