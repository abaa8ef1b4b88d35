using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Aircraft that the player may part with.</summary>
public sealed class Surplus(Parts parts)
{
    /// <summary>
    /// Finds aircraft to sell or take apart. False if the player lacks one, if one is on an errand, or if no aircraft of the
    /// first tier would be left for the first chapter.
    /// </summary>
    public bool TryFind(Player player, long[] numbers, out AirplaneEntity[] aircraft)
    {
        aircraft = [.. numbers.Select(player.Find<AirplaneEntity>).OfType<AirplaneEntity>()];
        if (numbers.Length == 0 || aircraft.Length != numbers.Length
            || numbers.Distinct().Count() != numbers.Length || Errands.Crews(player).Overlaps(numbers))
        {
            return false;
        }

        return !aircraft.Any(IsFirstTier) || player.All<AirplaneEntity>(player.Account.AirplaneBackpack).Except(aircraft).Any(IsFirstTier);
    }

    /// <summary>Also out of all formations, their pilots with them.</summary>
    public void Remove(Player player, AirplaneEntity[] aircraft)
    {
        HashSet<long> gone = [.. aircraft.Select(item => item.SerialNumber)];
        Fleets.TakeOut(player, gone);
        player.Account.AirplaneBackpack = [.. (player.Account.AirplaneBackpack ?? []).Where(id => !gone.Contains(id.ID))];
        foreach (AirplaneEntity item in aircraft)
            player.Remove(item);
    }

    private bool IsFirstTier(AirplaneEntity aircraft) => parts.RowOf(aircraft).Tier == Tier.Tier1;
}
