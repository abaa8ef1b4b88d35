namespace Zentor.Design;

public partial class Stage
{
    /// <summary>Coins from one flight where the stage names no limit.</summary>
    public const int MostCoins = 1000;

    /// <summary>What the player gets for so many coins picked up.</summary>
    public static int WorthOf(long found, long value, long most) => (int)Math.Min(found * Math.Max(1, value), most > 0 ? most : MostCoins);
}
