using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How an event is shown.</summary>
public sealed class ZActivityContent : IZContent<ZActivityContent>
{
    /// <summary>What its window shows.</summary>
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

    /// <summary>How to unlock it.</summary>
    public string Unlock => TextOf(unlockId);

    public DetailType type;

    /// <summary>In the list of events.</summary>
    public AssetReferenceSprite bannerImageAddr = new();

    public AssetReferenceSprite detailImageAddr = new();
    public AssetReferenceSprite adImageAddr = new();

    /// <summary>What is to be had there, before the picture of its place.</summary>
    public AssetReferenceSprite cargoImageAddr = new();

    public long adMessageId;

    public string AdMessage => TextOf(adMessageId);

    /// <summary>Higher ones come first.</summary>
    public long adOrder;

    /// <summary>Where a tap on the banner leads.</summary>
    public ShortcutType shortcutType = ShortcutType.Activity;
}
