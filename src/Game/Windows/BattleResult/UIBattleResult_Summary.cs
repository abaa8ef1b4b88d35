/*
 * Shows how the flight went, on the first page of the result. Assign fills in the texts and
 * pictures in one of two layouts: an endless run shows distance and boss damage where other
 * flights show armour and time. Grades are numbers with the smaller one as the better, which the
 * hints and the advice rely on. Animate runs later and adds only the mark for a new record.
 * TitleOf and SkinOf also read GameData, so the context alone doesn't decide what is shown.
 */
using System.Globalization;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Name of the stage, picture of the aircraft, three values with their grades, and the total grade.</summary>
public sealed class UIBattleResult_Summary : UIBattleResult_AnimatedPart
{
    private const long
        TryOutTitle = ZDefine.LOCALIZATION_BATTLE_RESULT_TITLE_TRYOUT,
        UnlimitedTitle = ZDefine.LOCALIZATION_BATTLE_RESULT_TITLE_UNLIMITED,
        PvpTitle = ZDefine.LOCALIZATION_BATTLE_RESULT_TITLE_PVP;
    private const long
        Armour = ZDefine.LOCALIZATION_BATTLE_RESULT_ARMOR,
        FlightTime = ZDefine.LOCALIZATION_BATTLE_RESULT_TIME,
        Distance = ZDefine.LOCALIZATION_BATTLE_RESULT_DISTANCE,
        BossDamage = ZDefine.LOCALIZATION_BATTLE_RESULT_BOSS_DAMAGE_RATE;
    private const long
        Delivered = 810005017,
        OutOfRace = ZDefine.LOCALIZATION_BATTLE_DEFEAT_TITLE_PVP,
        JourneysEnd = ZDefine.LOCALIZATION_BATTLE_RESULT_UNLIMITED_VICTORY;
    /// <summary>
    /// Within introduces an upper limit, for time, and From a lower one, for shares; both texts
    /// take the grade's letter and then the limit.
    /// </summary>
    private const long Within = 810005234, From = 810005237, HowToBeFaster = 810005238, EachBoss = 810005243;
    private const float RecordSeconds = 0.3f;

    [FromTemplate] private readonly UIText _missionTitleText = null!;
    [FromTemplate] private readonly UIText _outcome = null!;
    [FromTemplate] private readonly UIImage _aircraftImage = null!;
    [FromTemplate] private readonly UIText _armorTitle = null!;
    [FromTemplate] private readonly UIText _timeTitle = null!;
    [FromTemplate] private readonly UIText _showdownText = null!;
    [FromTemplate] private readonly UIImage _showdownRank = null!;
    [FromTemplate] private readonly UIText _armorText = null!;
    [FromTemplate] private readonly UIImage _armorRank = null!;
    [FromTemplate] private readonly UIText _timeText = null!;
    [FromTemplate] private readonly UIImage _timeRank = null!;

    // Hints on what the next better grades require.
    [FromTemplate] private readonly UIText _showdownHint = null!;
    [FromTemplate] private readonly UIText _armorHint = null!;
    [FromTemplate] private readonly UIText _timeHint = null!;

    /// <summary>A tip for the next flight.</summary>
    [FromTemplate] private readonly UIText _advice = null!;

    /// <summary>The total grade.</summary>
    [FromTemplate] private readonly UIImage _evalutionRank = null!;

    [FromTemplate] private readonly UIText _bestNewRecord = null!;

    public void Assign(UIBattleResult_Context context)
    {
        Battle.ZCalcuateScore score = context.Score;
        _missionTitleText.Text = TitleOf(context);
        _outcome.Text = Texts.Get(context.Stage.GameMode switch
        {
            GameMode.Pvp => context.IsShotDown ? OutOfRace : ZDefine.LOCALIZATION_BATTLE_RESULT_RACE_FLOWN,
            GameMode.Unlimited => JourneysEnd,
            GameMode.TryOut => ZDefine.LOCALIZATION_BATTLE_RESULT_BROUGHT_BACK,
            _ => context.Stage.SubType == StageSubType.Activity ? ZDefine.LOCALIZATION_BATTLE_RESULT_EVENT_FLOWN : Delivered,
        });
        // With skin 0 the image keeps its present picture.
        if (SkinOf(context) is not 0 and var skin)
            UIBattleResult_Utility.SetAircraftSkin(_aircraftImage, skin);

        _showdownText.Text = Share((double)score.KillEnemyPercentage);
        ZUtility.SetRankSprite(_showdownRank, score.StageGrade2);
        // The two layouts share the same fields but cross the grades: StageGrade1 belongs to
        // distance or time, StageGrade3 to boss damage or armour, so the pictures change places
        // with them.
        if (context.Stage.GameMode == GameMode.Unlimited)
        {
            _armorTitle.Text = Texts.Get(Distance);
            _timeTitle.Text = Texts.Get(BossDamage);
            _armorText.Text = EndlessCourse.Distance(Whole(score));
            _timeText.Text = Share((double)score.TotalBossHpPercentage);
            ZUtility.SetRankSprite(_armorRank, score.StageGrade1);
            _timeHint.Text = Texts.Get(EachBoss); // the shares of all bosses are added up
            ZUtility.SetRankSprite(_timeRank, score.StageGrade3);
        }
        else
        {
            _armorTitle.Text = Texts.Get(Armour);
            _timeTitle.Text = Texts.Get(FlightTime);
            // The fraction is cut off, not rounded: 95.9 seconds read 01:35.
            int seconds = (int)(float)(score.Time - score.StartTime);
            _armorText.Text = Share((double)score.LeaderHPPercentage);
            // A Time of 0 gives dashes, and below it also skips the hints and the advice.
            _timeText.Text = score.Time == Battle.Fixed.Zero ? "--:--" : $"{seconds / 60:00}:{seconds % 60:00}";
            ZUtility.SetRankSprite(_armorRank, score.StageGrade3);
            ZUtility.SetRankSprite(_timeRank, score.StageGrade1);
            if (score.Time != Battle.Fixed.Zero)
                ShowBetterGrades(context);
        }

        if (context.Gained is { } gained)
            ZUtility.SetRankSprite(_evalutionRank, gained.TotalRanking);
    }

    /// <summary>Appears at once with its page. The battle behind the page is no longer drawn.</summary>
    public override async Task Animate(UIBattleResult_Context context)
    {
        // Comes before the early return, so that it runs after every kind of flight.
        ZWorldBehaviour.Purge();
        if (context.Stage.SubType != StageSubType.Unlimited || !UIBattleResult_Utility.IsFarthest(Whole(context.Score)))
            return;
        _bestNewRecord.Object.SetActive(true);
        _bestNewRecord.Rect.LocalScale = new(2);
        await _bestNewRecord.Rect.ScaleTo(1, RecordSeconds).Unscaled().Task;
    }

    private void ShowBetterGrades(UIBattleResult_Context context)
    {
        Battle.ZCalcuateScore score = context.Score;
        BattleConfig rules = ZentorDocument.Instance!.BattleConfigs;
        // Better takes the last row with a grade below the one reached, so the tables must run
        // from best to worst: with rows 0, 1, 2, 3 and grade 2 reached it picks row 1, but in the
        // opposite order it would pick 0. Grade 0 finds no row and gives an empty hint.
        _showdownHint.Text = Better(rules.StageKillGrade, score.StageGrade2, From, LeastShare);
        _armorHint.Text = Better(rules.StageHPGrade, score.StageGrade3, From, LeastShare);
        if (context.IsShotDown)
            return; // the lowest grade, however long the flight was
        // The limit is a share of the stage's time: 0.5 of 180 seconds is 90, and one less reads
        // 01:29.
        _timeHint.Text = Better(rules.StageTimeGrade, score.StageGrade1, Within, share =>
        {
            // One second less, because the player's own time is shown without its fraction.
            int seconds = (int)(share * context.Stage.StageTime) - 1;
            return $"{seconds / 60:00}:{seconds % 60:00}";
        });

        // Only when time is strictly the worst of the three: grades 2, 1, 1 give the advice, but
        // 2, 2, 1 don't.
        if (score.StageGrade1 > Math.Max(score.StageGrade2, score.StageGrade3))
            _advice.TextID = HowToBeFaster;

        static string LeastShare(double share) => $"{share * 100:0}%";
    }

    /// <summary>The next better grade and what it requires; empty for the best one.</summary>
    private static string Better(IEnumerable<PercentageGrade> grades, int reached, long text, Func<double, string> limit)
        => grades.LastOrDefault(row => (int)row.Grade < reached) is { } better
            ? string.Format(CultureInfo.CurrentCulture, Texts.Get(text), better.Grade.ToString()[^1..], limit(better.Percentag))
            : "";

    /// <summary>
    /// The activity's ID is removed from GameData as it is read, so a second call for the same
    /// flight would look for activity 0 instead. Call it once for each result.
    /// </summary>
    private static string TitleOf(UIBattleResult_Context context) => context.Stage.SubType switch
    {
        StageSubType.TryOut => Texts.Get(TryOutTitle),
        StageSubType.Unlimited => Texts.Get(UnlimitedTitle),
        StageSubType.Pvp => Texts.Get(PvpTitle),
        StageSubType.Activity => ZContentManager.Assets.GetActivity(GameData.GetAndRemoveData(ZDefine.KEY_GAME_STAGE_ACTIVITY_ID, 0L)).Name,
        _ => ZContentManager.Assets.GetStage(context.MissionID).Name,
    };

    /// <summary>Skin of the leader's aircraft; 0 when it isn't known.</summary>
    internal static long SkinOf(UIBattleResult_Context context)
    {
        // A test flight uses the lent aircraft from its table row and ignores the context's
        // leader. The ID stays in GameData here, because UIBattleResult_PilotExp calls this method
        // again for the second page.
        long tryout = GameData.GetData(ZDefine.KEY_GAME_STAGE_TRYOUT_ID, 0L);
        // The skin on the player's own aircraft goes before the first one of its design.
        if (tryout < 1)
            return ZUtility.GetAircraftData(context.LeaderID.ID) is not { } leader ? 0
                : leader.Entity is { Skin: not 0 } painted ? painted.Skin
                : leader.Design.SkinID.FirstOrDefault();
        // Unlike an unknown leader, which gives 0, a missing row or aircraft throws and ends the
        // caller's Assign.
        AllDataSheet document = ZentorDocument.Instance!;
        if (!document.StageTryout.TryGetValue(tryout, out StageTryout? row))
            throw new ArgumentException($"missing Stage Tryout reference #{tryout}");
        return document.Airplanes.TryGetValue(row.Leader.AircraftID, out Airplane? aircraft)
            ? aircraft.SkinID.FirstOrDefault()
            : throw new ArgumentException($"missing Aircraft reference #{row.Leader.AircraftID}");
    }

    /// <summary>
    /// Halves go away from zero, so 2.5 gives 3 where Math.Round alone gives 2. The shown distance
    /// and the record test both use it and so agree.
    /// </summary>
    private static int Whole(Battle.ZCalcuateScore score) => (int)Math.Round((double)score.Mileage, MidpointRounding.AwayFromZero);

    /// <summary>
    /// A share of 0.4567 reads 45.67%. Values over 1 aren't capped, so 1.5 reads 150.00%.
    /// </summary>
    private static string Share(double share) => $"{share * 100:0.00}%";
}
