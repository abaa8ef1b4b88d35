using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of the cells for a player with a place in a leaderboard. A tap opens the profile.</summary>
public abstract class UILeaderBoardRankingTesselItem : ZTesselItem<ZLeaderBoardRankingGridItemData>
{
    [FromTemplate] private readonly UIImage _imageProtrait = null!;
    [FromTemplate] private readonly UIText _textPlayerName = null!;

    protected UIText Name => _textPlayerName;

    protected override void OnCreated() => this.ListenToProfile(() =>
    {
        if (Data != null)
            Assign(Data);
    });

    public override void InvokeClick()
    {
        if (Data is { Info: { accID: not 0 } info } item)
            ZUtility.Open<UIPlayerInfoWithTitleBar>(window =>
            {
                window.Assign(info.accID, info.IsElitePassUser);
                window.SetRanKAndReputation(info.rank, info.score);
                window.SetPlace(item.Place);
            });
    }

    protected override void Show(ZLeaderBoardRankingGridItemData item)
    {
        _textPlayerName.Text = ZUtility.GetRivalName(item.Info.accID, item.Info.name);
        Show(_imageProtrait, FaceOf(ZContentManager.Assets.GetHelmet(item.Info.ImageIndex)));
    }

    protected abstract AssetReferenceSprite FaceOf(ZHelmetContent helmet);

    protected static void Show(UIImage image, AssetReferenceSprite sprite) =>
        ZUtility.Show(image, ZUtility.GetCachedSprite(sprite)).Forget(sprite.AssetGUID);
}
