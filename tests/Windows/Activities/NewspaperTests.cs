using Quorvane.AssetBundles.Protobuf;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Server.Content;

namespace Zentor.Windows.Tests.Activities;

public sealed class NewspaperTests
{
    [Fact]
    public void A_host_who_writes_without_end_is_cut_off()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        var texts = new AllDataSheet { StringTable = { [7] = new LocalizedString { EnUs = "# Supper\n" + new string('x', 1_000_000) } } };
        using var server = new ContentServer(new BundleManifest(), AppContext.BaseDirectory, design: () => texts);
        ServerHostsConfiguration hosts = Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts;
        hosts.AnnounceUrl = $"{server.Address}/news/{{0}}/7";
        try
        {
            game.Run(() => game.Windows.OpenWindow(nameof(UIAnnounceWindow)));
            game.Run(() => Wait.Until(() => game.Shows("Supper")));
            Assert.InRange(game.Windows.TopWindow!.Object.AllBelow<UIText>().Max(text => text.Text.Length), 1_000, 10_000);
        }
        finally
        {
            hosts.AnnounceUrl = "";
        }
    }
}
