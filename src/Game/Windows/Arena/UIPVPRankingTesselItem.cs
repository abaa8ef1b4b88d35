/*
 * Fills one line of a group or world ranking from its item data. Show writes the whole line, while
 * the two Forcibly methods change only a number on the screen, for a count-up. The item itself
 * isn't touched by them, so the next Show brings back its real rank and score.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A line in the arena's rankings: place, picture, name and points.</summary>
public sealed class UIPVPRankingTesselItem : ZTesselItem<ZPVPRankingGridItemData>
{
    [FromTemplate] private readonly SceneObject _goRoot = null!;
    /// <summary>
    /// At most one of these four backgrounds is on if an item belongs to a single ranking: the kind
    /// of ranking picks the pair, and IsPlayer picks within it.
    /// </summary>
    [FromTemplate] private readonly SceneObject _goBGGroupNormal = null!;
    [FromTemplate] private readonly SceneObject _goBGGroupPlayerSelf = null!;
    [FromTemplate] private readonly SceneObject _goBGWorldNormal = null!;
    [FromTemplate] private readonly SceneObject _goBGWorldPlayerSelf = null!;
    [FromTemplate] private readonly SceneObject _goIsPromotionLv2 = null!;
    [FromTemplate] private readonly SceneObject _goIsPromotionLv1 = null!;
    [FromTemplate] private readonly UIText _textRankingValue = null!;
    [FromTemplate] private readonly UIText _textPlayerName = null!;
    [FromTemplate] private readonly SceneObject _goGoldNameEffect = null!;
    [FromTemplate] private readonly UIText _textScore = null!;
    [FromTemplate] private readonly UIImage _imageProtrait = null!;
    [FromTemplate] private readonly UIImage _imageCommission = null!;
    [FromTemplate] private readonly SceneObject _you = null!;

    /// <summary>
    /// A change of the profile concerns only the player's own line, so others are left alone. The
    /// pattern also fails on null, which covers a line that has no data yet.
    /// </summary>
    protected override void OnCreated() => this.ListenToProfile(() =>
    {
        if (Data is { IsPlayer: true })
            Assign(Data);
    });

    /// <summary>Shows a place without changing the item, while the number counts up.</summary>
    public void SetRankForcibly(long rank) => _textRankingValue.Text = NumberTexts.Plain[rank];

    /// <summary>
    /// Score uses the grouped number format, unlike the rank, which is plain.
    /// </summary>
    public void SetScoreForcibly(long score) => _textScore.Text = NumberTexts.Grouped[score];

    protected override void Show(ZPVPRankingGridItemData item)
    {
        UIPVPWindow.PlayerData player = item.PlayerData;
        // A hidden line is still filled in below, so only its root has to be switched on for it to
        // be complete.
        _goRoot.SetActive(!item.HideRoot);
        _goBGGroupNormal.SetActive(item is { IsGroupRanking: true, IsPlayer: false });
        _goBGGroupPlayerSelf.SetActive(item is { IsGroupRanking: true, IsPlayer: true });
        _goBGWorldNormal.SetActive(item is { IsWorldRanking: true, IsPlayer: false });
        _goBGWorldPlayerSelf.SetActive(item is { IsWorldRanking: true, IsPlayer: true });
        _you.SetActive(item.IsPlayer);
        _goIsPromotionLv2.SetActive(item.IsPromotionLevel2);
        _goIsPromotionLv1.SetActive(item.IsPromotionLevel1);
        SetRankForcibly(player.Rank);
        SetScoreForcibly(player.Score);
        _textPlayerName.Text = player.Name;
        // Runs after the name is set, since it works on the same text field together with the
        // effect.
        GoldName.Show(_textPlayerName, _goGoldNameEffect, player.HasElitePass);
        Show(_imageProtrait, ZContentManager.Assets.GetHelmet(player.Helmet).SmallImageAddr);
        Show(_imageCommission, ZContentManager.Assets.GetCommission(player.Commission).ImageAddr);
    }

    /// <summary>
    /// Loads without waiting; the asset's GUID goes along to Forget to tell which picture the call
    /// was for.
    /// </summary>
    private static void Show(UIImage image, AssetReferenceSprite sprite) =>
        ZUtility.Show(image, ZUtility.GetCachedSprite(sprite)).Forget(sprite.AssetGUID);
}
