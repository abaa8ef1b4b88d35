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
}
