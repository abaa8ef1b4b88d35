using Zentor.Battle;
using Zentor.Core;
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.BattleView;

/// <summary>The rivals of an arena's stage. They fly as they once did, and nobody can stop them: so there is no pause.</summary>
public sealed partial class ZWorldBehaviour
{
    private static readonly MinMax<float> _madeUpPace = new() { Min = 0.8f, Max = 1 };

    private void PrepareRace(ZWorld world)
    {
        ReadReplay(world);
        ZReplay own = world.Recorder!.Replay;
        (own.SkinID, own.PlayerName) = (ZClient.Account?.ImageIndex ?? 0, ZClient.Account?.PlayerName ?? "");
        if (MoveBehaviour != null)
            MoveBehaviour.EnablePause = false;
    }

    /// <summary>Whoever has no trace, or one that can't be read, keeps a little behind the player.</summary>
    private static void ReadReplay(ZWorld world)
    {
        foreach (SPVPGameData rival in GameData.GetData<IReadOnlyList<SPVPGameData>>(ZDefine.KEY_PVP_PLAYER_INFO, null) ?? [])
        {
            IReplayAccessor flight = ZReplay.TryFromBase64String(rival.GameData ?? "", out ZReplay? trace)
                ? new ZReplayPlayer(trace)
                : new ZReplayFake(world.Recorder!, _madeUpPace, (int)Math.Round((double)world.Stage!.TotalMileage, MidpointRounding.AwayFromZero));
            (flight.Target.SkinID, flight.Target.PlayerName) = (rival.ImageIndex, rival.PlayerName ?? "");
            world.Replays!.Add(flight);
        }
    }
}
