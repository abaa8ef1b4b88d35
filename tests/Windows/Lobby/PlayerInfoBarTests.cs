/*
 * Signs in once per test and checks what the player info bar does with energy: the sound when it
 * is spent on a flight, and the request for fresh values each minute, which must give way to a
 * clicking player.
 */
namespace Zentor.Windows.Tests.Lobby;

public sealed class PlayerInfoBarTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public PlayerInfoBarTests() => _game.SignIn();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_energy_for_a_flight_is_heard()
    {
        _game.EnterLobby();
        Transform icon = Scenes.FindComponent<UIPlayerInfoBar>()!.Transform;
        _game.Do(new ZentorEvenAPPerformArgs(20, 15, icon, toBattleEffect: true).SendEvent);
        Assert.Contains(HeadlessGame.Sounds, sound => sound.Clip?.Name == "powerup");
    }

    /// <summary>A request takes the next click until its answer is there.</summary>
    [Fact]
    public void Each_minute_the_energy_is_asked_for_as_soon_as_nobody_clicks()
    {
        _game.EnterLobby();
        _game.Run(() => ZLobbyModule.Instance!.OnLoad);
        int updates = 0;
        GameEventManager.RegisterEvent(EGameEvent.PLAYER_INFO_UPDATED, _ => updates++, this);
        UIButton button = _game.Start(() =>
            new Template("Button", """<UIButton size="200 100"><NullGraphic fill="0"/></UIButton>""").Instantiate<UIButton>());
        // Taps about once a second for 65 seconds of game time, so the minute runs out while the
        // player is still clicking.
        for (double end = Time.Now + 65; Time.Now < end; _game.Wait(1))
            _game.Tap(button);
        Assert.Equal(0, updates);
        _game.Wait(3);
        // Three quiet seconds are enough for the request that was held back, and it is made once.
        Assert.Equal(1, updates);
    }
}
