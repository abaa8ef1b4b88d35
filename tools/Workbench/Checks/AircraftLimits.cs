using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Networking;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Aircraft whose parts, at their best, are worth more than the value at which the graph and the bars of the hangar are full.
/// </summary>
public sealed class AircraftLimits : ICheck
{
    public IEnumerable<string> Faults()
    {
        using var loop = new GameLoop();
        using var content = new LocalContent();
        return [.. ZentorDocument.Instance!.Airplanes.Keys.Order()
            .SelectMany(id => AirplaneParts.All.SelectMany(part => Beyond(ZUtility.GetDummyAircraftData(id), part)))];
    }

    private static IEnumerable<string> Beyond(ZAircraftData aircraft, EAirplaneEquipmentType part)
    {
        int top = aircraft.Design.TrackOf(part).Count, fireControl = aircraft.Design.FireControl.Count;
        double graph = ZUtility.GetAircraftEquipmentLimitValue(part), bar = ZUtility.GetAircraftEquipmentLimitDPS(part);
        double alone = aircraft.GetEquipmentValueOrDPS(part, top, 0, true, out _) * aircraft.GetEquipmentValueOrDPSForSixGraph(part);
        // Only weapons have a bar for both.
        double together = bar > 0 ? aircraft.GetEquipmentValueOrDPS(part, top, fireControl, true, out _) : 0;
        if (alone > graph)
            yield return Say("graph", alone, graph);
        if (together > bar)
            yield return Say("bar", together, bar);

        string Say(string where, double value, double limit) =>
            string.Create(CultureInfo.InvariantCulture,
                $"Airplanes {aircraft.DesignID}: its {part} reaches {value:0.##}, and the {where} is full at {limit:0.##}");
    }
}
