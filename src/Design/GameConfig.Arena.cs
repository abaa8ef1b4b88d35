namespace Zentor.Design;

public partial class GameConfig
{
    /// <summary>Half stars for a place in a race, 1 being the first.</summary>
    public int ArenaStarsOf(int place) => (int)PVPStar.ElementAtOrDefault(place - 1);

    /// <summary>
    /// Points that a race adds in the player's group: the whole reputation for the winner, a share by their stars for the others.
    /// </summary>
    public int ArenaPointsOf(int place, int reputation) => (int)((long)reputation * (ArenaStarsOf(place) + 1) / (ArenaStarsOf(1) + 1));
}
