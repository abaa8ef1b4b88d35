/*
 * Extends the rewards of UIBattleResult_Items with what only a race has. UIBattleResult_SecondPage
 * calls Assign, which fills the base's icons first, then the texts and rows, and builds the stars
 * without playing them. The base's Animate later calls AnimateContent, which plays the stars one
 * by one and then hands over to the base for the icons. Assign can run again, because it destroys
 * the stars of the previous call.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.BattleView;

namespace Zentor.Game.Windows;

/// <summary>The result of a race: place, stars and rewards.</summary>
public sealed class UIBattleResult_PVPReward : UIBattleResult_Items
{
    [FromTemplate] private readonly UIText RankText = null!;
    [FromTemplate] private readonly UIText RankSuffixText = null!;
    [FromTemplate] private readonly int RankSuffixStringID = 801100101;
    [FromTemplate] private readonly TimelineDirector StarPrefab = null!;
    [FromTemplate] private readonly TimelineDirector SemiStarPrefab = null!;
    [FromTemplate] private readonly float _starAnimateDuration = 0.4f;
    [FromTemplate] private readonly SceneObject StarRoot = null!;

    /// <summary>Points that the race adds in the group's ranking.</summary>
    [FromTemplate] private readonly UIText _points = null!;

    /// <summary>One row for each place.</summary>
    [FromTemplate] private readonly UIBattleResult_Racer[] _racers = null!;

    private readonly List<TimelineDirector> _animateStars = [];

    public override void Assign(UIBattleResult_Context context)
    {
        base.Assign(context);
        // Counted from 0, as the index into PVPStar and the offset to the suffix texts: the first
        // place gives 0 and so text 801100101, the third 801100103.
        int place = context.Score.PVPRank - 1;
        _points.Text =
            "+" + NumberTexts.Grouped[ZentorDocument.Instance!.GameConfigs.ArenaPointsOf(place + 1, context.Gained?.TotalPrestige ?? 0)];
        RankText.Text = $"{place + 1}";
        RankSuffixText.Text = Texts.Get(RankSuffixStringID + place);

        IReadOnlyList<ZWorldBehaviour.Racer> standings =
            GameData.GetData<IReadOnlyList<ZWorldBehaviour.Racer>>(ZWorldBehaviour.StandingsKey, null) ?? [];
        for (int i = 0; i < _racers.Length; i++)
        {
            // Rows without a racer are hidden, and racers beyond the last row are left out;
            // without standings the list is empty and no row shows.
            _racers[i].Object.SetActive(i < standings.Count);
            if (i < standings.Count)
                _racers[i].Show(i + 1, standings[i]);
        }

        foreach (TimelineDirector old in _animateStars)
            old.Object.Destroy();
        _animateStars.Clear();
        IReadOnlyList<long> stars = ZentorDocument.Instance!.GameConfigs.PVPStar;
        // A place outside the table gets no stars, where indexing would throw. The value counts
        // half stars: 5 gives two whole stars and one half.
        long halves = place >= 0 && place < stars.Count ? stars[place] : 0;
        for (; halves > 1; halves -= 2)
            AddStar(StarPrefab);
        if (halves > 0)
            AddStar(SemiStarPrefab);
    }

    protected override async Task AnimateContent(UIBattleResult_Context context)
    {
        foreach (TimelineDirector star in _animateStars)
        {
            star.Play();
            await Wait.RealSeconds(_starAnimateDuration, Disabled);
        }

        await base.AnimateContent(context);
    }

    private void AddStar(TimelineDirector prefab)
    {
        SceneObject star = prefab.Object.Copy(StarRoot);
        star.SetActive(true);
        TimelineDirector landing = star.Get<TimelineDirector>()!;
        landing.Evaluate(); // invisible until then
        _animateStars.Add(landing);
    }
}
