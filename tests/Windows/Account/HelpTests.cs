namespace Zentor.Windows.Tests;

public sealed class HelpTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public HelpTests() => _game.SignIn();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_picture_book_stands_on_the_shelf_of_the_help()
    {
        string[] all = [.. AssetBundleLoader.LoadAssetBundle("window")!.Instance!.Entries.Select(entry => entry.Name)
            .Where(name => Assets.Find<Template>($"window/{name}")!.RootType == typeof(UIPageGuideBrowserWindow))];
        Assert.Equal(all.Order(), BooksOf(_game.Open<UIOptionHelpWindow>()).Order());
    }

    [Fact]
    public void A_window_explains_itself_with_its_own_book() => Assert.All(
        [
            ("UIHangarAircraftUpgradeWindow", ZDefine.WINDOW_PAGE_GUIDE_BROWSER_AIRPLANE_UPGRADE),
            ("UILeaderTraining", ZDefine.WINDOW_PAGE_GUIDE_BROWSER_PLAYER_UPGRADE),
            ("UIPilotTraining", ZDefine.WINDOW_PAGE_GUIDE_BROWSER_WINGMAN_UPGRADE),
            ("UIBarWindow", ZDefine.WINDOW_PAGE_GUIDE_BROWSER_BAR),
            ("UIPlayerInfoWithoutTitleBar", ZDefine.WINDOW_PAGE_GUIDE_BROWSER_PLAYER_PROFILE),
        ],
        ((string Window, string Book) help) =>
        {
            UIGenericWindow window = _game.Open<UIGenericWindow>(help.Window);
            Assert.Equal([help.Book], BooksOf(window));
            _game.Close(window);
        });

    /// <summary>Taps each help button that can be seen.</summary>
    private List<string> BooksOf(UIGenericWindow window)
    {
        var books = new List<string>();
        foreach (UIHelpShower help in window.Object.AllBelow<UIHelpShower>())
        {
            _game.Wait(1); // a second tap right after the first one doesn't count
            _game.Tap(help);
            _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIPageGuideBrowserWindow));
            UIGenericWindow book = _game.Windows.TopWindow!;
            books.Add(book.WindowName);
            _game.Close(book);
        }

        return books;
    }
}
