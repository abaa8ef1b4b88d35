using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>How often a player has drawn from each gacha. Free draws are counted anew each day.</summary>
public sealed class GachaStates(AllDataSheet design)
{
    public GachaEntity Of(Player player, long gacha)
    {
        if (player.Find<GachaEntity>(player.Records[Record.Gacha, gacha]) is { } known)
            return known;
        var state = player.Add<GachaEntity>();
        state.Template = gacha;
        player.Records[Record.Gacha, gacha] = state.SerialNumber;
        return state;
    }

    public void AddAll(Player player)
    {
        foreach (long gacha in design.Gacha.Keys)
            Of(player, gacha);
    }

    public static void BeginDay(Player player)
    {
        foreach (GachaEntity state in player.Records.Of(Record.Gacha).Select(entry => player.Find<GachaEntity>(entry.Value)).OfType<GachaEntity>())
        {
            state.FreeCount = state.NFreeCount = state.ADFreeCount = 0;
            state.FreeCD = state.NFreeCD = state.ADFreeCD = 0;
        }
    }
}
