using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A line of a leaderboard.</summary>
public sealed class UILeaderBoardLine : UILeaderBoardRankingTesselItem
{
    [FromTemplate] private readonly SceneObject _goBGNormalLight = null!;
    [FromTemplate] private readonly SceneObject _goBGNormal = null!;
    [FromTemplate] private readonly SceneObject _goBGGold = null!;

    /// <summary>Backgrounds for the first three places.</summary>
    [FromTemplate] private readonly SceneObject[] _goRankingPlates = null!;

    /// <summary>Darkens their numbers.</summary>
    [FromTemplate] private readonly Colour _onPlate = Colour.White;

    /// <summary>Mark on the player's own line. The first place is golden in any case.</summary>
    [FromTemplate] private readonly SceneObject _you = null!;

    [FromTemplate] private readonly UIImage _imageCommission = null!;
    [FromTemplate] private readonly UIText _textRankingValue = null!;
    [FromTemplate] private readonly SceneObject _goGoldNameEffect = null!;
    [FromTemplate] private readonly UIText _textRankName = null!;

    /// <summary>Stands beside the rank. Hidden without a guild: our own servers have none.</summary>
    [FromTemplate] private readonly SceneObject _goGuildName = null!;
    [FromTemplate] private readonly UIText _textGuildName = null!;

    [FromTemplate] private readonly UIText _textScore = null!;

    protected override void Show(ZLeaderBoardRankingGridItemData item)
    {
        base.Show(item);
        SLeaderboardInfo info = item.Info;
        _goBGGold.SetActive(item.IsGoldBG);
        _goBGNormalLight.SetActive(!item.IsGoldBG && item.IsPlayer);
        _goBGNormal.SetActive(!item.IsGoldBG && !item.IsPlayer);
        _you.SetActive(item.IsPlayer);
        for (int i = 0; i < _goRankingPlates.Length; i++)
            _goRankingPlates[i].SetActive(info.rank == i + 1);
        _textRankingValue.Text = NumberTexts.Grouped[info.rank];
        _textRankingValue.Tint = info.rank <= _goRankingPlates.Length ? _onPlate : Colour.White;
        GoldName.Show(Name, _goGoldNameEffect, info.IsElitePassUser);
        _textRankName.Text = ZUtility.GetCurrentRankName(info.Commission);
        _textGuildName.Text = info.guildName;
        _goGuildName.SetActive(!string.IsNullOrEmpty(info.guildName));
        _textScore.Text = NumberTexts.Grouped[info.score];
        Show(_imageCommission, ZContentManager.Assets.GetCommission(info.Commission).ImageAddr);
    }

    protected override AssetReferenceSprite FaceOf(ZHelmetContent helmet) => helmet.SmallImageAddr;
}
