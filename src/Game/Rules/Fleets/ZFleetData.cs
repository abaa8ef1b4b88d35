using Zentor.Game.Client;

namespace Zentor.Game.Rules;

/// <summary>
/// A copy of a fleet that a window edits. Aircraft and pilots are given by their entity numbers, with 0 for an empty place.
/// </summary>
public sealed class ZFleetData
{
    public long LeaderAircraft;
    public long LeaderEquipment;
    public long LeaderS1;
    public long LeaderS2;
    public readonly List<long> AircraftsList = [];

    /// <summary>Pilots, each at the same index as the aircraft.</summary>
    public readonly List<long> PilotList = [];

    public int LeaderMight;
    public int LeaderSpeed;
    public readonly List<int> WingmanMightList = [];
    public readonly List<int> WingmanSpeedList = [];

    /// <summary>Sum of all teams.</summary>
    public int Might => LeaderMight + WingmanMightList.Sum();

    public int Speed => LeaderSpeed + WingmanSpeedList.Sum();

    /// <summary>True when a place beside the leader is empty and the player has an aircraft and a pilot for it.</summary>
    public bool HasRoom(long stageID) =>
        AircraftsList.Contains(0)
        && ZUtility.GetSelectableAircraftsByStage(stageID).Count > AircraftsList.Append(LeaderAircraft).Count(one => one != 0)
        && ZUtility.GetJoinedPilot().Count > PilotList.Count(one => one != 0);

    /// <summary>Removes the aircraft whose tier can't fly the chapter, with their pilots.</summary>
    public void KeepForChapter(int chapter)
    {
        LeaderAircraft = MayFly(LeaderAircraft) ? LeaderAircraft : 0;
        for (int i = 0; i < AircraftsList.Count; i++)
            if (!MayFly(AircraftsList[i]))
                AircraftsList[i] = PilotList[i] = 0;

        bool MayFly(long aircraft) =>
            ZUtility.GetAircraftData(aircraft) is not { } own || ZUtility.GetFirstChapter(own.Design.Tier) <= chapter;
    }

    /// <summary>
    /// Removes aircraft and pilots that the player no longer has, and calculates combat power and speed again. A pilot without an aircraft
    /// adds nothing.
    /// </summary>
    public void Refresh()
    {
        HashSet<long> aircraft = [.. (ZClient.Account!.AirplaneBackpack ?? []).Select(own => own.ID)],
            pilots = [.. ZUtility.GetJoinedPilot().Select(own => own.Entity!.SerialNumber)];
        LeaderAircraft = aircraft.Contains(LeaderAircraft) ? LeaderAircraft : 0;
        ZUtility.GetLeaderTeamMightAndSpeed(LeaderAircraft, LeaderEquipment, LeaderS1, LeaderS2, out LeaderMight, out LeaderSpeed);
        WingmanMightList.Clear();
        WingmanSpeedList.Clear();
        for (int i = 0; i < AircraftsList.Count; i++)
        {
            AircraftsList[i] = aircraft.Contains(AircraftsList[i]) ? AircraftsList[i] : 0;
            long pilot = i < PilotList.Count && pilots.Contains(PilotList[i]) ? PilotList[i] : 0;
            if (i < PilotList.Count)
                PilotList[i] = pilot;
            ZUtility.GetWingmanTeamMightAndSpeed(AircraftsList[i], AircraftsList[i] == 0 ? 0 : pilot, out int might, out int speed);
            WingmanMightList.Add(might);
            WingmanSpeedList.Add(speed);
        }
    }
}
