/*
 * Checks, by counting cameras, that an Outlook has its view just while its page is active, and
 * makes a new one after the view's scene was unloaded.
 */
namespace Zentor.Game.Tests.Ui;

public sealed class OutlookTests
{
    [Fact]
    public void The_view_stands_while_its_page_is_seen_and_comes_back_when_its_scene_has_gone()
    {
        using var game = new HeadlessGame();
        int before = Count();
        Scene place = Scenes.Create("place");
        Scenes.SetActive(place);
        SceneObject page = new Template("Page", """<Outlook _view="views/store"/>""").Instantiate();
        // Moved out of the active scene, so that unloading that scene leaves the page alive.
        Scenes.MoveTo(page, Scenes.Loaded[0]);
        Assert.Equal(before + 1, Count());
        page.SetActive(false);
        Assert.Equal(before, Count());
        Scenes.Unload(place);
        page.SetActive(true);
        Assert.Equal(before + 1, Count());
        page.Destroy();
        game.Step();
        Assert.Equal(before, Count());
    }

    private static int Count() => Scenes.Loaded.SelectMany(scene => scene.Roots).Sum(root => root.AllBelow<Camera>().Count);
}
