using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>How rare something is, for the colour of its frame. Aircraft go by their stars.</summary>
    public static Rarity GetRarity(long designID) => GetDesignType(designID) switch
    {
        DesignType.Item when Sheets.Items.TryGetValue(designID, out Item? item) && item.Rarity != Rarity.NotUse => item.Rarity,
        DesignType.Airplane when Sheets.Airplanes.TryGetValue(designID, out Airplane? aircraft) => (Rarity)Math.Clamp(aircraft.Star - 1, (int)Rarity.Common, (int)Rarity.Legend),
        DesignType.Wingman when Sheets.Wingmen.TryGetValue(designID, out Wingman? pilot) => pilot.Rarity switch
        {
            WingmanRarity.Wrlegendary => Rarity.Legend,
            WingmanRarity.Wrrare => Rarity.Epic,
            _ => Rarity.Rare,
        },
        DesignType.AirplaneSkin => Rarity.Epic,
        _ => Rarity.Common,
    };

    /// <param name="frames">From common to legendary. Where there are fewer, the last one is for all that is rarer.</param>
    public static Sprite FrameOf(long designID, Sprite[] frames) => frames[Math.Clamp((int)GetRarity(designID) - 1, 0, frames.Length - 1)];
}
