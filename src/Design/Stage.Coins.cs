namespace Zentor.Design;

public partial class Stage
{
    /// <summary>Coins from one flight where the stage names no limit.</summary>
    public const int MostCoins = 1000;

    /// <summary>The coins that a player gets for those picked up in a flight, up to the stage's limit.</summary>
    public static int WorthOf(long found, long value, long most) => (int)Math.Min(found * Math.Max(1, value), most > 0 ? most : MostCoins);
}
