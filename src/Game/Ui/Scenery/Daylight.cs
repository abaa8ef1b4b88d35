namespace Zentor.Game.Ui;

/// <summary>True while it is day at Dusk Harbour, by the player's local time.</summary>
public static class Daylight
{
    private const int Morning = 7, Evening = 18;

    public static bool IsNow => DateTime.Now.Hour is >= Morning and < Evening;
}
