using System.Security.Cryptography;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Rules;
using Zentor.Networking;
using Zentor.Server.Content;

namespace Zentor.Game.Tests.Windows;

/// <summary>With any file missing on the way to the lobby, the player gets a message and can go on.</summary>
public sealed class StartFailureTests
{
    private const string Guest = "Sign In as Guest", Ready = "Click to start", Lobby = "Frontline fighter";

    [Theory]
    [InlineData("tcp://127.0.0.1:1")]
    [InlineData("nonsense")]
    public void A_login_server_that_cannot_be_reached_is_tried_again(string address)
    {
        using var game = new StartedGame();
        StartedGame.Hosts.LoginUrl = address;
        game.Tap(Guest);
        game.WaitFor("The server can't be reached.");
        StartedGame.Hosts.LoginUrl = game.LoginAddress;
        game.Tap("OK");
        game.Tap(Ready);
        game.WaitFor(Lobby);
    }

    [Fact]
    public void Who_has_signed_out_of_another_server_is_not_asked_how_to_sign_in_to_this_one()
    {
        using var game = new StartedGame(() => SaveManager.SetString(ZDefine.KEY_NETWORK_RCODE, "known"));
        game.WaitFor(Ready);
    }

    [Theory]
    [InlineData(false, "Press OK to begin anew.")]
    [InlineData(true, "none of your progress is lost.")]
    public void Damaged_preferences_are_told_of_once(bool isMended, string expected)
    {
        using var game = new StartedGame(() => SaveManager.Store.Damage = new PreferencesDamage("", isMended));
        game.WaitFor(expected);
        game.Tap("OK");
        game.WaitFor(Guest);
        game.Do(ZUtility.RestartGame);
        game.WaitFor(() => HeadlessGame.FindText(Guest) == null);
        game.WaitFor(Guest);
    }

    [Fact]
    public void Without_its_content_server_the_title_takes_the_next_tap()
    {
        using var game = new StartedGame();
        BundleManifest other = BundleManifestUtility.PackageManifest!.Clone();
        other.BuildGUID = "later";
        using var updated = new ContentServer(other, AssetBundleLoader.PackageCachePath);
        game.Tap(Guest);
        foreach ((string address, string expected) in new[]
        {
            ("http://127.0.0.1:1", "The server can't be reached."),
            (updated.Address, "The server has another version of the game."),
        })
        {
            StartedGame.Hosts.BundleUrl = address;
            game.Tap(Ready);
            game.WaitFor(expected);
            game.Tap("OK");
        }

        StartedGame.Hosts.BundleUrl = game.Content.Address;
        game.Tap(Ready);
        game.WaitFor(Lobby);
    }

    [Theory]
    [InlineData("aircraft")]
    [InlineData("paint")]
    [InlineData("pilot")]
    [InlineData("equipment")]
    public void Who_owns_what_only_a_later_version_knows_is_told_so_at_the_title(string what)
    {
        const long Later = 1;
        using var game = new StartedGame(rules: design =>
        {
            design.Airplanes[Later] = design.Airplanes.First().Value;
            design.AirplaneSkins[Later] = design.AirplaneSkins.First().Value;
            design.Wingmen[Later] = design.Wingmen.First().Value;
            design.SpecialEquipments[Later] = design.SpecialEquipments.First().Value;
        });
        game.Tap(Guest);
        game.WaitFor(Ready);
        game.Patron.Look(1, player =>
        {
            AirplaneEntity aircraft = player.Find<AirplaneEntity>(player.Account.AirplaneBackpack![0].ID)!;
            return what switch
            {
                "aircraft" => aircraft.Template = Later,
                "paint" => aircraft.Skin = Later,
                "pilot" => player.Find<WingmanEntity>(player.Account.WingmanBackpack![0].ID)!.Template = Later,
                _ => player.Find<SpecialEquipmentEntity>(player.Account.SpEquipBackpack![0].ID)!.Template = Later,
            };
        });
        game.Tap(Ready);
        game.WaitFor("The server has another version of the game.");
        game.Tap("OK");
        game.WaitFor(Ready);
    }

    [Fact]
    public void After_a_module_that_does_not_load_the_player_comes_in_again()
    {
        using var game = new StartedGame();
        game.EnterLobby();
        game.Do(() => ModuleManager.Instance!.LoadModule("Nowhere"));
        game.WaitFor(() => Scenes.FindComponent<StartNotice>().Exists());
        game.Do(Scenes.FindComponent<StartNotice>()!.TryAgain);
        game.Tap(Ready);
        game.WaitFor(Lobby);
    }

    [Fact]
    public void A_disk_that_takes_nothing_is_named_as_the_cause()
    {
        using var game = new StartedGame();
        game.Tap(Guest);
        game.WaitFor(Ready);
        string file = Path.Combine(game.Folder, "file");
        File.WriteAllText(file, "");
        Device.DataFolder = file; // no folder can be made there
        game.Tap(Ready);
        game.WaitFor("The game can't save anything.");
        Device.DataFolder = game.Folder;
        game.Tap("OK");
        game.Tap(Ready);
        game.WaitFor(Lobby);
    }

    [Fact]
    public void New_content_comes_in_pieces_and_is_there_after_the_restart()
    {
        string assets = Directory.CreateTempSubdirectory("zentor-test-").FullName;
        Device.PackageFolder = ContentFolder.Find();
        BundleManifest offered = BundleManifestUtility.PackageManifest!.Clone();
        offered.Bundles["season"] = Make(assets, "season", 3 << 20);
        using (var game = new StartedGame(offered, assets))
        using (var line = new BreakingProxy(game.Content.Address) { Left = 1 << 20 })
        {
            StartedGame.Hosts.BundleUrl = line.Address;
            game.Tap(Guest);
            game.Tap(Ready);
            game.WaitFor("3.00 MB are ready to download.");
            game.Tap("OK");
            game.WaitFor("The download stopped.");
            Assert.True(Scenes.FindComponent<ZWorldBehaviour>() is { World: not null, IsFreezed: true },
                "the battle beside it doesn't wait");
            line.Left = long.MaxValue;
            game.Tap("OK");
            game.Tap(Ready);
            game.WaitFor(Lobby);
            Assert.Equal("season", ResourceBundle.Load<TextAsset>("season/name")?.Text);
        }

        Directory.Delete(assets, recursive: true);
    }

    /// <summary>A content server offers damaged files with correct sizes.</summary>
    /// <param name="bundle">The damaged bundle; empty for all.</param>
    /// <param name="isBundle">The bundle itself can be opened, but its assets are damaged.</param>
    [Theory]
    [InlineData("", false)]
    [InlineData("", true)]
    [InlineData("shared", true)]
    public void Rubbish_from_a_content_server_is_told_of_and_left(string bundle, bool isBundle)
    {
        using (var game = new StartedGame())
        {
            game.WaitFor(Guest);
            Download(bundle, isBundle);
            game.Do(ZUtility.RestartGame);
            game.WaitFor(() => Scenes.FindComponent<StartNotice>().Exists());
            game.Play(1);
            game.Do(Scenes.FindComponent<StartNotice>()!.TryAgain);
            game.WaitFor(Guest);
        }

        using var next = new StartedGame(() => Download(bundle, isBundle)); // the next start with these files must work, too
        next.WaitFor(() => Scenes.FindComponent<StartNotice>().Exists() || HeadlessGame.FindText(Guest) != null);
        if (Scenes.FindComponent<StartNotice>() is { } notice)
            next.Do(notice.TryAgain);
        next.WaitFor(Guest);
    }

    private static void Download(string which, bool isBundle)
    {
        BundleManifest manifest = BundleManifestUtility.PackageManifest!.Clone();
        Directory.CreateDirectory(AssetBundleLoader.CachePath);
        foreach ((string name, BundleDetails details) in manifest.Bundles.Where(one => which.Length == 0 || one.Key == which))
        {
            byte[] bytes = new byte[500];
            new Random(1).NextBytes(bytes);
            if (isBundle)
            {
                using Bundle whole = Bundle.Open(Path.Combine(AssetBundleLoader.PackageCachePath, details.Hash))!;
                using var stream = new MemoryStream();
                BundleWriter.Write(stream, name, whole.Entries.Select(entry => (entry.Kind, entry.Name, bytes)));
                bytes = stream.ToArray();
            }

            byte[] hash = SHA256.HashData(bytes);
            details.Hash = Convert.ToHexStringLower(hash)[..32];
            details.CheckCode = Convert.ToBase64String(hash);
            details.SizeBytes = (uint)bytes.Length;
            File.WriteAllBytes(Path.Combine(AssetBundleLoader.CachePath, details.Hash), bytes);
        }

        BundleManifestUtility.SaveCache(manifest);
    }

    private static BundleDetails Make(string folder, string name, int size)
    {
        var noise = new byte[size];
        new Random(1).NextBytes(noise);
        using var stream = new MemoryStream();
        BundleWriter.Write(stream, name, [("text", "name", System.Text.Encoding.UTF8.GetBytes(name)), ("text", "noise", noise)]);
        byte[] bytes = stream.ToArray(), hash = SHA256.HashData(bytes);
        File.WriteAllBytes(Path.Combine(folder, Convert.ToHexStringLower(hash)[..32]), bytes);
        return new BundleDetails
        {
            Hash = Convert.ToHexStringLower(hash)[..32], CheckCode = Convert.ToBase64String(hash), SizeBytes = (uint)bytes.Length,
        };
    }
}
