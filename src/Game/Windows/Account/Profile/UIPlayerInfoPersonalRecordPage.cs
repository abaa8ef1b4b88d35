/*
 * Fills the page of records from a single PlayerView. Rankings go through the helpers ShowRankings
 * and ShowRanking that the overview page uses too, and career totals go through Number. The page
 * keeps no data of its own between calls: each Show overwrites the texts from the view it is
 * given.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The profile's page of records, as numbers.</summary>
public sealed class UIPlayerInfoPersonalRecordPage : IUIPlayerInfoPageBase
{
    [FromTemplate] private readonly UIText _rankingPVP = null!;
    [FromTemplate] private readonly UIImage _ImageRankingPVP = null!;
    [FromTemplate] private readonly UIText _rankingEndless = null!;
    [FromTemplate] private readonly UIText _rankingBoss = null!;
    [FromTemplate] private readonly SceneObject _goRankingBoss = null!;
    [FromTemplate] private readonly UIText _rankingSurvival = null!;
    [FromTemplate] private readonly SceneObject _goRankingSurvival = null!;
    [FromTemplate] private readonly UIText _recordReputation = null!;
    [FromTemplate] private readonly UIText _recordMileage = null!;
    [FromTemplate] private readonly UIText _recordKill = null!;
    [FromTemplate] private readonly UIText _recordClear = null!;
    [FromTemplate] private readonly UIText _recordAircraft = null!;
    [FromTemplate] private readonly UIText _recordPilot = null!;
    [FromTemplate] private readonly UIText _recordDevelop = null!;

    protected override void OnCreated() => FollowDays();

    protected override void Show(PlayerView view)
    {
        // The overview page makes the same three calls with its own controls, so a change to these
        // helpers alters both pages.
        ShowRankings(view, _rankingPVP, _ImageRankingPVP, _rankingEndless);
        ShowRanking(view.RankingBoss, _rankingBoss, _goRankingBoss);
        ShowRanking(view.RankingSurvival, _rankingSurvival, _goRankingSurvival);
        _recordReputation.Text = Number(view.CareerReputation);
        _recordMileage.Text = Number(view.CareerMileage);
        _recordKill.Text = Number(view.CareerKill);
        _recordClear.Text = Number(view.CareerPass);
        _recordAircraft.Text = Number(view.CareerAirplaneKind);
        _recordPilot.Text = Number(view.CareerWingmans);
        _recordDevelop.Text = Number(view.CareerTechPoint);
    }

    /// <summary>
    /// Gives the seven career totals one common format with grouped digits, so a change here
    /// reaches all of them. The rankings above don't pass through it.
    /// </summary>
    private static string Number(int value) => NumberTexts.Grouped[value];
}
