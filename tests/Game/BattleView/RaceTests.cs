using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Networking;

namespace Zentor.Game.Tests.BattleView;

public sealed class RaceTests
{
    private const long Arena = 20100121;

    [Fact]
    public void Who_overtakes_climbs_and_a_damaged_trace_keeps_nobody_on_the_ground()
    {
        ZReplay ahead = new() { DataList = [new(0, ZReplay.ValueKeys.Mileage, 10), new(10_000, ZReplay.ValueKeys.Mileage, 5)] };
        using var battle = new BattleScene(Arena, before: () => GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO, new List<SPVPGameData>
        {
            new(1, "Rubbish", 0, 0, "no trace at all"),
            new(2, "Ahead", 0, 0, ahead.ToBase64String()),
        }));
        Assert.Equal(["Ahead", "", "Rubbish"], Standings());

        battle.Game.Do(battle.Scene.PauseImmediate);
        Assert.False(battle.Scene.IsPause); // rivals don't wait

        battle.World.Recorder!.SetValue(ZReplay.ValueKeys.Phase, ZReplay.ValueKeys.Complete);
        battle.Game.Wait(0.1);
        Assert.Equal(["", "Ahead", "Rubbish"], Standings());
        Assert.Empty(battle.Game.Errors);

        string[] Standings() => [.. battle.Display.Object.AllBelow<ZReplayBehaviour>().OrderBy(row => row.Rank).Select(row => row.Source.Target.PlayerName)];
    }
}
