/*
 * Lists what a chest holds, with its picture, its medal and how it is earned. The static Open
 * passes its arguments to Assign, which picks the texts and pictures by the kind of chest and then
 * rebuilds the list of rewards. Assign can run again on the same window, since it removes the
 * earlier copies first.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows the contents of a chest of the arena.</summary>
public sealed class UIPVPRewardPreviewWindow : UIGenericWindow
{
    public enum RewardType
    {
        Star,
        Ranking,
    }

    [FromTemplate] private readonly UIText _textTitle = null!;

    /// <summary>How the chest is earned: by stars, or by a rank.</summary>
    [FromTemplate] private readonly SceneObject _textReceivableItemTitleStar = null!;
    [FromTemplate] private readonly SceneObject _textReceivableItemTitleRanking = null!;

    [FromTemplate] private readonly UIImage _imageChest = null!;
    [FromTemplate] private readonly UIImage _imageMedal = null!;
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _tfRewardItemRoot = null!;
    [FromTemplate] private readonly SceneObject _uiRewardItemRes = null!;

    /// <summary>
    /// Copies from the last Assign, which destroys them before it makes new ones.
    /// </summary>
    private readonly List<SceneObject> _receivableItems = [];

    /// <param name="typeValue">Index of a chest for stars, or the rank.</param>
    public static void Open(long giveDesignID, RewardType rType, long typeValue) =>
        ZUtility.Open<UIPVPRewardPreviewWindow>(window => window.Assign(giveDesignID, rType, typeValue));

    /// <inheritdoc cref="Open(long, RewardType, long)"/>
    public void Assign(long giveDesignID, RewardType rType, long typeValue)
    {
        // Star chests share one table with the ranks, and their index is moved by a fixed start to
        // reach their own entries. A rank is used as it is.
        ZRankingPVPContent content = ZContentManager.Assets.GetRankingPVP(
            rType == RewardType.Star ? typeValue + ZUtility.PVP_STAR_CHEST_CONTENT_START_INDEX : typeValue);
        _textTitle.Text = content.RewardReceivedTitle;
        _textReceivableItemTitleStar.SetActive(rType == RewardType.Star);
        _textReceivableItemTitleRanking.SetActive(rType == RewardType.Ranking);
        ZUtility.Show(_imageChest, ZUtility.GetCachedSprite(content.ImageChestReceivableAddr)).Forget();
        ZUtility.Show(_imageMedal, ZUtility.GetCachedSprite(content.ImageMedalAddr)).Forget();

        foreach (SceneObject item in _receivableItems)
            item.Destroy();
        _receivableItems.Clear();
        // PVPReceiveRank keeps one bit for each rank, beginning with rank 1 in the lowest. Rank 3
        // shifts by 2 and so tests the bit worth 4. The subtraction binds tighter than the shift,
        // and the shift tighter than the &. Without an account the result is null, which isn't 1,
        // so the chest counts as not taken; star chests do so too.
        bool isTaken = rType == RewardType.Ranking && (ZClient.Account?.PVPReceiveRank >> (int)typeValue - 1 & 1) == 1;
        foreach ((long item, string amount) in ZUtility.WhatComesFrom(giveDesignID, isTaken))
        {
            SceneObject copy = _uiRewardItemRes.Copy(_tfRewardItemRoot);
            copy.SetActive(true);
            copy.Get<UIRewardItem>()!.Assign(item, amount);
            _receivableItems.Add(copy);
        }

        _scrollRect.VerticalPosition = 1; // the last chest may have been scrolled
    }
}
