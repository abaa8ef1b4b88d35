using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Numbers of all aircraft and pilots who are out on errands. They come back for a flight of the fleet, but take no second errand.</summary>
    /// <param name="onlyBack">Only those who have done it and wait for their reward.</param>
    public static HashSet<long> GetUnitsOnErrands(bool onlyBack = false) =>
    [
        .. from id in ZClient.Account?.DispatchBackpack ?? []
           let errand = DispatchEntity.Resolve(id.ID)
           where errand != null && (!onlyBack || errand.Finish_TS <= ZClient.Instance!.ServerTime)
           from unit in (errand.OnDutyAirplane ?? []).Concat(errand.OnDutyWingman ?? [])
           select unit.ID,
    ];
}
