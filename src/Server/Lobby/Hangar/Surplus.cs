using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

internal static class Surplus
{
    /// <summary>The named aircraft, if the player has them all and none flies in a formation or on an errand.</summary>
    public static bool TryFind(Player player, long[] numbers, out AirplaneEntity[] aircraft)
    {
        aircraft = [.. numbers.Select(player.Find<AirplaneEntity>).OfType<AirplaneEntity>()];
        return numbers.Length > 0 && aircraft.Length == numbers.Length && numbers.Distinct().Count() == numbers.Length && !Fleets.Busy(player).Overlaps(numbers);
    }
}
