using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Somebody with a place on a board, as a line of the list or as a photograph on the wall. A tap shows who they are.</summary>
public sealed class UILeaderBoardRankingTesselItem : ZTesselItem<ZLeaderBoardRankingGridItemData>
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _goBGNormalLight = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goBGNormal = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goBGGold = null;

    /// <summary>For the first three.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject[] _goRankingPlates = [];

    [FromTemplate] private readonly UIImage _imageProtrait = null!;

    /// <summary>A photograph wants the large face.</summary>
    [FromTemplate] private readonly bool _large = false;

    /// <summary>The winner's ground is golden, whoever it is.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _you = null;

    [FromTemplate(Optional = true)] private readonly UIImage? _imageCommission = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textRankingValue = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textSeasonValue = null;
    [FromTemplate] private readonly UIText _textPlayerName = null!;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goGoldNameEffect = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textRankName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textScore = null;

    /// <summary>Names of whoever has the pass are gold, where the ground bears it.</summary>
    [FromTemplate] private readonly bool _goldNames = true;

    public override void InvokeClick()
    {
        if (Data?.Info is { accID: not 0 } info)
            ZUtility.Open<UIPlayerInfoWithTitleBar>(window =>
            {
                window.Assign(info.accID, info.IsElitePassUser);
                window.SetRanKAndReputation(info.rank, info.score);
            });
    }

    protected override void Show(ZLeaderBoardRankingGridItemData item)
    {
        SLeaderboardInfo info = item.Info;
        _goBGGold?.SetActive(item.IsGoldBG);
        _goBGNormalLight?.SetActive(!item.IsGoldBG && item.IsPlayer);
        _goBGNormal?.SetActive(!item.IsGoldBG && !item.IsPlayer);
        _you?.SetActive(item.IsPlayer);
        for (int i = 0; i < _goRankingPlates.Length; i++)
            _goRankingPlates[i].SetActive(info.rank == i + 1);
        Say(_textRankingValue, item.SeasonStr.Length == 0 ? NumberTexts.Plain[info.rank] : "");
        Say(_textSeasonValue, item.SeasonStr);
        _textPlayerName.Text = ZUtility.GetRivalName(info.accID, info.name);
        if (_goldNames)
            GoldName.Show(_textPlayerName, _goGoldNameEffect, info.IsElitePassUser);
        Say(_textRankName, ZUtility.GetCurrentRankName(info.Commission));
        Say(_textScore, NumberTexts.Grouped[info.score]);
        ZHelmetContent helmet = ZContentManager.Assets.GetHelmet(info.ImageIndex);
        Show(_imageProtrait, _large ? helmet.CardImageAddr : helmet.SmallImageAddr);
        if (_imageCommission != null)
            Show(_imageCommission, ZContentManager.Assets.GetCommission(info.Commission).ImageAddr);
    }

    private static void Say(UIText? label, string text)
    {
        if (label != null)
            label.Text = text;
    }

    private static void Show(UIImage image, AssetReferenceSprite sprite) => ZUtility.Show(image, ZUtility.GetCachedSprite(sprite)).Forget(sprite.AssetGUID);
}
