using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>How often a player has drawn from each gacha. Free draws are counted anew each day.</summary>
public static class GachaStates
{
    /// <summary>Null before the first draw: the client offers that one in its own words.</summary>
    public static GachaEntity? Find(Player player, long gacha) => player.Find<GachaEntity>(player.Records[Record.Gacha, gacha]);

    public static GachaEntity Of(Player player, long gacha)
    {
        if (Find(player, gacha) is { } known)
            return known;
        var state = player.Add<GachaEntity>();
        state.Template = gacha;
        player.Records[Record.Gacha, gacha] = state.SerialNumber;
        return state;
    }

    public static void BeginDay(Player player)
    {
        foreach (GachaEntity state in player.Records.Of(Record.Gacha)
            .Select(entry => player.Find<GachaEntity>(entry.Value)).OfType<GachaEntity>())
        {
            state.FreeCount = state.NFreeCount = state.ADFreeCount = 0;
            state.FreeCD = state.NFreeCD = state.ADFreeCD = 0;
        }
    }
}
