/*
 * Works out what a player could reach at best, and reports the stages, locks and other rows that
 * stay out of reach. Faults first lets the won stages and the workshop's level grow until neither
 * changes, with CanHold judging each lock by what has been reached so far. Only then does it build
 * the list, since CanHold answers finally from that point on. Stops reads the chapter maps,
 * against which the stages are compared in both directions.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Zentor.Design;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Stages and locks that no player can ever reach, because they wait for each
/// other or no map leads there, chapters that are announced too early, and
/// workshop levels without enough experience to gain.
/// </summary>
public sealed partial class Ways : ICheck
{
    private readonly AllDataSheet _document = DesignDocument.Read();
    /// <summary>
    /// Stages that can be won, taking each one that opens as won. It only grows, so a lock that
    /// CanHold has once found open stays open.
    /// </summary>
    private readonly HashSet<long> _won = [];
    private long _workshop = 1;

    public IEnumerable<string> Faults()
    {
        // Repeats until a round adds nothing. Neither value ever shrinks, so an equal sum means
        // that both are unchanged; -1 lets the first round run, as the sum starts at 1.
        for (int before = -1; before != _won.Count + _workshop;)
        {
            before = (int)(_won.Count + _workshop);
            // A stage without locks opens in the first round, because All is true for an empty
            // list. Two stages that wait for each other never get in.
            _won.UnionWith(_document.Stages.Where(stage => stage.Value.UnlockID.All(CanHold)).Select(stage => stage.Key));
            RaiseWorkshop();
        }

        // Kept as an array because it is used twice, and each run of the query would read all map
        // files again.
        long[] stops = [.. Stops()];
        // The range limits the search for stages without a map to those that belong on one. For
        // the workshop, the level at which it got stuck is named. StaysShut concerns systems that
        // a stage's win unlocks, and reports them if no stage has that same lock as its only one.
        return
        [
            .. stops.Where(stage => !_document.Stages.ContainsKey(stage))
                .Select(stage => $"Stages {stage}: a map in templates/zentor/chapter leads there, and it is missing"),
            .. _document.Stages.Keys.Where(stage => stage is > 20000100 and < 20100000).Except(stops)
                .Select(stage => $"Stages {stage}: no map in templates/zentor/chapter leads there"),
            .. _document.Stages.Keys.Where(stage => !_won.Contains(stage)).Select(stage => $"Stages {stage}: it never opens"),
            .. _document.Upgrades.Where(step => !step.Value.UnlockID.All(CanHold))
                .Select(step => $"Upgrades {step.Key}: its lock never opens"),
            .. _workshop < _document.TechnologyCenters.Count
                ? [$"TechnologyCenters {ZDefine.TABLE_TECH_EXP_START_INDEX + _workshop}: all upgrades that are open by then don't teach enough for the next level"]
                : Array.Empty<string>(),
            .. _document.ShopSetting
                .Where(shop => shop.Value.ActivityType
                    && !_document.Activity.Values.Any(one => one.ActivityType?.ShopEnable?.ID.Contains(shop.Key) == true))
                .Select(shop => $"ShopSetting {shop.Key}: no event opens it"),
            .. _document.Gacha.Keys.Where(parcel => !_document.ShopSetting.Values.Any(shop => shop.PageType?.Gacha == parcel))
                .Select(parcel => $"Gacha {parcel}: no shop sells it"),
            .. _document.Activity.Where(one => one.Value.DaySetting.Any(day => day is < 1 or > 7))
                .Select(one => $"Activity {one.Key}: its days go from 1, Monday, to 7"),
            .. _document.SystemUnlock.Where(system => !CanHold(system.Value.UnlockID))
                .Select(system => $"SystemUnlock {system.Key}: it never opens"),
            .. _document.SystemUnlock.Where(system => StaysShut(system.Value.UnlockID))
                .Select(system => $"SystemUnlock {system.Key}: all its stages wait for more"),
        ];
    }

    /// <summary>The stages of all stops on the chapters' maps.</summary>
    private static IEnumerable<long> Stops() =>
        from file in Directory.EnumerateFiles(Path.Combine(DocumentBuilder.FindSources(), "..", "templates", "zentor", "chapter"), "*.xml")
        from match in Stop().Matches(File.ReadAllText(file))
        select long.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture);

    /// <summary>
    /// Takes the number from any attribute that begins with _stageID_ and ends in letters, so a
    /// stop with several such attributes yields several stages.
    /// </summary>
    [GeneratedRegex("_stageID_[A-Za-z]+=\"([0-9]+)\"")]
    private static partial Regex Stop();

    /// <summary>Whether a win opens a chapter of which no stage can be flown yet.</summary>
    private bool StaysShut(long unlock) =>
        _document.Unlocks.GetValueOrDefault(unlock)?.UnlockCondition is { StageID: > 0 }
        && !_document.Stages.Values.Any(stage => stage.UnlockID.SequenceEqual([unlock]));

    /// <summary>With all that can be bought at the present level.</summary>
    private void RaiseWorkshop()
    {
        // Ends at the last level, whose row is missing or asks for no more experience. Each rise
        // may open further upgrades, so the sum is taken anew every time.
        while (_document.TechnologyCenters.GetValueOrDefault(ZDefine.TABLE_TECH_EXP_START_INDEX + _workshop) is { NextLVExp: > 0 })
        {
            long learnt = _document.Upgrades.Values.Where(step => step.UnlockID.All(CanHold)).Sum(step => step.TechnologyExp);
            // Experience is counted from the start, so the needs of all levels so far are added
            // up. If level 1 needs 100 and level 2 needs 150, leaving level 2 takes 250 in all:
            // 240 learnt stays there, 250 goes on to level 3.
            long needed = Enumerable.Range(1, (int)_workshop)
                .Sum(level => _document.TechnologyCenters[ZDefine.TABLE_TECH_EXP_START_INDEX + level].NextLVExp);
            if (learnt < needed)
                return;
            _workshop++;
        }
    }

    /// <summary>Whether a condition can ever be met. Counts of deeds and items always can, since they have no limit.</summary>
    private bool CanHold(long unlock)
    {
        // 0 stands for no lock.
        if (unlock == 0)
            return true;
        UnlockType? asked = _document.Unlocks.GetValueOrDefault(unlock)?.UnlockCondition;
        // Only the first two cases depend on what has been reached, and they are why Faults has to
        // repeat its rounds. A player level holds if Upgrades has a row for it, a tier if any
        // aircraft has it. An unlock id without a row gives null here and falls to the last case,
        // so it counts as open.
        return asked?.CatCase switch
        {
            UnlockType.CatOneofCase.StageID => _won.Contains(asked.StageID),
            UnlockType.CatOneofCase.TechnologyCenterLV => _workshop >= asked.TechnologyCenterLV,
            UnlockType.CatOneofCase.PlayerLV => _document.Upgrades.ContainsKey(ZDefine.TABLE_PLAYER_EXP_START_INDEX + asked.PlayerLV),
            UnlockType.CatOneofCase.AirplaneTier => _document.Airplanes.Values.Any(aircraft => aircraft.Tier == asked.AirplaneTier.Tier),
            _ => true,
        };
    }
}
