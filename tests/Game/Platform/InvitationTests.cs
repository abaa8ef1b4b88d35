/*
 * Checks the invitation links of QVFirebase: how they are built, which ones are accepted and how
 * they are shortened. Acceptance is seen by counting OnInvitationLinkEvent. For shortening, a
 * listener on the loopback address plays the web service: Answer takes one connection, sends the
 * prepared reply and returns the request it read, so the test can check both directions.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Zentor.Game.Platform;

namespace Zentor.Game.Tests;

public sealed class InvitationTests : IDisposable
{
    private readonly World _world = new();
    private readonly QVFirebase _links = new()
    {
        Settings = new InvitationConfiguration
        {
            invitationHost = "invite.example", firebaseAppDomain = "https://go.example",
            androidPackegeName = "a", iosBundleId = "b", iosAppStoreId = "1",
            socialMediaImageUrl = "https://example/picture", hashPrefix = "12345678", hashSuffix = "1234567890",
        },
    };

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Only_invitations_that_the_game_made_are_taken()
    {
        int taken = 0;
        _links.OnInvitationLinkEvent += () => taken++;
        // The invitation itself is the escaped "link" parameter of the long address, so the text
        // up to the next & is cut out and unescaped.
        string made = Uri.UnescapeDataString(_links.GetInvitationUri(123, QVFirebase.InviteMethodType.LINE)
            .Split("link=")[1].Split('&')[0]);
        Assert.StartsWith("https://invite.example/?iv_123_sp_line_ts_", made);

        _links.OnDynamicLink(new Uri(made));
        Assert.Equal(1, taken);
        // Each variant spoils one thing: the number, the scheme, the host, the end from "_v_" on,
        // or the length by one extra character. None may raise the event, and none may throw.
        foreach (string wrong in new[]
        {
            made.Replace("iv_123", "iv_124"), made.Replace("https", "http"), made.Replace("invite", "other"),
            made.Split("_v_")[0], made + "0",
        })
        {
            _links.OnDynamicLink(new Uri(wrong));
        }

        Assert.Equal(1, taken);

        // Without settings the result is an empty text, not an exception or half an address.
        _links.Settings = new InvitationConfiguration();
        Assert.Empty(_links.GetInvitationUri(123, QVFirebase.InviteMethodType.LINE));
    }

    /// <summary>
    /// Only a success that carries a shortLink gives the short address. A 200 without one and a 500
    /// both fall back to the long address.
    /// </summary>
    [Theory]
    [InlineData(200, """{"shortLink": "https://s.example/x", "previewLink": ""}""", "https://s.example/x")]
    [InlineData(200, "{}", "https://go.example/?link=")]
    [InlineData(500, "", "https://go.example/?link=")]
    public void An_invitation_is_made_short_where_that_can_be_had(int status, string answer, string expected)
    {
        // Port 0 lets the system pick a free port. The listener has to be started before
        // LocalEndpoint is read below, as only then does it hold the real port.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // Runs beside the test, because the shortening below can't finish until somebody has
        // answered it.
        Task<string> asked = Task.Run(() => Answer(server, status, answer));

        _links.Settings.firebaseApiKey = "key";
        _links.Settings.shortLinkService = $"http://{server.LocalEndpoint}";
        _world.Run(_links.GetShortInvitationUri(123, QVFirebase.InviteMethodType.LINE));
        Assert.StartsWith(expected, _links.shortLink);
        Assert.Matches(
            """^POST /v1/shortLinks\?key=key application/json \{"longDynamicLink":"https://go.example/.*,"suffix":\{"option":"UNGUESSABLE"\}\}$""",
            _world.Run(asked));
    }

    /// <returns>The request: its first line, its kind and its body.</returns>
    private static async Task<string> Answer(TcpListener server, int status, string answer)
    {
        using TcpClient client = await server.AcceptTcpClientAsync();
        using var reader = new StreamReader(client.GetStream(), leaveOpen: true);
        string request = (await reader.ReadLineAsync())!.Replace(" HTTP/1.1", "");
        int length = 0;
        // An empty line ends the headers, and a closed connection ends the loop too. Only
        // "Content-Type:" is cut off, so the space after it stays and separates the kind from the
        // request line.
        while (await reader.ReadLineAsync() is { Length: > 0 } header)
        {
            if (header.StartsWith("Content-Type: ", StringComparison.Ordinal))
                request += header["Content-Type:".Length..];
            if (header.StartsWith("Content-Length: ", StringComparison.Ordinal))
                length = int.Parse(header["Content-Length: ".Length..]);
        }

        // Content-Length counts bytes and this buffer characters, which is the same only as long
        // as the body is ASCII.
        char[] body = new char[length];
        await reader.ReadBlockAsync(body);
        // The length of the answer is taken in characters as well, so the prepared answers have to
        // be ASCII.
        await client.GetStream().WriteAsync(
            Encoding.UTF8.GetBytes($"HTTP/1.1 {status} Any\r\nConnection: close\r\nContent-Length: {answer.Length}\r\n\r\n{answer}"));
        return $"{request} {new string(body)}";
    }
}
