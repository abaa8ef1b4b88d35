/*
 * Turns the design sheets for aircraft, skins, pilots, special equipment, parts, upgrades and
 * skills into records that hold text ids and picture addresses. Make yields one kind after
 * another, and a text id of 0 counts as no text. Upgrades and skills have no words of their own
 * here: both are drawn from one list, steps, which pairs each upgrade with the owner whose texts
 * and picture it borrows.
 */
using Zentor.Design;

namespace Zentor.Content.Presentation;

/// <summary>Records of aircraft, pilots and skills.</summary>
internal sealed class FlyingRecords : IRecords
{
    /// <summary>Where the ids of skills in battle begin that a pilot brings along, ten for each pilot.</summary>
    private const long PilotSkills = 62000000;

    /// <summary>
    /// StarDescIDs in Make is written out with as many entries, so the two must change together.
    /// </summary>
    private const int MostStars = 5;

    /// <summary>From far to near.</summary>
    private const int LegendLayers = 4;

    /// <summary>The weekend's event hands out their badges; each has a bundle in the shop besides, in the order of the sheet.</summary>
    private const long LegendEvent = 39000003, FirstLegendPackage = 37000105;

    /// <summary>Texts of parts, by part and level.</summary>
    private const long PartWords = 82070000;

    /// <summary>First id of a pilot's further texts: only ten belong to the pilot's own id.</summary>
    private const long BarWords = 80509000;

    public IEnumerable<(string, IEnumerable<Record>)> Make(Rows rows)
    {
        AllDataSheet data = rows.Document;
        yield return ("aircrafts", data.Airplanes.Select(row => Pictured(rows.Of(row.Key), row.Value.Entity.Prefab)));
        yield return ("aircraftSkins", data.AirplaneSkins.Select(row => Flying(rows.Of(row.Key), row.Value.Prefab)));
        // Texts 0 to 9 lie under the pilot's own id, the further ones under BarWords plus that id:
        // for pilot 1005 that is 80510005. The lists leave out missing texts and may be empty,
        // while the single ids are passed on as they come.
        yield return ("wingmen", data.Wingmen.Select(row => rows.Of(row.Key)
            .With("SmallImageAddr", $"pilot-face/{row.Key}")
            .With("CardImageAddr", $"pilot-card/{row.Key}")
            .With("HalfPortraitImageAddr", $"pilot-half/{row.Key}")
            .With("FullPortraitImageAddr", $"pilot-evening/{row.Key}")
            .With("CallSignID", rows.Text(row.Key, 3))
            .With("JoinID", rows.Text(row.Key, 5))
            .With("WonID", rows.Text(row.Key, 6))
            .With("LostID", rows.Text(row.Key, 7))
            .With("BarSelectChatIDs", Texts(rows, row.Key, 4, 8))
            .With("BarCrewChatIDs", Texts(rows, BarWords + row.Key, 1, 2))
            .With("BarMerryChatIDs", Texts(rows, BarWords + row.Key, 3))
            .With("BarJoinChatIDs", Texts(rows, BarWords + row.Key, 4, 5))
            .With("BarDrinkChatIDs", (long[])[.. Texts(rows, row.Key, 9), .. Texts(rows, BarWords + row.Key, 7)])
            .With("BarGiftChatIDs", Texts(rows, row.Key, 0))
            .With("BarFavouriteChatIDs", Texts(rows, BarWords + row.Key, 6))));
        // The place is counted among legendary pilots only, since the filter comes first: the
        // third gets package 37000107. A new legendary pilot in the middle of the sheet therefore
        // shifts the packages of those after it. BadgeID becomes 0 when no shard names the pilot.
        yield return ("legendaryWingman", data.Wingmen.Where(row => row.Value.LegendaryEnbale).Select((row, place) => new Record(row.Key)
            .With("BackgroundSpriteAddrs", Enumerable.Range(0, LegendLayers).Select(layer => $"legend/{row.Key}-{layer}").ToArray())
            .With("BadgeID", data.Items.FirstOrDefault(item => item.Value.Type == ItemType.LegendaryShard && item.Value.ID1 == row.Key).Key)
            .With("MissionID", LegendEvent)
            .With("PackageID", FirstLegendPackage + place)));
        yield return ("spEquips", data.SpecialEquipments.Select(row => rows.Of(row.Key)
            .With("YellingID", rows.Text(row.Key, 3))
            .With("SmallImageAddr", PictureOf(rows, row.Key))
            .With("CardImageAddr", PictureOf(rows, row.Key))));
        // One record for each category and level, taken from the first row that has both: category
        // 3 at level 4 gets key 24. Level 11 would share its key with level 1 of the next
        // category.
        yield return ("equips", data.Equipments.GroupBy(row => ((int)row.Value.Category - 1) * 10 + row.Value.LV)
            .Select(parts => Part(rows, parts.Key, parts.First().Value)));

        // Pilots' skills have no id of their own, so one is made from pilot and position: the
        // second skill of pilot 1005 is 62000000 + 10050 + 2 = 62010052. PictureOf divides this
        // back to find the pilot, so both must keep the same formula.
        List<(long Upgrade, long Owner)> steps =
        [
            .. Steps(data.BattleItems, row => row.UpgradeSkill, (id, _) => id),
            .. Steps(data.SpecialEquipments, row => row.UpgradeSkill, (id, _) => id),
            .. Steps(data.PlayerSkills, row => row.UpgradeSkill, (id, _) => id),
            .. Steps(data.Wingmen, row => row.UpgradeSkill, (id, number) => PilotSkills + id * 10 + number),
        ];
        // Only the third star has a description, the owner's text 4.
        yield return ("upgrades", steps.Select(step => new Record(step.Upgrade)
            .Named(rows.Text(step.Owner, 1))
            .Described(rows.Text(step.Owner, 2))
            .With("ImageAddr", PictureOf(rows, step.Owner))
            .With("StarNameIDs", new long[MostStars]) // an entry for each star; 0 for no change
            .With("StarDescIDs", new long[] { 0, 0, rows.Text(step.Owner, 4), 0, 0 })));
        // Owners without text 3 have nothing to yell and are left out. A skill that several steps
        // lead to keeps the first owner, so the order of the sheets in steps decides.
        yield return ("skills", steps.Where(step => rows.Text(step.Owner, 3) > 0)
            .SelectMany(step => SkillsOf(data.Upgrades[step.Upgrade]).Select(skill => (Skill: skill, step.Owner)))
            .DistinctBy(step => step.Skill)
            .Select(step => new Record(step.Skill).With("YellID", rows.Text(step.Owner, 3)).With("SoundName", "skill-use")));
    }

    private static Record Pictured(Record record, string model) =>
        record.With("CardImageAddr", $"aircraft-card/{model}").With("FullImageAddr", $"aircraft-full/{model}");

    private static Record Flying(Record record, string model) => Pictured(record, model).With("AloftImageAddr", $"aloft/{model}");

    /// <summary>A part grows with its level; before an upgrade one sees the level below. All aircraft share the words about it.</summary>
    private static Record Part(Rows rows, long key, Equipment part)
    {
        // Level 1 has none below it, so it shows its own picture both before and after the
        // upgrade.
        string picture = ItemPictures.OfPart(rows, part.Category, part.LV);
        return new Record(key).Described(rows.Text(PartWords + key, 2))
            .With("BeforeUpgradeImageAddr", ItemPictures.OfPart(rows, part.Category, Math.Max(part.LV - 1, 1)))
            .With("AfterUpgradeImageAddr", picture).With("NewPartImageAddr", picture);
    }

    /// <summary>The picture of a pilot's skill. One without a drawing of its own shows the pilot's speciality.</summary>
    private static string PictureOf(Rows rows, long id) =>
        rows.Picture($"skill/{id}", $"item/{id}") is { Length: > 0 } own ? own
        : rows.Document.BattleItems.TryGetValue(id, out BattleItem? drop) ? $"thing/{drop.Icon}" // a picture of its model
        : rows.Picture(
            rows.Document.Wingmen.TryGetValue((id - PilotSkills) / 10, out Wingman? pilot) ? SignOf(pilot.Label) : "", "kit/icon-power");

    /// <summary>
    /// An empty result leaves kit/icon-power as the other candidate in PictureOf.
    /// </summary>
    private static string SignOf(AirplaneLabel label) => label switch
    {
        AirplaneLabel.Armor => "kit/icon-armour",
        AirplaneLabel.Speed => "kit/icon-speed",
        AirplaneLabel.Gun => "kit/icon-gun",
        AirplaneLabel.Rocket => "kit/icon-rocket",
        AirplaneLabel.Missile => "kit/icon-missile",
        _ => "",
    };

    /// <summary>
    /// Keeps the order of the numbers, but not their positions: a missing text closes the gap.
    /// </summary>
    private static long[] Texts(Rows rows, long id, params IEnumerable<int> numbers) =>
        [.. numbers.Select(number => rows.Text(id, number)).Where(text => text > 0)];

    /// <summary>
    /// Pairs every upgrade id in a sheet with its owner. The number handed to owner is the skill's
    /// position in its row, from 1, so all upgrades of one skill share an owner.
    /// </summary>
    private static IEnumerable<(long, long)> Steps<T>(
        IEnumerable<KeyValuePair<long, T>> sheet, Func<T, IEnumerable<Skillinfo>> skills, Func<long, int, long> owner) =>
        sheet.SelectMany(row =>
            skills(row.Value).SelectMany((skill, index) => skill.UpgradeID.Select(id => (id, owner(row.Key, index + 1)))));

    /// <summary>
    /// The skills that an upgrade leads to, whichever of the three forms it uses; none if no form
    /// is set. Lists for stars are joined and may repeat a skill, which Make filters out.
    /// </summary>
    private static IEnumerable<long> SkillsOf(Upgrade step) =>
        step.SIDTypeCase switch
        {
            Upgrade.SIDTypeOneofCase.SID => [step.SID],
            Upgrade.SIDTypeOneofCase.SIDList => step.SIDList.ID,
            Upgrade.SIDTypeOneofCase.SIDListStars => step.SIDListStars.List.SelectMany(stars => stars.ID),
            _ => [],
        };
}
