/*
 * Walks through the upgrade rows of all battle items, special equipment, player skills and pilots
 * and compares the text of each level with the one before. A level that changes nothing worth
 * telling is collected by name, and the list must be empty at the end. Some exact texts are then
 * checked against the game's real tables.
 */
using Google.Protobuf.Collections;
using Zentor.Design;
using Zentor.Game.Rules;

namespace Zentor.Game.Tests.Rules;

public sealed class SkillFiguresTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Each level must change a figure other than power or speed: players wouldn't pay for more of these alone.</summary>
    [Fact]
    public void Each_level_of_each_skill_says_what_it_gives()
    {
        AllDataSheet sheets = ZentorDocument.Instance!;
        // Only pilots are described at several stars, since their skills can depend on them; the
        // rest use 0.
        IEnumerable<(string Name, RepeatedField<Skillinfo> Skills, int[] Stars)> all =
        [
            .. sheets.BattleItems.Select(row => ($"{row.Key}", row.Value.UpgradeSkill, new[] { 0 })),
            .. sheets.SpecialEquipments.Select(row => ($"{row.Key}", row.Value.UpgradeSkill, new[] { 0 })),
            .. sheets.PlayerSkills.Select(row => ($"{row.Key}", row.Value.UpgradeSkill, new[] { 0 })),
            .. sheets.Wingmen.Select(row => ($"{row.Key}", row.Value.UpgradeSkill, new[] { 1, 3, 5 })),
        ];
        List<string> silent = [];
        foreach ((string name, RepeatedField<Skillinfo> skills, int[] stars) in all)
            foreach (Skillinfo skill in skills)
                foreach (int star in stars)
                    for (int i = 1; i < skill.UpgradeID.Count; i++)
                    {
                        // The first level has nothing to be compared with, so the walk starts at
                        // the second.
                        string[] before = SkillFigures.Describe(skill.UpgradeID[i - 1], star).Split('\n'),
                            after = SkillFigures.Describe(skill.UpgradeID[i], star).Split('\n');
                        // Only lines that are new or changed count; a line that merely disappears
                        // doesn't. "Fleet power" doesn't start with "Power" and therefore counts
                        // as a figure of its own.
                        if (!after.Except(before).Any(line =>
                            !line.StartsWith("Power", StringComparison.Ordinal) && !line.StartsWith("Speed", StringComparison.Ordinal)))
                        {
                            // Collecting instead of asserting here lets one run name each silent
                            // level.
                            silent.Add($"{name}, row {skill.UpgradeID[i]}, {star} stars: {string.Join(", ", after)}");
                        }
                    }

        Assert.Empty(silent);
        Assert.Equal("Lasts 9 s\nDamage +48%", SkillFigures.Describe(21060012, 0)); // three buffs, one for each weapon
        Assert.Equal("Repairs 28%", SkillFigures.Describe(21060022, 0)); // twice 14
        Assert.EndsWith("Fleet power +80", SkillFigures.Describe(21200411, 1), StringComparison.Ordinal);
    }
}
