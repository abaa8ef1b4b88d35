using Zentor.Game.Rules;

namespace Zentor.Game.Highlights;

/// <summary>Parts whose work is done and that wait to be fitted, on the hangar's tab and on the cards of their aircraft.</summary>
public sealed class ZHighlight_Hangar_Work : ZHighlight
{
    public const string NODE_KEY_HANGAR_AIRCRAFT_WORK = "Hangar.Aircraft.Work.{0}";

    private readonly Dictionary<long, long> _due = [];

    protected override Task OnRegister()
    {
        Group("Hangar", "Hangar.Aircraft.Work");
        Listen(EGameEvent.RESOURCE_CHANGED, Look); // comes with each begin and end of such work
        Look();
        return Task.CompletedTask;
    }

    private void Look()
    {
        Dictionary<long, long> due = ZUtility.GetOwnedAircraft().ToDictionary(aircraft => aircraft.Entity!.SerialNumber, DueOf);
        foreach (long sold in _due.Keys.Except(due.Keys).ToList())
            due[sold] = long.MaxValue;
        foreach ((long number, long moment) in due)
        {
            if (moment == _due.GetValueOrDefault(number, long.MaxValue))
                continue;
            _due[number] = moment;
            CountFrom(Key(NODE_KEY_HANGAR_AIRCRAFT_WORK, number), "Hangar.Aircraft.Work", () => _due[number]);
        }
    }

    /// <summary>Server seconds at which the first part is done.</summary>
    private static long DueOf(ZAircraftData aircraft)
    {
        long due = long.MaxValue;
        foreach (Networking.EAirplaneEquipmentType part in ZAircraftData.Parts)
            if (aircraft.GetEquipmentUpgradeCD(part) is > 0 and var done)
                due = Math.Min(due, done);
        return due;
    }
}
