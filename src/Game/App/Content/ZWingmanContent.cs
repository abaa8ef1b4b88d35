using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a pilot is shown.</summary>
public sealed class ZWingmanContent : IZContent<ZWingmanContent>
{
    public AssetReferenceSprite SmallImageAddr = new();
    public AssetReferenceSprite CardImageAddr = new();
    public AssetReferenceSprite HalfPortraitImageAddr = new();
    public AssetReferenceSprite FullPortraitImageAddr = new();
    public AssetReferenceSprite HalfHelmetPortraitImageAddr = new();

    /// <summary>Name that the other pilots use.</summary>
    public long CallSignID;

    /// <summary>Text when the pilot joins.</summary>
    public long JoinID;

    /// <summary>Texts after a flight that was won, and after one that was lost.</summary>
    public long WonID;

    public long LostID;

    /// <summary>Texts in the bar when the pilot is chosen, is offered a drink, and gets a present.</summary>
    public long[] BarSelectChatIDs = [];

    /// <summary>Texts in the bar that replace these: for a pilot of the player's fleet, and after a few drinks.</summary>
    public long[] BarCrewChatIDs = [];

    public long[] BarMerryChatIDs = [];

    /// <summary>Lines that the pilot says before signing on, one after the other.</summary>
    public long[] BarJoinChatIDs = [];

    public long[] BarDrinkChatIDs = [];
    public long[] BarGiftChatIDs = [];

    /// <summary>Texts in the bar for the pilot's favourite present.</summary>
    public long[] BarFavouriteChatIDs = [];
}
