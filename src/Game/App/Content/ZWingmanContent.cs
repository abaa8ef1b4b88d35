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

    /// <summary>What they say of a flight that went well, and of one that didn't.</summary>
    public long WonID;

    public long LostID;

    /// <summary>What they say in the bar when they are chosen, offered a drink, given something.</summary>
    public long[] BarSelectChatIDs = [];

    /// <summary>Instead, to whoever they fly with, and after a few drinks.</summary>
    public long[] BarCrewChatIDs = [];

    public long[] BarMerryChatIDs = [];

    /// <summary>What they have to say before they sign on, one line after the other.</summary>
    public long[] BarJoinChatIDs = [];

    public long[] BarDrinkChatIDs = [];
    public long[] BarGiftChatIDs = [];

    /// <summary>Instead, for the one that they like best.</summary>
    public long[] BarFavouriteChatIDs = [];
}
