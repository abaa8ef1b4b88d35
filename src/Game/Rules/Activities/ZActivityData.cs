using Zentor.Design;

namespace Zentor.Game.Rules;

/// <summary>An event that is open now. What wasn't asked for is empty.</summary>
public sealed class ZActivityData
{
    public long DesignID { get; set; }

    public Activity? Design { get; set; }

    /// <summary>Seconds, as the servers told them; 0 for an event that never ends.</summary>
    public int DesignRemainingTime { get; set; }

    /// <summary>The leaderboard that goes with the event.</summary>
    public long LBActivityDesignID { get; set; }

    public Activity? LBActivityDesign { get; set; }

    public int LBActivityRemainingTime { get; set; }
}
