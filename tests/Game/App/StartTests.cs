/*
 * Runs the program's own start on the packed content and follows it to a state that can be
 * checked. `Start` sets the device's folders, loads the first scene, begins to count finished
 * starts and calls `Main`; after that the world is run until a condition holds. One test restarts
 * the running game, the other damages a bundle and mends it while the notice about it is showing.
 */
using Zentor.Game.App;
using Zentor.Game.Windows;

namespace Zentor.Game.Tests;

/// <summary>The real start with the real content, only without a window.</summary>
public sealed class StartTests : IDisposable
{
    private readonly World _world = new(bare: true);
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    private int _ready;

    /// <summary>
    /// The bundles are unloaded before the folder that may hold them goes. Deleting the folder
    /// removes the links in it, not the content they point to.
    /// </summary>
    public void Dispose()
    {
        _world.Dispose();
        AssetBundleLoader.UnloadAll(true);
        Directory.Delete(_folder, recursive: true);
    }

    private void Start(string package)
    {
        Device.PackageFolder = package;
        Device.DataFolder = _folder;
        Program.LoadFirstScene();
        // Registered ahead of `Main`, so that the first start is counted as well.
        GameEventManager.RegisterEvent(EGameEvent.SYSTEM_INITIALIZED, _ => _ready++);
        Program.Main();
    }

    /// <summary>
    /// The count must match exactly: waiting for a number already passed would not end.
    /// </summary>
    private void WaitForStart(int number) => _world.Run(Wait.Until(() => _ready == number && !ModuleManager.Instance!.Loading));

    [Fact]
    public void The_game_comes_up_and_comes_up_again()
    {
        Start(ContentFolder.Find());
        _world.Step(2);
        ModuleCoordinator coordinator = Scenes.FindComponent<ModuleCoordinator>()!;
        Assert.True(coordinator.IsSplashScreenShowing);
        WaitForStart(1);
        Assert.True(coordinator.modulesViewport.Exists());
        Assert.NotEqual("810001001", Texts.Get(810001001));

        ModuleManager.Instance!.Restart();
        WaitForStart(2);
        // The restart must replace the panel; a second one would mean that the old one was left
        // behind.
        Assert.Equal(1, coordinator.Object.Children.Count(child => child.Get<ZModulePanel>() != null));
        Assert.Empty(_world.Errors);
    }

    [Theory]
    [InlineData("default")] // the design data with all texts
    [InlineData("mod")] // the templates
    public void Damaged_content_is_told_and_can_be_mended_meanwhile(string name)
    {
        string package = Path.Combine(_folder, "package"), assets = Path.Combine(package, "assets");
        Directory.CreateDirectory(assets);
        // Mirrors the content with links, which spares copying it. Only `assets` exists as a
        // subfolder here, so content in any other would need its folder made first.
        foreach (string file in Directory.EnumerateFiles(ContentFolder.Find(), "*", SearchOption.AllDirectories))
            File.CreateSymbolicLink(file.Replace(ContentFolder.Find(), package), file);
        Device.PackageFolder = package;
        string bundle = Path.Combine(assets, BundleManifestUtility.PackageManifest!.Bundles[name].Hash),
            whole = File.ResolveLinkTarget(bundle, true)!.FullName;
        // The link has to go before the text is written. Writing through it would damage the real
        // content, whose path was therefore read beforehand.
        File.Delete(bundle);
        File.WriteAllText(bundle, "damaged");

        Start(package);
        _world.Run(Wait.Until(() => Scenes.FindComponent<StartNotice>() != null));
        Assert.NotNull(HeadlessGame.FindText("The game's files are damaged."));
        File.Copy(whole, bundle, overwrite: true);
        Scenes.FindComponent<StartNotice>()!.TryAgain();
        _world.Run(Wait.Until(() => Scenes.FindComponent<ZLoginModule>() != null));
        Assert.False(Scenes.FindComponent<StartNotice>().Exists());
        Assert.Contains(_world.Errors, error => error.Contains("AssetBundleLoaderException: The content has no"));
    }
}
