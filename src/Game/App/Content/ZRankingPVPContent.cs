using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a rank of the arena is shown.</summary>
public sealed class ZRankingPVPContent : IZContent<ZRankingPVPContent>
{
    public long RewardReceivedTitleID;

    public string RewardReceivedTitle => TextOf(RewardReceivedTitleID);

    public long RewardReceivedMsgID;

    public string RewardReceivedMsg => TextOf(RewardReceivedMsgID);

    public AssetReferenceSprite ImageMedalAddr = new();

    /// <summary>Animated picture for a player who has risen to this rank.</summary>
    public AssetReferenceSprite ImageMedalAnimationAddr = new();

    public AssetReferenceSprite ImageChestReceivableAddr = new();
    public AssetReferenceSprite ImageChestLockAddr = new();
    public AssetReferenceSprite ImageChestReceivedAddr = new();
    public AssetReferenceGameObject GoOpeningPrefabAddr = new();
}
