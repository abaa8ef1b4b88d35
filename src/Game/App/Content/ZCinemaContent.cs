using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a story that can be seen again is shown.</summary>
public sealed class ZCinemaContent : IZContent<ZCinemaContent>
{
    public AssetReferenceSprite BackgroundImageAddr = new();
    public AssetReferenceSprite CharacterImageAddr = new();

    /// <summary>Stages that the player must have flown to see it again.</summary>
    public long[] ProgressStages = [];
}
