/*
 * Checks that DesktopWatch.IsCut sees the end of the desktop's side of a Unix socket. The test
 * plays both sides: it listens as the desktop, connects as the game and then closes the accepted
 * connection. On other systems than Linux it returns at once and passes.
 */
using System.Net.Sockets;
using Zentor.Engine.Desktop;

namespace Zentor.Engine.Tests;

public sealed class DesktopWatchTests
{
    [Fact]
    public void A_desktop_that_has_ended_is_noticed_also_with_its_last_words_unread()
    {
        if (!OperatingSystem.IsLinux())
            return;
        string name = Path.Combine(Directory.CreateTempSubdirectory("zentor-desktop-").FullName, "socket");
        using var desktop = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        desktop.Bind(new UnixDomainSocketEndPoint(name));
        desktop.Listen();
        using var game = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        game.Connect(new UnixDomainSocketEndPoint(name));
        using Socket connection = desktop.Accept();
        // This byte is left unread. After the close it still waits in the game's socket, so a
        // plain read would yield data and not the end.
        connection.Send([1]);
        Assert.False(DesktopWatch.IsCut((int)game.Handle));

        connection.Dispose();
        Assert.True(DesktopWatch.IsCut((int)game.Handle));
        Directory.Delete(Path.GetDirectoryName(name)!, recursive: true);
    }
}
