using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Hangar;

public sealed class AircraftAcquiredTests : IDisposable
{
    private const long Halcyon = 210400, Corvid = 210200;

    private readonly HeadlessGame _game = new();
    private readonly ServerConfiguration _settings;

    public AircraftAcquiredTests()
    {
        _game.SignIn();
        _settings = Configuration.ResolveConfiguration<ServerConfiguration>()!;
        _settings.StoreUrl = "about:game"; // no browser opens it
    }

    public void Dispose()
    {
        _settings.StoreUrl = "";
        _game.Dispose();
    }

    [Fact]
    public void Only_a_fine_aircraft_asks_for_a_word_on_the_games_page_and_only_until_it_was_seen()
    {
        Assert.False(IsAskedAfter(Corvid));
        Assert.True(IsAskedAfter(Halcyon));
        _game.Tap("btnClose"); // not now
        _game.Wait(0.5);

        Assert.True(IsAskedAfter(Halcyon));
        _game.Tap("btnConfirm");
        _game.Run(() => Wait.Until(ZUtility.IsAppStoreOpened));
        _game.Wait(0.5);
        Assert.False(IsAskedAfter(Halcyon));
        Assert.Empty(_game.Errors);
    }

    /// <summary>The show is left in its middle.</summary>
    private bool IsAskedAfter(long aircraft)
    {
        Task seen = _game.Start(() => UIAircraftAcquiredWindow.Show(window => window.Assign(aircraft, ZentorDocument.Instance!.Airplanes[aircraft].Star, true)));
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_AIRCRAFT_ACQUIRED)));
        _game.Wait(1);
        _game.Run(() => _game.Windows.CloseWindow(ZDefine.WINDOW_AIRCRAFT_ACQUIRED));
        _game.Run(() => seen);
        _game.Wait(2);
        return _game.Windows.IsWindowOpened(ZDefine.WINDOW_APP_STORE_CONFIRM);
    }
}
