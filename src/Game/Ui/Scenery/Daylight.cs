namespace Zentor.Game.Ui;

/// <summary>Whether the sun is up over Dusk Harbour, by the clock on the player's wall.</summary>
public static class Daylight
{
    private const int Morning = 7, Evening = 18;

    public static bool IsNow => DateTime.Now.Hour is >= Morning and < Evening;
}
