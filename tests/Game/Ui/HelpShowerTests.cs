using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.Ui;

public sealed class HelpShowerTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly List<string> _guides = [];

    /// <summary>
    /// The tutorial counts as finished here, since guides don't start by themselves during it.
    /// </summary>
    public HelpShowerTests() =>
        ZClient.Account = new Account { ID = new CoreID(Account.Category, 1), Tutorial_Steps = ZDefine.GUIDE_FINISHED_STEP };

    public void Dispose()
    {
        UIHelpShower.RunGuide = null;
        ZClient.Account = null;
        _game.Dispose();
    }

    [Fact]
    public void A_page_explains_itself_the_first_time_and_then_when_asked()
    {
        UIHelpShower help = Make();
        _game.Open<UISampleWindow>();
        Assert.False(help.IsAutoShowGuideDone()); // there is no code to run the guide yet

        UIHelpShower.RunGuide = name =>
        {
            _guides.Add(name);
            return Task.CompletedTask;
        };
        Make(); // its window is open already
        Assert.Equal(["Base"], _guides);
        Make();
        // The first showing counts for all pages with this guide name, so neither a new page nor
        // the old one repeats it.
        _game.Run(help.TryAutoShowGuide);
        Assert.Equal(["Base"], _guides);

        // Asking for the guide plays it again although it has been shown, but two requests in a
        // row play it once.
        _game.Run(help.Show);
        _game.Run(help.Show); // a double tap
        Assert.Equal(["Base", "Base"], _guides);
    }

    [Fact]
    public void What_another_guide_has_kept_a_page_from_explaining_is_explained_at_the_next_visit()
    {
        UIHelpShower.RunGuide = name =>
        {
            _guides.Add(name);
            return Task.CompletedTask;
        };
        Make();
        // While this lock is held the guide is skipped and not marked as shown, which leaves it
        // for the next opening.
        ZMonitor.Lockable other = _game.Start(() => ZMonitor.TryEnter(ZDefine.LOCKER_KEY_PLAY_GUIDE));
        _game.Close(_game.Open<UISampleWindow>());
        Assert.Empty(_guides);
        _game.Do(other.Dispose);
        _game.Open<UISampleWindow>();
        Assert.Equal(["Base"], _guides);
    }

    [Fact]
    public void A_page_explains_itself_after_the_lobbys_news()
    {
        UIHelpShower.RunGuide = name =>
        {
            _guides.Add(name);
            return Task.CompletedTask;
        };
        Make();
        // Unlike the lock for a playing guide, this one only delays: once it is released, the
        // guide starts in the window that is still open.
        ZMonitor.Lockable news = _game.Start(() => ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT));
        _game.Open<UISampleWindow>();
        _game.Wait(1);
        Assert.Empty(_guides);
        _game.Do(news.Dispose);
        _game.Step(2);
        Assert.Equal(["Base"], _guides);
    }

    [Fact]
    public void Nobody_is_disturbed_during_the_tutorial()
    {
        ZClient.Account!.Tutorial_Steps = 10;
        // Any attempt to run a guide would throw, and so couldn't go unnoticed.
        UIHelpShower.RunGuide = name => throw new InvalidOperationException(name);
        UIHelpShower help = Make();
        _game.Open<UISampleWindow>();
        _game.Run(help.TryAutoShowGuide);
        Assert.False(help.IsAutoShowGuideDone() || help.TryAutoShowWindow());
        Assert.Empty(_game.Errors);
    }

    private UIHelpShower Make()
    {
        UIHelpShower made = _game.Start(() => new Template("Help",
            """<UIHelpShower _guideName="Base" _autoShowOpenedWindowName="UISampleWindow"/>""").Instantiate<UIHelpShower>());
        // Gives the new page time to try its guide, as some tests check _guides right after Make.
        _game.Step(2);
        return made;
    }
}
