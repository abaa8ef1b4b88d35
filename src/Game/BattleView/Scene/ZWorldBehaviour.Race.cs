using Zentor.Battle;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.BattleView;

// The rivals of a race. They repeat recorded flights that can't be stopped, so a race has no pause.
public sealed partial class ZWorldBehaviour
{
    /// <summary>
    /// Key of the game data under which the standings, a list of <see cref="Racer"/>s with the best first, are handed to the result's
    /// window.
    /// </summary>
    public const string StandingsKey = "Game.Race.Standings";

    private static readonly MinMax<float> _madeUpPace = new() { Min = 0.8f, Max = 1 };

    /// <param name="Time">Null for a racer who was shot down or is still flying.</param>
    public sealed record Racer(string Name, long Helmet, bool IsPlayer, bool IsShotDown, TimeSpan? Time);

    private void PrepareRace(ZWorld world)
    {
        ReadReplay(world);
        ZReplay own = world.Recorder!.Replay;
        own.SkinID = ZClient.Account?.ImageIndex ?? 0;
        own.PlayerName = ZClient.Account?.PlayerName ?? "";
        if (MoveBehaviour != null)
            MoveBehaviour.EnablePause = false;
    }

    /// <summary>The final standings. For rivals who still fly, the rest of their recorded flight tells how they end.</summary>
    private static List<Racer> StandingsOf(ZWorld world)
    {
        var start = TimeSpan.FromSeconds((double)world.CalcuateScore!.StartTime);
        return [.. world.Replays!.Prepend(world.Recorder!)
            .Select(racer => (racer.Target, Phase: Last(racer, ZReplay.ValueKeys.Phase), IsPlayer: racer == world.Recorder, Racer: racer))
            .OrderBy(end => end.Phase switch { ZReplay.ValueKeys.Complete => 0, ZReplay.ValueKeys.Dead => 2, _ => 1 })
            .ThenBy(end => end.Phase switch
            {
                ZReplay.ValueKeys.Complete => Last(end.Racer, end.Phase),
                ZReplay.ValueKeys.Dead => -Last(end.Racer, end.Phase), // shot down later is better
                _ => 0,
            })
            .Select(end => new Racer(end.Target.PlayerName, end.Target.SkinID, end.IsPlayer, end.Phase == ZReplay.ValueKeys.Dead,
                end.Phase == ZReplay.ValueKeys.Complete ? ZReplay.ValueToTimeSpan(Last(end.Racer, end.Phase)) - start : null))];

        static int Last(IReplayAccessor racer, int key)
        {
            int at = racer.Target.DataList?.FindLastIndex(sample => sample.Key == key) ?? -1;
            return at < 0 ? racer.GetValue(key) : racer.Target.DataList![at].Value;
        }
    }

    /// <summary>Adds the rivals. One without a readable recording gets a made-up flight, a little behind the player's.</summary>
    private static void ReadReplay(ZWorld world)
    {
        foreach (SPVPGameData rival in ZGameModule.GetPVPPlayerInfo() ?? [])
        {
            IReplayAccessor flight = ZReplay.TryFromBase64String(rival.GameData ?? "", out ZReplay? trace)
                ? new ZReplayPlayer(trace)
                : new ZReplayFake(world.Recorder!, _madeUpPace,
                    (int)Math.Round((double)world.Stage!.TotalMileage, MidpointRounding.AwayFromZero));
            flight.Target.SkinID = rival.ImageIndex;
            flight.Target.PlayerName = rival.PlayerName ?? "";
            world.Replays!.Add(flight);
        }
    }
}
