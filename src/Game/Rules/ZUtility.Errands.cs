using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Numbers of all aircraft and pilots who are out on errands. They come back for a flight of the fleet, but take no second errand.</summary>
    public static HashSet<long> GetUnitsOnErrands() =>
    [
        .. from id in ZClient.Account?.DispatchBackpack ?? []
           let errand = DispatchEntity.Resolve(id.ID)
           where errand != null
           from unit in (errand.OnDutyAirplane ?? []).Concat(errand.OnDutyWingman ?? [])
           select unit.ID,
    ];
}
