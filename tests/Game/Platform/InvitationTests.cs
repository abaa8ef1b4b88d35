using Zentor.Game.Platform;

namespace Zentor.Game.Tests;

public sealed class InvitationTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Only_invitations_that_the_game_made_are_taken()
    {
        var links = new QVFirebase
        {
            Settings = new InvitationConfiguration
            {
                invitationHost = "invite.example", firebaseAppDomain = "https://go.example", androidPackegeName = "a", iosBundleId = "b", iosAppStoreId = "1",
                socialMediaImageUrl = "https://example/picture", hashPrefix = "12345678", hashSuffix = "1234567890",
            },
        };
        int taken = 0;
        links.OnInvitationLinkEvent += () => taken++;
        string made = Uri.UnescapeDataString(links.GetInvitationUri(123, QVFirebase.InviteMethodType.LINE).Split("link=")[1].Split('&')[0]);
        Assert.StartsWith("https://invite.example/?iv_123_sp_line_ts_", made);

        links.OnDynamicLink(new Uri(made));
        Assert.Equal(1, taken);
        foreach (string wrong in new[] { made.Replace("iv_123", "iv_124"), made.Replace("https", "http"), made.Replace("invite", "other"), made.Split("_v_")[0], made + "0" })
            links.OnDynamicLink(new Uri(wrong));
        Assert.Equal(1, taken);

        links.Settings = new InvitationConfiguration();
        Assert.Empty(links.GetInvitationUri(123, QVFirebase.InviteMethodType.LINE));
    }
}
