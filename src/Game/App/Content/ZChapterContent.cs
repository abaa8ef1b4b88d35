using Zentor.Game.Platform;
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a chapter is shown.</summary>
public sealed class ZChapterContent : IZContent<ZChapterContent>
{
    public long LimitID;

    /// <summary>Hint how to unlock it.</summary>
    public string Limit => TextOf(LimitID);

    public long SystemUnlockID;

    /// <summary>Picture when <see cref="ImageAddr"/> is empty.</summary>
    public AssetReferenceSprite DefaultImageAddr = new();

    public AssetReferenceSprite ImageAddr = new();

    /// <summary>Picture of the boss at the chapter's end.</summary>
    public AssetReferenceSprite GuardImageAddr = new();

    /// <summary>Film before its first flight.</summary>
    public AssetRef_VideoClip IntroMovie = new();

    /// <summary>Picture of its story in the campaign's window.</summary>
    public AssetReferenceSprite CinemaImageAddr = new();

    public long[] CinemaIds = [];
}
