using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a chapter is shown.</summary>
public sealed class ZChapterContent : IZContent<ZChapterContent>
{
    public long LimitID;

    /// <summary>How to unlock it.</summary>
    public string Limit => TextOf(LimitID);

    public long SystemUnlockID;

    /// <summary>Shown when the next one has no picture.</summary>
    public AssetReferenceSprite DefaultImageAddr = new();

    public AssetReferenceSprite ImageAddr = new();

    /// <summary>Who waits at its end.</summary>
    public AssetReferenceSprite GuardImageAddr = new();

    /// <summary>Its story on the campaign's window.</summary>
    public AssetReferenceSprite CinemaImageAddr = new();

    public long[] CinemaIds = [];
}
