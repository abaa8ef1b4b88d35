using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an event is shown.</summary>
public sealed class ZActivityContent : IZContent<ZActivityContent>
{
    /// <summary>What the event's window shows.</summary>
    public enum DetailType
    {
        Simple,
        Simple_LeaderBoard,
    }

    public enum ShortcutType
    {
        None,
        Activity,
        Unlimited,
        Elite,
        TotalReputation,
        Shop,
    }

    public long unlockId;

    /// <summary>Hint how to unlock it.</summary>
    public string Unlock => TextOf(unlockId);

    public DetailType type;

    /// <summary>Picture in the list of events.</summary>
    public AssetReferenceSprite bannerImageAddr = new();

    public AssetReferenceSprite detailImageAddr = new();
    public AssetReferenceSprite adImageAddr = new();

    /// <summary>Picture of the event's goods, in front of the picture of its place.</summary>
    public AssetReferenceSprite cargoImageAddr = new();

    public long adMessageId;

    public string AdMessage => TextOf(adMessageId);

    /// <summary>Place in the list: higher ones come first.</summary>
    public long adOrder;

    /// <summary>Window or page that a tap on the banner opens.</summary>
    public ShortcutType shortcutType = ShortcutType.Activity;
}
