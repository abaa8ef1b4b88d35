/*
 * Plays the session bus for ScreenAwake on a Unix socket and checks that it sends an Inhibit
 * request and closes the line when disposed. The order is strict: the opening is heard up to DATA,
 * the replies go out in one piece, and only then is the request awaited.
 */
using System.Net.Sockets;
using System.Text;
using Zentor.Game.Platform;

namespace Zentor.Game.Tests.Platform;

public sealed class ScreenAwakeTests
{
    [Fact]
    public async Task The_session_hears_the_wish_and_its_end()
    {
        string file = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        using var bus = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        bus.Bind(new UnixDomainSocketEndPoint(file));
        bus.Listen();
        try
        {
            // The first address leads nowhere, so a connection proves that the unix entry after
            // the semicolon was tried and that ",guid=12" was not taken as part of the path.
            var awake = new ScreenAwake("Fetching letters", $"tcp:host=nowhere;unix:path={file},guid=12");
            using Socket line = await bus.AcceptAsync();
            await Hear("DATA\r\n");
            await line.SendAsync("DATA\r\nOK 12\r\n"u8.ToArray());
            Assert.Contains("Inhibit", await Hear("Fetching letters\0"));
            awake.Dispose();
            // Zero bytes mean that the other side has closed the connection; any last message
            // would give a count above zero.
            Assert.Equal(0, await line.ReceiveAsync(new byte[8]));

            async Task<string> Hear(string end)
            {
                string heard = "";
                // A stream may deliver a message in pieces, so pieces are joined until the
                // expected end. A closed line throws with what was heard so far, as the loop would
                // otherwise never end.
                for (byte[] bytes = new byte[1024]; !heard.EndsWith(end, StringComparison.Ordinal);)
                    heard += Encoding.UTF8.GetString(bytes, 0,
                        await line.ReceiveAsync(bytes) is > 0 and var count ? count : throw new EndOfStreamException(heard));
                return heard;
            }
        }
        finally
        {
            File.Delete(file);
        }
    }
}
