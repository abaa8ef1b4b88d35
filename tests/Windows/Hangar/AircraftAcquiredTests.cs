/*
 * Checks when the question that leads to the game's store page opens after the player gains an
 * aircraft. The constructor signs a player in and puts a store address into the resolved
 * configuration; Dispose blanks it before the game goes. One test makes offers through
 * IsAskedAfter, whose answer depends on the calls before it. The other makes a free draw from
 * design rows it has altered.
 */
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Networking;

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
        // IsAskedAfter only looks whether the window is open, so the old one must be gone before
        // the next offer.
        _game.Wait(0.5);

        Assert.True(IsAskedAfter(Halcyon));
        _game.Tap("btnConfirm");
        _game.Run(() => Wait.Until(ZUtility.IsAppStoreOpened));
        _game.Wait(0.5);
        Assert.False(IsAskedAfter(Halcyon));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void All_of_a_draw_is_shown_before_it_asks()
    {
        const long Gifts = 36000003, Row = 1;
        Design.AllDataSheet sheets = ZentorDocument.Instance!;
        Design.GiveType one = new() { ST = new() { ObjList = new() { ID = { Row } } } };
        sheets.GiveScopePro[Row] = new()
        {
            Table = ZUtility.GIVE_SCOPE_AIRCRAFT_CATEGORY, OS = new() { List = { new Design.ObjScope { ID = Halcyon, Prob = 10000 } } },
        };
        // Both entries point to the scope row above, whose only object is Halcyon, so one draw
        // brings the same aircraft twice.
        sheets.Give[Row] = new() { GiveType = { one, one.Clone() } };
        (Design.FreeGacha free, long before) = (sheets.Gacha[Gifts].FreeCycle, sheets.Gacha[Gifts].FreeCycle.GiveID);
        free.GiveID = Row;
        UIMallWindow store = _game.Open<UIMallWindow>();
        _game.Run(() => store.Loading);
        // Started without waiting, because the loop has to close the two aircraft windows while
        // the draw goes on.
        Task draw = _game.Start(() => store.PurchaseGachaItem(Gifts, EGachaType.EGachaType_Free));
        for (int shown = 0; shown < 2; shown++)
        {
            _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_AIRCRAFT_ACQUIRED)));
            _game.Wait(1);
            Assert.False(_game.Windows.IsWindowOpened(ZDefine.WINDOW_APP_STORE_CONFIRM));
            Assert.Equal((shown == 0, shown == 1), (_game.Shows("New"), _game.Shows("Got it!"))); // the second of a kind is no news
            _game.Run(() => _game.Windows.CloseWindow(ZDefine.WINDOW_AIRCRAFT_ACQUIRED));
        }

        _game.Run(() => draw);
        Assert.True(_game.Windows.IsWindowOpened(ZDefine.WINDOW_APP_STORE_CONFIRM));
        Assert.Empty(_game.Errors);
        free.GiveID = before; // the next test reads the same document
    }

    /// <summary>
    /// Corvid is in each offer, so only the other aircraft can make the difference. A question that
    /// opens is left for the caller to answer.
    /// </summary>
    private bool IsAskedAfter(long aircraft)
    {
        _game.Run(() => UIAppStoreConfirmWindow.OfferAfter(Corvid, aircraft));
        _game.Wait(0.5);
        return _game.Windows.IsWindowOpened(ZDefine.WINDOW_APP_STORE_CONFIRM);
    }
}
