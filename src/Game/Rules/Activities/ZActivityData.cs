using Zentor.Design;
using Time = Zentor.Engine.Time;

namespace Zentor.Game.Rules;

/// <summary>An event that is open now. Fields that the request didn't ask for are empty.</summary>
public sealed class ZActivityData
{
    private readonly double _made = Time.RealNow;

    public long DesignID { get; set; }

    public Activity? Design { get; set; }

    /// <summary>Seconds until it ends; 0 for an event without an end.</summary>
    public int DesignRemainingTime { get => LeftOf(field); set; }

    /// <summary>Number of the leaderboard that belongs to the event.</summary>
    public long LBActivityDesignID { get; set; }

    public Activity? LBActivityDesign { get; set; }

    public int LBActivityRemainingTime { get => LeftOf(field); set; }

    private int LeftOf(int seconds) => ZUtility.GetTimeLeft(seconds, Time.RealNow - _made);
}
