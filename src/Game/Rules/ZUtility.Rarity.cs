using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Rarity of an item, for the colour of its frame. For aircraft it depends on the stars.</summary>
    public static Rarity GetRarity(long designID) => GetDesignType(designID) switch
    {
        DesignType.Item when Sheets.Items.TryGetValue(designID, out Item? item) && item.Rarity != Rarity.NotUse => item.Rarity,
        DesignType.Airplane when Sheets.Airplanes.TryGetValue(designID, out Airplane? aircraft) =>
            (Rarity)Math.Clamp(aircraft.Star - 1, (int)Rarity.Common, (int)Rarity.Legend),
        DesignType.Wingman when Sheets.Wingmen.TryGetValue(designID, out Wingman? pilot) => pilot.Rarity switch
        {
            WingmanRarity.Wrlegendary => Rarity.Legend,
            WingmanRarity.Wrrare => Rarity.Epic,
            _ => Rarity.Rare,
        },
        DesignType.AirplaneSkin => Rarity.Epic,
        _ => Rarity.Common,
    };

    /// <param name="frames">Frames from common to legendary. If there are fewer, the last one is used for all higher rarities.</param>
    public static Sprite FrameOf(long designID, Sprite[] frames) => frames[Math.Clamp((int)GetRarity(designID) - 1, 0, frames.Length - 1)];
}
