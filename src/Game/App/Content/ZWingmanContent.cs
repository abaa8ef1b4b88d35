using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a pilot is shown.</summary>
public sealed class ZWingmanContent : IZContent<ZWingmanContent>
{
    public AssetReferenceSprite SmallImageAddr = new();
    public AssetReferenceSprite CardImageAddr = new();
    public AssetReferenceSprite HalfPortraitImageAddr = new();
    public AssetReferenceSprite FullPortraitImageAddr = new();

    /// <summary>What the others call them.</summary>
    public long CallSignID;

    /// <summary>What they say when they join.</summary>
    public long JoinID;

    /// <summary>What they say in the bar when they are chosen, offered a drink, given something.</summary>
    public long[] BarSelectChatIDs = [];

    public long[] BarDrinkChatIDs = [];
    public long[] BarGiftChatIDs = [];
}
