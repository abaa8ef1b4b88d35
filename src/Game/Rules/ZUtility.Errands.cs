using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>
    /// Entity numbers of all aircraft and pilots on dispatch missions. They can still fly in the fleet, but not on a second mission.
    /// </summary>
    /// <param name="onlyBack">True for only those whose mission is done and waits for its reward.</param>
    public static HashSet<long> GetUnitsOnErrands(bool onlyBack = false) =>
    [
        .. from id in ZClient.Account?.DispatchBackpack ?? []
           let errand = DispatchEntity.Resolve(id.ID)
           where errand != null && (!onlyBack || errand.Finish_TS <= ZClient.Instance!.ServerTime)
           from unit in (errand.OnDutyAirplane ?? []).Concat(errand.OnDutyWingman ?? [])
           select unit.ID,
    ];
}
