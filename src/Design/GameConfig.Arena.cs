namespace Zentor.Design;

public partial class GameConfig
{
    /// <summary>Half stars for a place in a race, 1 being the first.</summary>
    public int ArenaStarsOf(int place) => (int)PVPStar.ElementAtOrDefault(place - 1);

    /// <summary>What a race adds to the player's points in the group: the winner's reputation counts whole, that of the others by their stars.</summary>
    public int ArenaPointsOf(int place, int reputation) => (int)((long)reputation * (ArenaStarsOf(place) + 1) / (ArenaStarsOf(1) + 1));
}
