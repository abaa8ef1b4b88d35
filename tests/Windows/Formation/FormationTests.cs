using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Formation;

public sealed class FormationTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public FormationTests()
    {
        _game.SignIn();
        GameData.SetData(ZDefine.KEY_GAME_STAGE_ID, 20000101L);
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(UIFormationAutoWindow.AutoType.Balance)]
    [InlineData(UIFormationAutoWindow.AutoType.Defence)]
    [InlineData(UIFormationAutoWindow.AutoType.Attack)]
    public void A_new_player_gets_a_whole_fleet_at_once_and_keeps_it(UIFormationAutoWindow.AutoType plan)
    {
        UIFormationWindow window = _game.Open<UIFormationWindow>();
        _game.Do(() => window.FormationAutoTypeSelected(plan));
        Assert.True(window.CheckFormationValid());
        Assert.True(_game.Run(window.MayLeave));

        ZFleetData saved = ZUtility.GetFleetData(Networking.EFleetType.EFleetType_FleetMain, 0)!;
        long[] flying = [saved.LeaderAircraft, .. saved.AircraftsList.Where(aircraft => aircraft != 0)];
        Assert.Equal(3, flying.Distinct().Count()); // all that a new player has, each once
        Assert.Equal(saved.AircraftsList.Select(aircraft => aircraft != 0), saved.PilotList.Select(pilot => pilot != 0));
        Assert.Empty(_game.Errors);
    }
}
