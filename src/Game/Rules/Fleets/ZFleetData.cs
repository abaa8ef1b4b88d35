namespace Zentor.Game.Rules;

/// <summary>A formation that a window works on. It names its members by their numbers; 0 is nobody.</summary>
public sealed class ZFleetData
{
    public long LeaderAircraft;
    public long LeaderEquipment;
    public long LeaderS1;
    public long LeaderS2;
    public readonly List<long> AircraftsList = [];

    /// <summary>Place by place with the aircraft.</summary>
    public readonly List<long> PilotList = [];

    public int LeaderMight;
    public int LeaderSpeed;
    public readonly List<int> WingmanMightList = [];
    public readonly List<int> WingmanSpeedList = [];

    /// <summary>Lets go of aircraft that are gone, and works out might and speed anew.</summary>
    public void Refresh()
    {
        LeaderAircraft = ZUtility.GetAircraftData(LeaderAircraft) == null ? 0 : LeaderAircraft;
        ZUtility.GetLeaderTeamMightAndSpeed(LeaderAircraft, LeaderEquipment, LeaderS1, LeaderS2, out LeaderMight, out LeaderSpeed);
        WingmanMightList.Clear();
        WingmanSpeedList.Clear();
        for (int i = 0; i < AircraftsList.Count; i++)
        {
            AircraftsList[i] = ZUtility.GetAircraftData(AircraftsList[i]) == null ? 0 : AircraftsList[i];
            ZUtility.GetWingmanTeamMightAndSpeed(AircraftsList[i], i < PilotList.Count ? PilotList[i] : 0, out int might, out int speed);
            WingmanMightList.Add(might);
            WingmanSpeedList.Add(speed);
        }
    }
}
